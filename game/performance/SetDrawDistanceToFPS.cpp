/*
 * Sets the far distance of the camera on its own object when a vehicle has loaded and when the
 * device's performance class becomes known or changes. Each time the distance is looked up anew,
 * and if none is found the camera stays as it is. The lookup also leaves behind the least distance
 * and the force flag that SetDrawDistance reads, so it has to run first.
 */
#include "game/performance/SetDrawDistanceToFPS.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/QualitySettings.h"
#include "engine/scene/SceneObject.h"
#include "game/common/Util.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/online/PluginManagerUtil.h"
#include "game/performance/DevicePerformance.h"

#include <algorithm>

namespace VorurazIvoz
{

namespace
{

/// The part of the distance that is seen on the engine's present quality level.
float GetQualityLevelMod()
{
    // Of 300 m, level 0 leaves 225 m and level 1 leaves 255 m; other levels show the full
    // distance.
    switch (engine::QualitySettings::CurrentLevel())
    {
    case 0:
        return 0.75f;
    case 1:
        return 0.85f;
    default:
        return 1.0f;
    }
}

/// Looks for a level in the publisher's text; logs what is damaged in it.
std::optional<float> FindDistance(const std::string& text, const std::string& mode,
                                  const std::string& level)
{
    // The first piece that fits wins, so a piece for a level in any mode hides a later one for the
    // same level in a single mode.
    for (const std::string& piece : engine::Split(text, "|"))
    {
        const std::vector<std::string> pair = engine::Split(piece, ":");
        const std::optional<float> distance =
            pair.size() == 2 ? engine::ParseFloat(pair[1]) : std::nullopt;
        // A piece needs exactly one colon with a number behind it. Others are skipped so that one
        // bad entry does not spoil the rest, and an empty one is passed over without a warning.
        if (!distance)
        {
            if (!piece.empty())
            {
                engine::LogWarning("No draw distance: \"" + piece + "\"");
            }
            continue;
        }
        const std::vector<std::string> names = engine::Split(pair[0], ",");
        const bool hasMode = names.size() == 2;
        // "Quarnel,level01" asks for both mode and level, with the level at index 1. A lone
        // "level05" has its level at index 0 and fits every mode.
        if ((!hasMode || names[0] == mode) && names[hasMode ? 1 : 0] == level)
        {
            return distance;
        }
    }
    return std::nullopt;
}

} // namespace

void SetDrawDistanceToFPS::LevelModeData::Describe(engine::TypeBuilder<LevelModeData>& type)
{
    type.Field("levelName", &LevelModeData::levelName).Field("modeName", &LevelModeData::modeName);
}

void SetDrawDistanceToFPS::LevelDrawDistanceData::Describe(
    engine::TypeBuilder<LevelDrawDistanceData>& type)
{
    type.Field("levelModeData", &LevelDrawDistanceData::levelModeData)
        .Field("drawDistance", &LevelDrawDistanceData::drawDistance)
        .Field("forceDistanceOnAllQuality", &LevelDrawDistanceData::forceDistanceOnAllQuality);
}

void SetDrawDistanceToFPS::Describe(engine::TypeBuilder<SetDrawDistanceToFPS>& type)
{
    type.Field("levelDrawDistances", &SetDrawDistanceToFPS::levelDrawDistances);
}

void SetDrawDistanceToFPS::OnCreate()
{
    myCamera = GetComponent<engine::Camera>();
    if (myCamera == nullptr)
    {
        engine::LogError("SetDrawDistanceToFPS has to be attached to a camera to work");
        return;
    }
    if (const engine::Ref<Gameplay::GameManager> level = Gameplay::GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &SetDrawDistanceToFPS::SetDrawDistanceOnQualityChange);
    }
    Performance::DevicePerformance& performance = Performance::DevicePerformance::Instance();
    performance.PerformanceInitialized.Add(this, &SetDrawDistanceToFPS::ChangeParameters);
    performance.PerformanceClassChanged.Add(this, &SetDrawDistanceToFPS::ChangeParameters);
    // The class may have been settled before this camera subscribed, so the first setting is made
    // here instead of waiting for an event.
    if (performance.IsInitialized())
    {
        ChangeParameters();
    }
}

void SetDrawDistanceToFPS::ChangeParameters()
{
    // Each event starts its own routine. As each looks everything up anew, routines that overlap
    // do not add up.
    StartRoutine(ChangeDrawDistanceAfterQualityHasChanged());
}

engine::Routine SetDrawDistanceToFPS::ChangeDrawDistanceAfterQualityHasChanged()
{
    // GetQualityLevelMod reads the engine's level at the moment of the call, and without the wait
    // it could still find the old one.
    co_await Util::WaitForFrames(2);
    SetDrawDistanceOnQualityChange();
}

void SetDrawDistanceToFPS::SetDrawDistanceOnQualityChange()
{
    if (const std::optional<float> distance = GetCurrentLevelDrawDistance())
    {
        SetDrawDistance(*distance);
    }
}

std::optional<float> SetDrawDistanceToFPS::GetCurrentLevelDrawDistance()
{
    // The present value is passed along as the fallback.
    defaultMinDistance =
        PluginManagerUtil::GetRemoteParameterInt("MIN_DRAW_DISTANCE", defaultMinDistance);
    // Cleared before any return, so that a flag from an earlier row cannot stick to a distance
    // from the publisher, which is scaled by quality level.
    forceDistance = false;
    if (Gameplay::GameManager::Instance() == nullptr)
    {
        return std::nullopt;
    }
    const Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    const std::string level = selection.LevelName();
    const GameMode mode = selection.GameMode();
    const std::optional<float> remote =
        FindDistance(PluginManagerUtil::GetRemoteParameter("GAME_LEVEL_DRAW_DISTANCE"),
                     engine::NameOf(mode), level);
    if (remote)
    {
        return remote;
    }
    // Level and mode must both fit; of duplicate rows the first counts.
    const auto row = std::ranges::find_if(levelDrawDistances, [&](const auto& entry) {
        return entry.levelModeData.levelName == level && entry.levelModeData.modeName == mode;
    });
    if (row == levelDrawDistances.end())
    {
        return std::nullopt;
    }
    forceDistance = row->forceDistanceOnAllQuality;
    return row->drawDistance;
}

void SetDrawDistanceToFPS::SetDrawDistance(float drawDistance)
{
    // Tested before scaling: on level 0 a -1 would become -0.75 and then be raised to the least
    // distance, instead of leaving the camera alone.
    if (drawDistance == unchanged)
    {
        return;
    }
    const float factor = forceDistance ? 1.0f : GetQualityLevelMod();
    // The least distance is applied after the factor: 120 m on level 0 gives 90 m, which the
    // default raises to 100 m. It also holds for forced distances.
    myCamera->farDistance = std::max(factor * drawDistance, static_cast<float>(defaultMinDistance));
}

float SetDrawDistanceToFPS::GetDrawDistance() const
{
    return myCamera->farDistance;
}

} // namespace VorurazIvoz
