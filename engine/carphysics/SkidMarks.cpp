/*
 * Keeps the latest skid mark sections in a ring and builds one mesh of strips from them. AddMark
 * hands out growing serial numbers, and a caller passes the last one back to continue its trail. A
 * section lies in the slot given by its serial modulo mostSections, and Find tells by the stored
 * serial whether it is still there. Adding or changing the count only sets hasChanged; the mesh is
 * rebuilt when LocalBounds is next asked.
 */
#include "engine/carphysics/SkidMarks.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/DrawList.h"

namespace carphysics
{

using engine::Vector3;

void SkidMarks::Describe(engine::TypeBuilder<SkidMarks>& type)
{
    type.Base<engine::Renderer>()
        .Field("mostSections", &SkidMarks::mostSections)
        .Field("shortestSection", &SkidMarks::shortestSection)
        .Field("rollingIntensity", &SkidMarks::rollingIntensity);
}

const SkidMarks::Section* SkidMarks::Find(int serial) const
{
    if (serial == none || serial >= nextSerial || sections.empty())
    {
        return nullptr;
    }
    // With 1000 slots, serial 1500 lies in slot 500. Once it is there, a search for serial 500
    // finds a different serial and gives null.
    const Section& section = sections[static_cast<std::size_t>(serial % mostSections)];
    return section.serial == serial ? &section : nullptr;
}

void SkidMarks::Widen(Section& section, const Vector3& side)
{
    section.left = section.point - side;
    section.right = section.point + side;
}

int SkidMarks::AddMark(const Vector3& point, const Vector3& normal, float width, float intensity,
                       int previous)
{
    constexpr float longestSection = 3.0f; // m; farther away the vehicle was put, not driven
    const Section* last = Find(previous);
    if (last != nullptr && Distance(last->point, point) < shortestSection)
    {
        // The caller keeps its old serial, so short steps add up until they are long enough.
        return previous;
    }
    if (last != nullptr && Distance(last->point, point) > longestSection)
    {
        last = nullptr;
    }
    constexpr float unseen = -0.3f;             // at first, so that no short slip leaves a patch
    constexpr float mostDarkening = 0.12f;      // from section to section
    constexpr float heightAboveGround = 0.015f; // m, so that the ground does not cover it
    Section section;
    section.point = point + normal * heightAboveGround;
    section.normal = normal;
    const float before = last != nullptr ? last->intensity : unseen;
    // A new trail starts at -0.18 at most, then -0.06, then 0.06: the third section is the first
    // that can be seen, as BuildMesh draws negative values as 0.
    section.intensity = std::min(intensity, before + mostDarkening);
    section.previous = last != nullptr ? previous : none;
    section.serial = nextSerial;
    if (last != nullptr)
    {
        // At right angles to both the ground and the way driven, half the width long.
        const Vector3 side =
            Cross(normal, section.point - last->point).Normalised() * (width * 0.5f);
        Widen(section, side);
        if (last->previous == none)
        {
            // Only now it is known which way the trail goes.
            Widen(sections[static_cast<std::size_t>(previous % mostSections)], side);
        }
    }

    // Makes the slots at the first mark. It may move the sections, so last must not be used after
    // it.
    sections.resize(static_cast<std::size_t>(mostSections));
    sections[static_cast<std::size_t>(nextSerial % mostSections)] = section;
    hasChanged = true;
    return nextSerial++;
}

void SkidMarks::SetCount(int count)
{
    // A lower count hides the sections from there on, since Find refuses their serials; new marks
    // then overwrite them.
    hasChanged = hasChanged || count != nextSerial;
    nextSerial = count;
}

void SkidMarks::BuildMesh() const
{
    std::vector<Vector3> vertices;
    std::vector<Vector3> normals;
    std::vector<engine::Colour> colours;
    std::vector<int> triangles;
    for (const Section& section : sections)
    {
        // Skips sections beyond the count, the start of a trail, and those whose predecessor has
        // been overwritten.
        const Section* last = Find(section.serial) == nullptr ? nullptr : Find(section.previous);
        if (last == nullptr)
        {
            continue;
        }
        const int corner = static_cast<int>(vertices.size());
        vertices.insert(vertices.end(), {last->left, last->right, section.left, section.right});
        normals.insert(normals.end(), {last->normal, last->normal, section.normal, section.normal});
        const engine::Colour from{1.0f, 1.0f, 1.0f, std::max(last->intensity, 0.0f)};
        const engine::Colour to{1.0f, 1.0f, 1.0f, std::max(section.intensity, 0.0f)};
        colours.insert(colours.end(), {from, from, to, to});
        // Two triangles share the edge from corner + 1 to corner + 2.
        triangles.insert(triangles.end(),
                         {corner, corner + 2, corner + 1, corner + 1, corner + 2, corner + 3});
    }
    mesh.SetVertices(std::move(vertices));
    mesh.SetNormals(std::move(normals));
    mesh.SetColours(std::move(colours));
    mesh.SetTriangles(std::move(triangles));
}

void SkidMarks::Draw(engine::DrawList& list)
{
    if (mesh.VertexCount() > 0)
    {
        list.Add(*this, mesh, engine::Matrix());
    }
}

engine::Bounds SkidMarks::LocalBounds() const
{
    // Draw does not build the mesh itself, so the bounds have to be asked for before it shows new
    // marks.
    if (hasChanged)
    {
        BuildMesh();
        hasChanged = false;
    }
    return mesh.Bounds();
}

} // namespace carphysics
