#pragma once

#include "engine/core/Vector.h"
#include "game/level/LevelElement.h"

namespace engine
{
class AudioClip;
}

/// A fire of any size: larger ones sound deeper and are heard further away.
class Fire final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<Fire>& type);

    void OnFirstFrame() override;

    engine::Vector3 size = engine::Vector3::One(); ///< factor for the flames

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    engine::Ref<engine::AudioClip> SoundOfSize() const;

    engine::Ref<engine::AudioClip> smallFireSund;
    engine::Ref<engine::AudioClip> mediumFireSund;
    engine::Ref<engine::AudioClip> bigFireSund;
};
