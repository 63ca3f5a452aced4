/*
 * Records where the boat has been and builds a fading ribbon mesh from it in each frame.
 * FollowBoat drops expired sections and adds a new one at the back once the boat has moved far
 * enough; Draw then turns the whole queue into vertices and triangles. Both get the same time, so
 * Draw meets no section that is past its age. Sections are kept in world space, which lets the
 * wake stay behind while the boat moves on.
 */
#include "game/boats/WaveTrail.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <array>

using engine::Vector3;

namespace
{

/// Foam is thickest where the bow waves run out, and in the propeller's stream.
struct Strand
{
    float place; ///< across the wake, -1..1
    float foam;  ///< 0..1
};
// Places must rise from edge to edge, since neighbours are joined into quads. The outer strands
// have no foam, so the wake fades out sideways instead of ending in a hard line.
constexpr std::array<Strand, 9> strands{{{-1.0f, 0.0f},
                                         {-0.86f, 1.0f},
                                         {-0.66f, 0.2f},
                                         {-0.3f, 0.15f},
                                         {0.0f, 0.6f},
                                         {0.3f, 0.15f},
                                         {0.66f, 0.2f},
                                         {0.86f, 1.0f},
                                         {1.0f, 0.0f}}};

} // namespace

void WaveTrail::Describe(engine::TypeBuilder<WaveTrail>& type)
{
    type.Field("startWidth", &WaveTrail::startWidth)
        .Field("endWidth", &WaveTrail::endWidth)
        .Field("time", &WaveTrail::time)
        .Field("minDistance", &WaveTrail::minDistance)
        .Field("startColor", &WaveTrail::startColor)
        .Field("endColor", &WaveTrail::endColor);
}

void WaveTrail::OnFirstFrame()
{
    meshFilter = GetComponent<engine::MeshFilter>();
}

void WaveTrail::OnLateFrame()
{
    const double now = engine::Time::Now();
    FollowBoat(now);
    Draw(now);
}

void WaveTrail::FollowBoat(double now)
{
    // The queue is in order of time, so the search can stop at the first section that is young
    // enough.
    while (!sections.empty() && now > sections.front().time + time)
    {
        sections.pop_front();
    }
    const Vector3 position = Transform().Position();
    Vector3 moved = sections.empty() ? Vector3() : position - sections.back().point;
    moved.y = 0.0f; // waves lift a boat, too
    const float way = moved.Length();
    if (sections.empty() || way > minDistance)
    {
        constexpr float farthest = 3.0f; // m that a boat gets on in a frame
        // With a time step of zero a boat can only have been moved by hand. Clearing the queue
        // then also avoids a division by zero in the speed below. By default a jump of more than
        // 3.1 m counts as such a move.
        if (engine::Time::Delta() == 0.0f || way > minDistance + farthest)
        {
            sections.clear(); // somebody put the boat elsewhere: it has left no wake on the way
        }
        // This is the mean speed since the last section. The first section after a clear gets
        // speed 0 and so no foam, which lets a wake start invisibly.
        const float speed =
            sections.empty() ? 0.0f : way / static_cast<float>(now - sections.back().time);
        constexpr float fullFoam = 2.5f; // m/s; a boat that drifts leaves none
        // Foam begins above 0.5 m/s and is full from 3 m/s on: at 1.75 m/s it is 0.7 - 0.2 = 0.5.
        // The sideways direction is stored with the section, so that a bend in the wake stays when
        // the boat turns.
        sections.push_back(
            {position, -Transform().Right(), now, engine::Clamp01(speed / fullFoam - 0.2f)});
    }
}

void WaveTrail::Draw(double now)
{
    engine::Mesh& mesh = meshFilter->OwnMesh();
    mesh.Clear();
    // A single section has no area. The mesh was cleared before this test, so that an expired wake
    // vanishes.
    if (sections.size() < 2)
    {
        return;
    }
    std::vector<Vector3> vertices;
    std::vector<engine::Vector2> coordinates;
    std::vector<engine::Colour> colours;
    std::vector<int> triangles;
    // The mesh moves and turns with the boat, so world points have to be brought into its space
    // again in each frame.
    const engine::Matrix toLocal = Transform().WorldToLocal();
    for (std::size_t i = 0; i < sections.size(); ++i)
    {
        const TrailSection& section = sections[i];
        const float age = engine::Clamp01(static_cast<float>(now - section.time) / time);
        const float width = engine::Lerp(startWidth, endWidth, age);
        const engine::Colour colour = engine::Lerp(startColor, endColor, age);
        for (const Strand& strand : strands)
        {
            vertices.push_back(
                toLocal.Point(section.point + section.upDir * (width / 2.0f * strand.place)));
            // The first coordinate runs with age and the second across the wake, where places from
            // -1 to 1 become 0 to 1.
            coordinates.push_back({age, 0.5f + strand.place / 2.0f});
            colours.push_back(colour);
            // Only the alpha is scaled, so foam changes how clearly a strand shows and not its
            // tint.
            colours.back().a *= strand.foam * section.foam;
        }
        // The oldest section has no forerunner to join, hence i > 0. Each later one adds eight
        // quads.
        for (std::size_t strand = 1; i > 0 && strand < strands.size(); ++strand)
        {
            // Each section takes nine vertices in a row. For section 1 and strand 1, next is 10
            // and last is 1, which gives the triangles 0, 1, 9 and 9, 1, 10. Both run the same way
            // round and so face the same side.
            const int next = static_cast<int>(i * strands.size() + strand);
            const int last = next - static_cast<int>(strands.size());
            triangles.insert(triangles.end(), {last - 1, last, next - 1, next - 1, last, next});
        }
    }
    mesh.SetVertices(std::move(vertices));
    mesh.SetColours(std::move(colours));
    mesh.SetTextureCoordinates(std::move(coordinates));
    mesh.SetTriangles(std::move(triangles));
}
