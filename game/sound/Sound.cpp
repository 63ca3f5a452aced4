/*
 * Keeps one table that ties each Sound to its registered name and its resource path. Describe
 * walks it to register the names and PathOf searches it for a path, so a new sound needs a row
 * here besides its enum value.
 */
#include "game/sound/Sound.h"

#include "engine/core/TypeBuilder.h"

#include <array>

namespace
{

struct SoundEntry
{
    Sound sound;
    const char* name;
    // Written out because it does not follow from the name: Lowscore, for one, uses
    // "Audio/Sound/GUI/score".
    const char* path;
};

constexpr std::array sounds{
    SoundEntry{Sound::Default, "Default", ""},
    SoundEntry{Sound::Button, "Button", "Audio/Sound/GUI/button"},
    SoundEntry{Sound::Proximity, "Proximity", "Audio/Sound/HUD/proximityBeep"},
    SoundEntry{Sound::Star1, "Star1", "Audio/Sound/GUI/star1"},
    SoundEntry{Sound::Star2, "Star2", "Audio/Sound/GUI/star2"},
    SoundEntry{Sound::Star3, "Star3", "Audio/Sound/GUI/star3"},
    SoundEntry{Sound::Star4, "Star4", "Audio/Sound/GUI/star4"},
    SoundEntry{Sound::Fail, "Fail", "Audio/Sound/GUI/fail"},
    SoundEntry{Sound::Highscore, "Highscore", "Audio/Sound/GUI/highscore"},
    SoundEntry{Sound::Unlock, "Unlock", "Audio/Sound/GUI/unlock"},
    SoundEntry{Sound::EngineStart, "EngineStart", "Audio/Sound/Car/engine-start"},
    SoundEntry{Sound::EngineStop, "EngineStop", "Audio/Sound/Car/engine-stop"},
    SoundEntry{Sound::Bong, "Bong", "Audio/Sound/GUI/bong"},
    SoundEntry{Sound::Lowscore, "Lowscore", "Audio/Sound/GUI/score"},
    SoundEntry{Sound::MineExplode, "MineExplode", "Audio/Sound/Mine/explosion"},
    SoundEntry{Sound::Vroom, "Vroom", "Audio/Sound/GUI/vroom"},
    SoundEntry{Sound::Chapter_unlock, "Chapter_unlock", "Audio/Sound/GUI/chapter_unlock"}};

} // namespace

void Describe(engine::TypeBuilder<Sound>& type)
{
    for (const SoundEntry& entry : sounds)
    {
        type.Value(entry.name, entry.sound);
    }
}

const char* PathOf(Sound sound)
{
    // Compares values instead of indexing, so the order of the rows is free. Sound::Bong, value
    // 12, gives "Audio/Sound/GUI/bong".
    for (const SoundEntry& entry : sounds)
    {
        if (entry.sound == sound)
        {
            return entry.path;
        }
    }
    // A value without a row gets text rather than null, since AudioManager builds a std::string
    // from the result.
    return "";
}
