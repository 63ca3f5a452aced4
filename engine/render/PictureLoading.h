#pragma once

#include "engine/render/Texture.h"

#include <atomic>
#include <memory>
#include <string>

namespace engine
{

/// A picture that is being decoded beside the game. Routines can wait for it:
///
///     const auto loading = PictureLoading::Start({.bytes = transfer->Text()});
///     co_await loading;
///     const std::unique_ptr<Texture> texture = loading->Take();
class PictureLoading
{
public:
    struct Source
    {
        std::string bytes;       ///< of a PNG or JPEG picture
        std::string file;        ///< holds them, if there are none above
        int largestSide = 16384; ///< of a picture that is accepted, pixels
        std::string keepIn;      ///< a file that gets the bytes of a good picture; empty for none
    };

    static std::shared_ptr<PictureLoading> Start(Source source);

    bool IsDone() const { return isDone; }

    /// Once it is done: the picture, for whoever asks first. Null when there is none; then the
    /// error says why.
    std::unique_ptr<Texture> Take();
    const std::string& Error() const { return error; }

    /// Why the picture could not be kept in its file; empty when it was.
    const std::string& KeepError() const { return keepError; }

private:
    void Decode();

    Source source;
    PictureData picture;
    std::string error;
    std::string keepError;
    std::atomic<bool> isDone = false; ///< everything above is the reader's from then on
};

} // namespace engine
