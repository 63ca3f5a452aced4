/*
 * Chooses which voices of a place are active, from the weather and time of day found in the scene.
 * The choice is made when the level is loaded and again on each restart, not from frame to frame.
 */
#include "game/mission/ambient/Ambience.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "game/level/GameManager.h"
#include "game/level/RealTimeManager.h"
#include "game/mission/weather/Mist.h"
#include "game/mission/weather/RainSystem.h"

using VorurazIvoz::Gameplay::GameManager;

void Ambience::Describe(engine::TypeBuilder<Ambience>& type)
{
    type.Field("music", &Ambience::music)
        .Field("Day", &Ambience::Day)
        .Field("Night", &Ambience::Night)
        .Field("Mist", &Ambience::Mist)
        .Field("Storm", &Ambience::Storm);
}

void Ambience::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &Ambience::HandleLevelLoaded);
        level->GameRestart.Add(this, &Ambience::HandleLevelLoaded);
    }
}

void Ambience::HandleLevelLoaded()
{
    const engine::Ref<ChangeDayTime> time = engine::Find<ChangeDayTime>();
    const bool isStorm = VorurazIvoz::Weather::RainSystem::Instance() != nullptr;
    // A scene without a ChangeDayTime counts as day.
    const bool isNight = time != nullptr && time->GetTimeToSet() == DayTime::night;
    const auto show = [](const engine::Ref<engine::SceneObject>& voice, bool isHeard) {
        if (voice != nullptr)
        {
            voice->SetActive(isHeard);
        }
    };
    show(Storm, isStorm);
    // The leading colons reach the Mist component; inside this class the plain name is the member.
    show(Mist, engine::Find<::Mist>() != nullptr);
    // A storm silences both day and night, while mist is independent: a misty storm at night has
    // Storm and Mist active.
    show(Night, isNight && !isStorm);
    show(Day, !isNight && !isStorm);
}
