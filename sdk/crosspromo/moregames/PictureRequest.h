#pragma once

#include "engine/core/Ref.h"

#include <functional>
#include <string>

class PMNewResourceManager;

namespace engine
{
class Texture;
}

/// A picture of the resource cache that somebody waits for, and holds from then on. The answer may
/// come inside `Load`; the cache keeps the picture until this is released or gone.
class PictureRequest final : public engine::Referable
{
public:
    /// Gets null when there is no such picture.
    using Answer = std::function<void(engine::Ref<engine::Texture>)>;

    ~PictureRequest() override { Release(); }

    void Load(const std::string& newTag, Answer newAnswer);
    void Release();

private:
    void OnLoaded(engine::Ref<engine::Texture> texture, const std::string& loadedTag);
    void OnFailed(const std::string& failedTag);
    void Finish(engine::Ref<engine::Texture> texture);
    void StopWaiting();

    engine::Ref<PMNewResourceManager> pictures; ///< null before the first request
    std::string tag;
    Answer answer;       ///< empty once it was given
    bool isHeld = false; ///< or on its way
};
