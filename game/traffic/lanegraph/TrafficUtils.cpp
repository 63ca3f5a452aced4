/*
 * Geometry for lanes and lines for drawing them, all without state of its own. ClosestPlaceOnWay
 * finds where something is on a way of straight pieces, and its result, a place with the corner
 * that comes next, is what AheadOnWay goes on from. The drawing methods build arrows, quads and
 * cubes out of DrawGLLine.
 */
#include "game/traffic/lanegraph/TrafficUtils.h"

#include "engine/core/Quaternion.h"
#include "engine/render/DebugLine.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"

#include <limits>

using engine::Vector3;

namespace VorurazIvoz::Traffic_v2
{

// Carries t from one range to the other, held within the ends: 2.5 in 0 to 10 becomes 125 in 100
// to 200. The base range has to ascend, or the result is `targetMin` for any t.
float TrafficUtils::Range(float baseMin, float baseMax, float targetMin, float targetMax, float t)
{
    // Ends that are equal are moved apart before the division by their distance.
    if (std::abs(baseMin - baseMax) <= std::numeric_limits<float>::denorm_min())
    {
        baseMax += 0.001f;
    }
    const float clamped = std::max(baseMin, std::min(t, baseMax));
    const float progress = (clamped - baseMin) / (baseMax - baseMin);
    return engine::Lerp(targetMin, targetMax, progress);
}

// The cubic curve sorted by powers of time: at 0 only `start` is left, and at 1 the terms add up
// to `end`. Time is not clamped.
Vector3 TrafficUtils::Bezier3(const Vector3& start, const Vector3& end, const Vector3& control1,
                              const Vector3& control2, float time)
{
    return start + (control1 - start) * (3.0f * time) +
           (start - control1 * 2.0f + control2) * (3.0f * time * time) +
           (end - control2 * 3.0f + control1 * 3.0f - start) * (time * time * time);
}

// Adds up straight chords, four of them for a step of 0.25, so a smaller step follows the bend
// more closely. The step has to be above zero, since it alone moves the loop on.
float TrafficUtils::Bezier2Length(const Vector3& start, const Vector3& end, const Vector3& control,
                                  float step)
{
    if (step > 1.0f)
    {
        return 0.0f;
    }
    float length = 0.0f;
    float time = 0.0f;
    do
    {
        length +=
            Distance(Bezier2(start, end, control, time + step), Bezier2(start, end, control, time));
        time += step;
    } while (time <= 1.0f - step);
    return length;
}

// The line has no ends here: the result may lie before p1 or beyond p2. ClosestPointBetween keeps
// to the piece.
Vector3 TrafficUtils::ClosestPointOnLine(const Vector3& p1, const Vector3& p2, const Vector3& p3)
{
    const Vector3 direction = (p2 - p1).Normalised();
    return p1 + direction * Dot(p3 - p1, direction);
}

Vector3 TrafficUtils::ClosestPointBetween(const Vector3& from, const Vector3& to,
                                          const Vector3& place)
{
    const Vector3 way = to - from;
    // The lower bound avoids a division by zero when both ends are the same; the result is then
    // `from`. For a piece from 0 to 10 along x and a place at x = 4, the share is 40 / 100.
    const float length = std::max(way.SquaredLength(), 0.01f);
    return from + way * engine::Clamp01(Dot(place - from, way) / length);
}

// The way needs at least one corner. A later piece has to be nearer by more than `besideItself`,
// so that a way that passes close to itself does not make the place jump to another stretch.
TrafficUtils::PlaceOnWay TrafficUtils::ClosestPlaceOnWay(const std::vector<Vector3>& way,
                                                         const Vector3& place, float besideItself)
{
    PlaceOnWay found{way.front()};
    float nearest = std::numeric_limits<float>::infinity();
    for (std::size_t corner = 1; corner < way.size(); ++corner)
    {
        const Vector3 beside = ClosestPointBetween(way[corner - 1], way[corner], place);
        const float away = Distance(beside, place);
        // The piece right after the found one needs no such lead, and wins a tie, so a place at a
        // shared corner counts as on the piece that leaves it. With a lead of 2 m and 5 m found, a
        // distant piece at 4 m is refused and one at 2.9 m taken.
        const bool isNext = corner == found.nextCorner + 1;
        if (away < nearest - besideItself || (isNext && away <= nearest))
        {
            nearest = away;
            found = {beside, corner};
        }
    }
    return found;
}

// Uses up the distance piece by piece: for 12 m with 5 m left to the next corner, it ends 7 m into
// the piece after that. A way that is too short gives its last corner.
Vector3 TrafficUtils::AheadOnWay(const std::vector<Vector3>& way, PlaceOnWay from, float distance)
{
    // Where it turns back one has to go first.
    constexpr float isThere = 5.0f;    // m
    constexpr float turnsBack = -0.5f; // cosine of the angle
    const Vector3 start = from.place;
    for (std::size_t corner = from.nextCorner; corner < way.size(); ++corner)
    {
        const Vector3 piece = way[corner] - from.place;
        const Vector3 covered = from.place - start;
        // Measured straight from the start, not along the way. A cosine below -0.5 is a turn of
        // more than 120 degrees against what was covered, and the corner before it is the result.
        if (covered.Length() > isThere && Dot(piece.Normalised(), covered.Normalised()) < turnsBack)
        {
            return from.place;
        }
        const float length = piece.Length();
        if (length >= distance)
        {
            return from.place + piece * (distance / length);
        }
        distance -= length;
        from.place = way[corner];
    }
    return way.back();
}

bool TrafficUtils::IsNeighbor(const engine::Ref<TrafficLineGroup>& toCheck,
                              const engine::Ref<TrafficLineGroup>& neighbor)
{
    if (toCheck == nullptr || neighbor == nullptr)
    {
        return false;
    }
    const auto& lanes = neighbor->SideLines();
    // Only the side lines of `neighbor` are asked, so swapping the arguments can change the
    // answer.
    return std::find(lanes.begin(), lanes.end(), toCheck) != lanes.end();
}

void TrafficUtils::DrawGLLine(const Vector3& pos, const Vector3& pos2, const engine::Colour& colour)
{
    engine::DrawDebugLine(pos, pos2, colour);
}

void TrafficUtils::DrawGLArrow(const Vector3& pos, const Vector3& pos2,
                               const engine::Colour& colour)
{
    DrawGLLine(pos, pos2, colour);
    const Vector3 way = (pos2 - pos).Normalised();
    // Without a direction there is nothing to turn the head by.
    if (way == Vector3::Zero())
    {
        return;
    }
    for (const float angle : {150.0f, 210.0f})
    {
        const Vector3 head = engine::Quaternion::LookRotation(way) *
                             engine::Quaternion::Euler({0.0f, angle, 0.0f}) * Vector3::Forward();
        // Each stroke starts about 1.87 behind the tip and 0.5 to the side, whatever the arrow's
        // length.
        DrawGLLine(pos2 - way + head, pos2, colour);
    }
}

void TrafficUtils::DrawGLCube(const Vector3& pos, float size, const engine::Colour& colour)
{
    const auto corner = [&](float x, float y, float z) { return pos + Vector3{x, y, z} * size; };
    constexpr float half = 0.5f;
    // Bottom and top give eight edges, the uprights below the other four.
    for (const float y : {-half, half})
    {
        DrawGLQuad(corner(-half, y, -half), corner(half, y, -half), corner(-half, y, half),
                   corner(half, y, half), colour);
    }
    for (const float x : {-half, half})
    {
        for (const float z : {-half, half})
        {
            DrawGLLine(corner(x, -half, z), corner(x, half, z), colour);
        }
    }
}

// The corners come in two rows, 1 2 and 3 4, not round the edge, hence the order of the lines.
// DrawGLCube passes them this way.
void TrafficUtils::DrawGLQuad(const Vector3& pos1, const Vector3& pos2, const Vector3& pos3,
                              const Vector3& pos4, const engine::Colour& colour)
{
    DrawGLLine(pos1, pos3, colour);
    DrawGLLine(pos3, pos4, colour);
    DrawGLLine(pos4, pos2, colour);
    DrawGLLine(pos2, pos1, colour);
}

void TrafficUtils::ArrowGizmo(const Vector3& pos, const Vector3& direction, float arrowHeadLength,
                              float arrowHeadAngle)
{
    DrawGLLine(pos, pos + direction, engine::Colour::White());
    ArrowOnlyGizmo(pos, direction, arrowHeadLength, arrowHeadAngle);
}

void TrafficUtils::ArrowOnlyGizmo(const Vector3& pos, const Vector3& direction,
                                  float arrowHeadLength, float arrowHeadAngle)
{
    if (direction == Vector3::Zero())
    {
        return;
    }
    const Vector3 tip = pos + direction;
    // The strokes point back from the tip, to either side of the shaft: a head angle of 20 gives
    // 200 and 160 degrees.
    for (const float angle : {180.0f + arrowHeadAngle, 180.0f - arrowHeadAngle})
    {
        const Vector3 edge = engine::Quaternion::LookRotation(direction) *
                             engine::Quaternion::Euler({0.0f, angle, 0.0f}) * Vector3::Forward();
        DrawGLLine(tip, tip + edge * arrowHeadLength, engine::Colour::White());
    }
}

} // namespace VorurazIvoz::Traffic_v2
