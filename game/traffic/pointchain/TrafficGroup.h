#pragma once

#include "game/level/LevelElement.h"
#include "game/traffic/pointchain/TrafficPoint.h"

namespace VorurazIvoz::Traffic
{

/// Which way cars drive along a chain.
enum class DrivingDirection : std::int32_t
{
    Ordered = 0, ///< from the first point on
    Inversed = 1
};
void Describe(engine::TypeBuilder<DrivingDirection>& type);

/// A chain of points that cars drive along; part of the scenery.
class TrafficGroup final : public NestedLevelElement
{
public:
    enum class TrafficGroupType : std::int32_t
    {
        RegularStart = 0,
        TriggeredStart = 1 ///< its cars wait for a trigger
    };

    /// What becomes of a car at the end of the chain.
    enum class RespawnMode : std::int32_t
    {
        OneShotStay = 0,
        OneShotDespawn = 1,
        Continuous = 2 ///< it starts again
    };

    static void Describe(engine::TypeBuilder<TrafficGroup>& type);

    /// Made when it is first asked for.
    const std::string& ElementGUID();

    /// Its settings, as the scenery's data keeps them.
    std::shared_ptr<ParameterMap> SaveCoreParameters();
    void LoadCoreParameters(std::shared_ptr<ParameterMap> parameters);

    /// By its index, which need not be its place in the list; null when there is none.
    engine::Ref<TrafficPoint> FindPoint(int index) const;

    void OnFirstFrame() override;

    // --- Settings

    int id = -1;
    bool isClosed = false; ///< the last point leads to the first
    DrivingDirection drivingDirection = DrivingDirection::Ordered;
    TrafficGroupType groupType = TrafficGroupType::RegularStart;
    RespawnMode respawnMode = RespawnMode::OneShotStay;
    std::string elementGuid;

    std::vector<engine::Ref<TrafficPoint>> points; ///< in order; set by the manager

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    void Register();
};
void Describe(engine::TypeBuilder<TrafficGroup::TrafficGroupType>& type);
void Describe(engine::TypeBuilder<TrafficGroup::RespawnMode>& type);

/// Where a level lets cars start: settings for points of the scenery, by their identifiers.
struct TrafficPointsData
{
    static void Describe(engine::TypeBuilder<TrafficPointsData>& type);

    engine::Dictionary<std::string, std::shared_ptr<Levels::ElementParameterMap>> PointParams;
};

/// Brings them with the level.
class TrafficGroupsDataElement final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<TrafficGroupsDataElement>& type);

    void ApplyTrafficPointData(TrafficPoint& point) const;

    void OnFirstFrame() override;
    void OnDestroy() override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    std::shared_ptr<TrafficPointsData> currentData;

    /// The same in Base64, as it was last stored: kept when a level is saved without its scenery.
    std::string lastSerializedData;
};

} // namespace VorurazIvoz::Traffic
