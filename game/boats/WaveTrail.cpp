#include "game/boats/WaveTrail.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

using engine::Vector3;

void WaveTrail::Describe(engine::TypeBuilder<WaveTrail>& type)
{
    type.Field("startWidth", &WaveTrail::startWidth)
        .Field("endWidth", &WaveTrail::endWidth)
        .Field("time", &WaveTrail::time)
        .Field("minDistance", &WaveTrail::minDistance)
        .Field("startColor", &WaveTrail::startColor)
        .Field("endColor", &WaveTrail::endColor);
}

void WaveTrail::OnEnable()
{
    sections.clear(); // it has been on land meanwhile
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
    while (!sections.empty() && now > sections.front().time + time)
    {
        sections.pop_front();
    }
    const Vector3 position = Transform().Position();
    if (sections.empty() ||
        (sections.back().point - position).SquaredLength() > minDistance * minDistance)
    {
        if (engine::Time::Delta() == 0.0f)
        {
            sections.clear(); // a rewind puts the boat elsewhere: it has left no wake on the way
        }
        sections.push_back({position, -Transform().Right(), now});
    }
}

void WaveTrail::Draw(double now)
{
    engine::Mesh& mesh = meshFilter->OwnMesh();
    mesh.Clear();
    if (sections.size() < 2)
    {
        return;
    }
    std::vector<Vector3> vertices;
    std::vector<engine::Vector2> coordinates;
    std::vector<engine::Colour> colours;
    std::vector<int> triangles;
    const engine::Matrix toLocal = Transform().WorldToLocal();
    for (std::size_t i = 0; i < sections.size(); ++i)
    {
        const TrailSection& section = sections[i];
        const float age = engine::Clamp01(static_cast<float>(now - section.time) / time);
        const float width = endWidth - (endWidth - startWidth) /
                                           static_cast<float>(sections.size()) *
                                           static_cast<float>(i);
        const Vector3 edge = section.upDir * (width / 2.0f);
        vertices.push_back(toLocal.Point(section.point - edge));
        vertices.push_back(toLocal.Point(section.point + edge));
        coordinates.push_back({age, 0.0f});
        coordinates.push_back({age, 1.0f});
        colours.insert(colours.end(), 2, engine::Lerp(startColor, endColor, age));
        if (i > 0)
        {
            const int first = static_cast<int>(2 * (i - 1));
            triangles.insert(triangles.end(),
                             {first, first + 1, first + 2, first + 2, first + 1, first + 3});
        }
    }
    mesh.SetVertices(std::move(vertices));
    mesh.SetColours(std::move(colours));
    mesh.SetTextureCoordinates(std::move(coordinates));
    mesh.SetTriangles(std::move(triangles));
}
