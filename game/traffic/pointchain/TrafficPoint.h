#pragma once

#include "engine/core/Array.h"
#include "engine/core/Vector.h"
#include "game/level/NestedLevelElement.h"
#include "game/traffic/TrafficVehicleType.h"

#include <cstdint>
#include <string>
#include <vector>

namespace VorurazIvoz::Traffic
{

class TrafficGroup;
using TrafficCommon::TrafficVehicleType;

enum class VehicleSpawningMode : std::int32_t
{
    RandomVehicle = 0,
    SpecificVehicle = 1
};
void Describe(engine::TypeBuilder<VehicleSpawningMode>& type);

/// How authors keep the handles of a curve in place.
enum class HandlesLock : std::int32_t
{
    AxisX = 0,
    AxisY = 1,
    AxisZ = 2,
    None = 3,
    RecommendedPosition = 4
};
void Describe(engine::TypeBuilder<HandlesLock>& type);

/// The control points of a curved way.
struct CurveData
{
    static void Describe(engine::TypeBuilder<CurveData>& type);

    bool operator==(const CurveData&) const = default;

    /// Both points, each as x, y and z.
    using Serializable = engine::Array<engine::Array<float>>;
    Serializable GetSerializable() const;
    void SetFromSerializable(const Serializable& points);

    engine::Vector3 p1; ///< from the point that the way leaves, m
    engine::Vector3 p2; ///< from the point that it leads to, m
};

/// A point of a chain that cars drive along; part of the scenery.
class TrafficPoint final : public NestedLevelElement
{
public:
    enum class TrafficPointType : std::int32_t
    {
        RegularPoint = 0,
        OptionalSpawnPoint = 1, ///< a car may start here
        CertainSpawnPoint = 2   ///< one does
    };

    enum class PathType : std::int32_t
    {
        Line = 0,
        Curve = 1
    };

    static void Describe(engine::TypeBuilder<TrafficPoint>& type);

    /// A place on the way to the next point; the factor runs from 0 to 1, and may lie outside.
    engine::Vector3 GetPathPoint(float factor) const;

    /// Places on the way, so far from each other; the interval is a share of the way.
    std::vector<engine::Vector3> GetPathPoints(float interval) const;

    /// As many as it takes to draw the way.
    std::vector<engine::Vector3> GetPathPoints() const;

    /// Measures the way to the next point.
    void InitPointParameters();

    /// What a level makes of the point.
    void SetLevelParameters(const ParameterMap& parameters);
    std::shared_ptr<ParameterMap> GetLevelParameters() const;

    void OnFirstFrame() override;
    void OnDestroy() override;

    // --- Settings

    int index = -1; ///< its place in the chain
    int group = 0;  ///< the chain's id
    PathType pathType = PathType::Line;
    CurveData curveData;
    bool symetricCurve = false;
    HandlesLock handlesLock = HandlesLock::RecommendedPosition;
    std::string elementGuid; ///< by which levels name it

    // --- What the level makes of it

    TrafficPointType pointType = TrafficPointType::RegularPoint;
    VehicleSpawningMode vehicleSpawningMode = VehicleSpawningMode::RandomVehicle;
    TrafficVehicleType trafficVehicleType = TrafficVehicleType::Car0;

    // --- Set by the manager

    engine::Ref<TrafficPoint> trafficPointNext;
    engine::Ref<TrafficPoint> trafficPointPrevious;
    engine::Ref<Traffic::TrafficGroup> TrafficGroup;
    float PathLength = 0.0f; ///< to the next point, m

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    void Register();
};
void Describe(engine::TypeBuilder<TrafficPoint::TrafficPointType>& type);
void Describe(engine::TypeBuilder<TrafficPoint::PathType>& type);

} // namespace VorurazIvoz::Traffic
