/*
 * Turns the children of `controlPoints` into a B-spline and walks along it in small steps of its
 * parameter, leaving a position and a rotation after each stretch of the wanted spacing.
 * CalculateCurveLength runs the whole of it: CalculateVectors reads the control points anew and
 * lays out the knots, then PointAt and SpacingAt are asked at each step. Those two and DeBoor work
 * on `points` and `nV` as they were last prepared, so they need a CalculateVectors that left knots
 * behind.
 */
#include "game/traffic/lanegraph/TrafficRoad.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/DebugLine.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <cmath>

using engine::Quaternion;
using engine::Vector3;

namespace VorurazIvoz::Traffic_v2
{

void TrafficRoadPreset::Describe(engine::TypeBuilder<TrafficRoadPreset>& type)
{
    type.Field("forwardLinesCount", &TrafficRoadPreset::forwardLinesCount)
        .Field("backwardLinesCount", &TrafficRoadPreset::backwardLinesCount)
        .Field("distanceBetweenDirections", &TrafficRoadPreset::distanceBetweenDirections)
        .Field("distanceBetweenLines", &TrafficRoadPreset::distanceBetweenLines)
        .Field("lineWidth", &TrafficRoadPreset::lineWidth)
        .Field("pointsDistance", &TrafficRoadPreset::pointsDistance);
}

void TrafficRoadControlPoint::Describe(engine::TypeBuilder<TrafficRoadControlPoint>& type)
{
    type.Field("overrideDistance", &TrafficRoadControlPoint::overrideDistance)
        .Field("pointsDistance", &TrafficRoadControlPoint::pointsDistance);
}

// Positions, rotations, control points read and knots are not listed, as CalculateCurveLength
// builds them anew.
void TrafficRoad::Describe(engine::TypeBuilder<TrafficRoad>& type)
{
    type.Field("forwardLinesCount", &TrafficRoad::forwardLinesCount)
        .Field("backwardLinesCount", &TrafficRoad::backwardLinesCount)
        .Field("distanceBetweenDirections", &TrafficRoad::distanceBetweenDirections)
        .Field("distanceBetweenLines", &TrafficRoad::distanceBetweenLines)
        .Field("lineWidth", &TrafficRoad::lineWidth)
        .Field("pointsDistance", &TrafficRoad::pointsDistance)
        .Field("_curveDegree", &TrafficRoad::_curveDegree)
        .Field("_calculationSteep", &TrafficRoad::_calculationSteep)
        .Field("pavementOnLeft", &TrafficRoad::pavementOnLeft)
        .Field("pavementOnRight", &TrafficRoad::pavementOnRight)
        .Field("leftPavementDistance", &TrafficRoad::leftPavementDistance)
        .Field("rightPavementDistance", &TrafficRoad::rightPavementDistance)
        .Field("pavementHeight", &TrafficRoad::pavementHeight)
        .Field("outgoingPavementOffset", &TrafficRoad::outgoingPavementOffset)
        .Field("incomingPavementOffset", &TrafficRoad::incomingPavementOffset)
        .Field("controlPoints", &TrafficRoad::controlPoints)
        .Field("trafficPoints", &TrafficRoad::trafficPoints)
        .Field("gpsPoints", &TrafficRoad::gpsPoints)
        .Field("pavementPoints", &TrafficRoad::pavementPoints);
}

void TrafficRoad::ReadControlPoints()
{
    points.clear();
    if (controlPoints == nullptr)
    {
        return;
    }
    const engine::Transform& holder = controlPoints->Transform();
    for (int index = 0; index < holder.ChildCount(); ++index)
    {
        const engine::Transform& child = holder.Child(index);
        // A child without the component gets null settings, and with them the road's own spacing.
        points.push_back({child.Position(), child.GetComponent<TrafficRoadControlPoint>()});
    }
}

void TrafficRoad::CalculateVectors()
{
    ReadControlPoints();
    // Five control points of degree 2 make 3 pieces and the knots 0 0 0 1 2 3 3 3. Too few points
    // leave `nV` empty, which is how CalculateCurveLength knows that there is no curve.
    const int pieces = static_cast<int>(points.size()) - _curveDegree;
    nV.clear();
    if (_curveDegree < 0 || pieces <= 0)
    {
        return;
    }
    // Repeated at both ends, so that the curve reaches the outer control points.
    nV.assign(static_cast<std::size_t>(_curveDegree) + 1, 0);
    for (int knot = 1; knot <= pieces; ++knot)
    {
        nV.push_back(knot);
    }
    nV.insert(nV.end(), static_cast<std::size_t>(_curveDegree), pieces);
}

// Each level blends two neighbouring results of the level below, down to the control points
// themselves. With the knots 0 0 0 1 2 3 3 3, u = 1.5 lies in piece 1 and gives 0.125, 0.75 and
// 0.125 of the control points 1, 2 and 3.
Vector3 TrafficRoad::DeBoor(int r, int i, float u) const
{
    if (r == 0)
    {
        return points.at(static_cast<std::size_t>(i)).position;
    }
    const auto from = static_cast<float>(nV.at(static_cast<std::size_t>(i + r)));
    const auto to = static_cast<float>(nV.at(static_cast<std::size_t>(i + _curveDegree + 1)));
    // For a piece that exists, `from` is at most its beginning and `to` at least its end, so the
    // divisor is not zero.
    const float t = (u - from) / (to - from);
    return DeBoor(r - 1, i, u) * (1.0f - t) + DeBoor(r - 1, i + 1, u) * t;
}

Vector3 TrafficRoad::PointAt(float u) const
{
    // The last piece goes on beyond the curve's end.
    const int piece = std::min(static_cast<int>(u), nV.back() - 1);
    // On 3 pieces, u = 3 is thus reckoned in piece 2; a piece 3 would have no length to divide by.
    return DeBoor(_curveDegree, piece, u);
}

float TrafficRoad::SpacingAt(float u) const
{
    // Whose surroundings these are: the outer control points have half a piece each.
    const int count = static_cast<int>(points.size());
    // With five control points and degree 2, point 0 governs up to 0.5, point 1 up to 1, point 2
    // up to 2, point 3 up to 2.5 and point 4 the rest.
    int governing = u <= 0.5f ? 0 : static_cast<int>(u) + 1;
    if (governing == count - 2 && u - std::floor(u) > 0.5f)
    {
        ++governing;
    }
    const auto& settings =
        points[static_cast<std::size_t>(std::min(governing, count - 1))].settings;
    const float spacing = settings != nullptr && settings->overrideDistance
                              ? settings->pointsDistance
                              : pointsDistance;
    // A spacing of zero would put a position at every sample, and a negative one would let the way
    // left over grow.
    return spacing > 0.0f ? spacing : 1.0f;
}

float TrafficRoad::CalculateCurveLength()
{
    // Cleared before anything can fail, so a road without a curve has no old places left. The two
    // lists stay equally long, one rotation for each position.
    positions.clear();
    rotations.clear();
    CalculateVectors();
    if (nV.empty())
    {
        return 0.0f;
    }
    // The corrected values are kept in the settings. A step of zero would never reach the end of
    // the curve.
    _calculationSteep = _calculationSteep > 0.0f ? _calculationSteep : 0.1f;
    pointsDistance = pointsDistance > 0.0f ? pointsDistance : 1.0f;

    const float step = _calculationSteep;
    const auto end = static_cast<float>(nV.back());
    const auto look = [](const Vector3& from, const Vector3& to) {
        return Quaternion::LookRotation(to - from);
    };
    positions.push_back(points.front().position);
    // The start has no sample before it, so it looks towards the point one step on.
    rotations.push_back(look(positions.front(), PointAt(step)));

    float length = 0.0f;
    float sinceLast = 0.0f; // way from the last position
    Vector3 before = positions.front();
    Vector3 sample = positions.front();
    for (int count = 0; static_cast<float>(count) * step < end; ++count)
    {
        // Multiplied out rather than summed up, so that rounding errors do not gather over many
        // small steps.
        const float u = static_cast<float>(count) * step;
        before = sample;
        sample = PointAt(u);
        engine::DrawDebugLine(before, sample, engine::Colour::White());
        const float way = Distance(before, sample);
        length += way;
        sinceLast += way;
        if (const float spacing = SpacingAt(u); sinceLast >= spacing)
        {
            positions.push_back(sample);
            rotations.push_back(look(before, sample));
            // What goes beyond the spacing counts towards the next position: at 20.03 m with a
            // spacing of 20 m, 0.03 m is carried on.
            sinceLast -= spacing;
        }
    }
    // The last position moves to the end, unless there is room for one more.
    if (sinceLast > SpacingAt(std::max(end - step, 0.0f)) * 0.5f)
    {
        positions.emplace_back();
        rotations.emplace_back();
    }
    positions.back() = sample;
    rotations.back() = look(before, sample);
    return length;
}

} // namespace VorurazIvoz::Traffic_v2
