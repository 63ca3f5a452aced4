#pragma once

#include "engine/core/Component.h"
#include "engine/core/Quaternion.h"
#include "engine/files/Resources.h"

#include <vector>

namespace VorurazIvoz::Traffic_v2
{

/// What several roads have in common, kept as a file.
class TrafficRoadPreset final : public engine::Asset
{
public:
    static void Describe(engine::TypeBuilder<TrafficRoadPreset>& type);

    int forwardLinesCount = 1;
    int backwardLinesCount = 1;
    float distanceBetweenDirections = 0.0f; ///< m
    float distanceBetweenLines = 0.0f;      ///< m
    float lineWidth = 4.0f;                 ///< m
    float pointsDistance = 20.0f;           ///< m
};

/// Stands on a control point of a road that wants its points closer together, or further apart.
class TrafficRoadControlPoint final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficRoadControlPoint>& type);

    bool overrideDistance = false;
    float pointsDistance = 20.0f; ///< m
};

/// Draws a smooth road along control points, and gives evenly spaced places on it, from which an
/// author's tools make lanes and pavements. The road begins and ends at its outer control points,
/// and is drawn towards the others without touching them.
class TrafficRoad final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<TrafficRoad>& type);

    /// Prepares the curve for the present number of control points.
    void CalculateVectors();

    /// A point of the curve is DeBoor(degree, the whole part of u, u).
    /// @param r how many blends deep
    /// @param i the first control point that takes part
    engine::Vector3 DeBoor(int r, int i, float u) const;

    /// Fills `positions` and `rotations`; gives the road's length in m. Without control points
    /// enough for the curve there are none.
    float CalculateCurveLength();

    std::vector<engine::Vector3> positions;
    std::vector<engine::Quaternion> rotations; ///< along the road

    // --- Settings

    int forwardLinesCount = 1;
    int backwardLinesCount = 1;
    float distanceBetweenDirections = 0.0f; ///< m
    float distanceBetweenLines = 0.0f;      ///< m
    float lineWidth = 5.0f;                 ///< m
    float pointsDistance = 20.0f;           ///< m along the road
    int _curveDegree = 2;
    float _calculationSteep = 0.002f; ///< of the curve's parameter, which grows by 1 a piece

    bool pavementOnLeft = false;
    bool pavementOnRight = false;
    float leftPavementDistance = 7.0f;  ///< m
    float rightPavementDistance = 7.0f; ///< m
    float pavementHeight = 0.5f;        ///< m
    float outgoingPavementOffset = 0.0f;
    float incomingPavementOffset = 0.0f;

    engine::Ref<engine::SceneObject> controlPoints; ///< its children, in their order
    engine::Ref<engine::SceneObject> trafficPoints; ///< these hold what is generated
    engine::Ref<engine::SceneObject> gpsPoints;
    engine::Ref<engine::SceneObject> pavementPoints;

    inline static bool TrafficEditor = false;
    inline static bool GenerateGPS = false;

private:
    struct ControlPoint
    {
        engine::Vector3 position;
        engine::Ref<TrafficRoadControlPoint> settings; ///< or null
    };

    void ReadControlPoints();
    engine::Vector3 PointAt(float u) const;
    float SpacingAt(float u) const;

    std::vector<ControlPoint> points;
    std::vector<int> nV; ///< the curve's knots
};

} // namespace VorurazIvoz::Traffic_v2
