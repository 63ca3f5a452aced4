#pragma once

#include "engine/core/Component.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{

template <class T>
class TypeBuilder;
class SpriteAtlas;

/// Pictures that a sprite shows one after the other.
struct SpriteClip
{
    std::string name;
    Ref<SpriteAtlas> atlas;          ///< null: the atlas of the interface
    std::vector<std::string> frames; ///< in order; none: all frames of the atlas
    float framesPerSecond = 12.0f;
    bool isLooping = false;

    static void Describe(TypeBuilder<SpriteClip>& type);
};

/// Plays clips on the sprite beside it, in game time.
class SpriteAnimation final : public Component
{
public:
    std::vector<SpriteClip> clips;
    std::string defaultClip; ///< empty: the first one
    bool playsOnStart = false;

    /// Plays a clip from its beginning; the default one unless it is named. Logs an error when
    /// there is none of that name.
    void Play(std::string_view clipName = {});

    /// Stays at the picture shown.
    void Stop() { isPlaying = false; }
    bool IsPlaying() const { return isPlaying; }

    /// Stops, and shows a picture of the default clip, or of the one named.
    void SetFrame(int index, std::string_view clipName = {});

    void OnFirstFrame() override;
    void OnFrame() override;

    static void Describe(TypeBuilder<SpriteAnimation>& type);

private:
    const SpriteClip* FindClip(std::string_view clipName) const;
    static int FrameCount(const SpriteClip& clip);
    void Show(const SpriteClip& clip, int index);

    std::string playedClip;
    bool isPlaying = false;
    float playedTime = 0.0f; ///< since the clip's beginning, s
};

} // namespace engine
