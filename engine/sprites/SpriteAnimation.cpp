/*
 * Steps a sprite through the frames of a clip as time passes. Play picks a clip, sets the clock to
 * 0 and shows the first picture; OnFrame then adds the time passed, works out the frame number
 * from the total and hands it to Show, which sets atlas and frame on the Sprite. The played clip
 * is remembered by name and searched again on each frame, so no pointer into the list is kept.
 */
#include "engine/sprites/SpriteAnimation.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/Sprite.h"

#include <algorithm>

namespace engine
{

void SpriteClip::Describe(TypeBuilder<SpriteClip>& type)
{
    type.Field("name", &SpriteClip::name)
        .Field("atlas", &SpriteClip::atlas)
        .Field("frames", &SpriteClip::frames)
        .Field("framesPerSecond", &SpriteClip::framesPerSecond)
        .Field("isLooping", &SpriteClip::isLooping);
}

void SpriteAnimation::Describe(TypeBuilder<SpriteAnimation>& type)
{
    type.Field("clips", &SpriteAnimation::clips)
        .Field("defaultClip", &SpriteAnimation::defaultClip)
        .Field("playsOnStart", &SpriteAnimation::playsOnStart)
        .Needs<Sprite>();
}

// The name given goes first, then defaultClip; if both are empty, the first clip is taken. Of
// several clips with one name the first is found. The pointer leads into clips and holds only
// until that list changes.
const SpriteClip* SpriteAnimation::FindClip(std::string_view clipName) const
{
    const std::string_view wanted = clipName.empty() ? std::string_view(defaultClip) : clipName;
    const auto found = std::find_if(clips.begin(), clips.end(), [&](const SpriteClip& clip) {
        return wanted.empty() || clip.name == wanted;
    });
    if (found == clips.end())
    {
        LogError("there is no sprite clip \"" + std::string(wanted) + "\"", Name());
        return nullptr;
    }
    return &*found;
}

int SpriteAnimation::FrameCount(const SpriteClip& clip)
{
    const Ref<SpriteAtlas> atlas = clip.atlas != nullptr ? clip.atlas : SpriteAtlas::Default();
    const std::size_t count = !clip.frames.empty() ? clip.frames.size()
                              : atlas != nullptr   ? atlas->Frames().size()
                                                   : 0;
    return static_cast<int>(count);
}

void SpriteAnimation::Show(const SpriteClip& clip, int index)
{
    const int count = FrameCount(clip);
    const Ref<Sprite> sprite = GetComponent<Sprite>();
    if (count == 0 || sprite == nullptr)
    {
        return;
    }
    const int shown = std::clamp(index, 0, count - 1);
    // The atlas must be set first: SetFrame with a number looks up the name in the atlas that the
    // sprite has by then.
    sprite->SetAtlas(clip.atlas);
    if (clip.frames.empty())
    {
        sprite->SetFrame(shown);
    }
    else
    {
        sprite->SetFrame(clip.frames[static_cast<std::size_t>(shown)]);
    }
}

void SpriteAnimation::Play(std::string_view clipName)
{
    if (const SpriteClip* clip = FindClip(clipName))
    {
        playedClip = clip->name;
        playedTime = 0.0f;
        isPlaying = true;
        Show(*clip, 0);
    }
}

void SpriteAnimation::SetFrame(int index, std::string_view clipName)
{
    // Cleared before the search, so that an unknown clip name stops the animation too.
    isPlaying = false;
    if (const SpriteClip* clip = FindClip(clipName))
    {
        Show(*clip, index);
    }
}

void SpriteAnimation::OnFirstFrame()
{
    if (playsOnStart)
    {
        Play();
    }
}

void SpriteAnimation::OnFrame()
{
    if (!isPlaying)
    {
        return;
    }
    const SpriteClip* clip = FindClip(playedClip);
    const int count = clip != nullptr ? FrameCount(*clip) : 0;
    // A clip that was removed or has no frames ends the playing. This keeps the search from
    // logging its error on every frame, and % count below from dividing by 0.
    if (count == 0)
    {
        isPlaying = false;
        return;
    }
    playedTime += Time::Delta();
    // At 12 frames per second, 0.3 s give 3.6, cut to 3. With 3 frames a looping clip shows 3 % 3
    // = 0; any other stops, and Show clamps 3 to the last frame, 2.
    const int passed = static_cast<int>(playedTime * clip->framesPerSecond);
    isPlaying = clip->isLooping || passed < count;
    Show(*clip, clip->isLooping ? passed % count : passed);
}

} // namespace engine
