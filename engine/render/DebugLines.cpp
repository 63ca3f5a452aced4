/*
 * Collects coloured lines and shows them for a while as thin strips turned towards the camera.
 * DebugLines::Add passes each line to a single LineDrawer, which it creates when none is found.
 * The drawer drops expired lines in OnFrame and rebuilds its mesh from the rest in each Draw.
 */
#include "engine/render/DebugLines.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <algorithm>

namespace engine
{

namespace
{

// Checked only when a line is added: after switching off, lines that are already there still run
// out their time.
bool areShown = false;

/// Holds the lines and draws them; made with the first one.
class LineDrawer final : public Renderer
{
public:
    static void Describe(TypeBuilder<LineDrawer>& type) { type.Base<Renderer>(); }

    void OnCreate() override
    {
        castsShadow = false;
        SetSharedMaterial(&material);
    }

    void Add(const Vector3& from, const Vector3& to, const Colour& colour, double seconds)
    {
        lines.push_back({from, to, colour, Time::FrameCount(), Time::Now() + seconds});
    }

    /// Drawn lines have had their frame; the rest wait for their time.
    void OnFrame() override
    {
        // Both conditions are needed. A line added for 0 seconds in frame 10 has reached its end
        // at once, but the frame number keeps it until frame 11.
        std::erase_if(lines, [](const Line& line) {
            return line.frame < Time::FrameCount() && line.end <= Time::Now();
        });
    }

    engine::Bounds LocalBounds() const override
    {
        engine::Bounds bounds;
        for (const Line& line : lines)
        {
            // The first line replaces the default box with a tiny one at its own start, which the
            // ends of the lines then widen.
            bounds = bounds.IsEmpty() ? engine::Bounds{line.from, {0.01f, 0.01f, 0.01f}} : bounds;
            bounds.Encapsulate(line.from);
            bounds.Encapsulate(line.to);
        }
        return bounds;
    }
    bool IsInWorldSpace() const override { return true; }

    void Draw(DrawList& list) override
    {
        const engine::Transform& eye = list.Camera().Transform();
        std::vector<Vector3> vertices;
        std::vector<Colour> colours;
        std::vector<int> triangles;
        for (const Line& line : lines)
        {
            constexpr float width = 0.002f; ///< at a distance of 1 m
            // Half the strip's width grows with the distance of the line's start, so it looks
            // about equally thin from anywhere: at 5 m it is 0.01 m to each side. Crossing with
            // the direction to the eye turns the flat side to the camera.
            const Vector3 toEye = eye.Position() - line.from;
            const Vector3 side =
                Cross(line.to - line.from, toEye).Normalised() * (toEye.Length() * width);
            const int first = static_cast<int>(vertices.size());
            vertices.insert(vertices.end(),
                            {line.from - side, line.from + side, line.to + side, line.to - side});
            colours.insert(colours.end(), 4, line.colour);
            // Two triangles over the four corners just added, sharing the diagonal from the first
            // to the third.
            triangles.insert(triangles.end(),
                             {first, first + 1, first + 2, first, first + 2, first + 3});
        }
        mesh.SetVertices(std::move(vertices));
        mesh.SetColours(std::move(colours));
        mesh.SetTriangles(std::move(triangles));
        // The points are in world space already, hence the plain matrix. Items of a draw list
        // point to their mesh, so it is a member and not a local.
        list.Add(*this, mesh, Matrix());
    }

private:
    struct Line
    {
        Vector3 from;
        Vector3 to;
        Colour colour;
        std::int64_t frame; ///< in which it was added
        double end;         ///< s of game time
    };

    std::vector<Line> lines;
    Material material{"Hidden/Internal-Colored"};
    Mesh mesh;
};

} // namespace

void DebugLines::SetShown(bool shown)
{
    areShown = shown;
}

bool DebugLines::IsShown()
{
    return areShown;
}

void DebugLines::Add(const Vector3& from, const Vector3& to, const Colour& colour, double seconds)
{
    if (!areShown)
    {
        return;
    }
    // Searched for each time and not remembered, so no pointer to a destroyed drawer can be left
    // over.
    Ref<LineDrawer> drawer = Find<LineDrawer>();
    if (drawer == nullptr)
    {
        SceneObject& object = SceneObject::Create("Debug lines");
        // Lets lines with time left outlive a change of scene.
        object.KeepAcrossScenes();
        drawer = &object.AddComponent<LineDrawer>();
    }
    drawer->Add(from, to, colour, seconds);
}

} // namespace engine
