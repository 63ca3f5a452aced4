#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Ref.h"
#include "game/level/LevelScoreData.h"

#include <memory>
#include <string>
#include <vector>

class FreeRoamButton;
class MapButton;
class MapGroup;

/// A mission on the map.
struct MapLevel
{
    using LevelScoreData = VorurazIvoz::Scoring::LevelScoreData;

    std::string LevelName;
    MapGroup* Map = nullptr; ///< its chapter
    int IndexOnMap = 0;      ///< its place in the chapter
    int MissionIndex = -1;   ///< the number in its name; -1 when it has none
    std::shared_ptr<LevelScoreData> levelScoreData;
    engine::Ref<::MapButton> MapButton; ///< its pin

    bool LevelFinished() const { return levelScoreData->StarCount > 0; }

    /// For developers: as if it had been driven perfectly.
    void DebugSetStars() { levelScoreData->StarCount = LevelScoreData::maxStars; }

    /// Whether its pin lets the player in; false without one.
    bool Unlocked() const;
};

/// Driving freely with a chapter's vehicle.
struct FreeRoam
{
    VehicleType Vehicle = VehicleType::ClassicAmerican;
    int RoamIndex = 0;                            ///< the chapter
    engine::Ref<::FreeRoamButton> FreeRoamButton; ///< its pin
};

/// A chapter: the missions of one vehicle.
class MapGroup
{
public:
    explicit MapGroup(int mapIndex);

    int MapIndex() const { return FreeRoam.RoamIndex; }

    /// Whether the player owns its vehicle.
    bool IsUnlocked() const;
    bool AllLevelsCompleted() const;
    bool FreeRoamUnlocked() const;
    bool PerfectScore() const; ///< three stars everywhere

    std::vector<MapLevel*> MapLevels;
    ::FreeRoam FreeRoam;
    engine::Colour MapColor;
};
