/*
 * Builds patches, rectangles of water and streams from their statements, and hands out the
 * finished surfaces as meshes. The builders add faces to surfaces they share and paint their part
 * of the flat map. Order matters: AddPatch asks the street network for heights, so that has to
 * exist, and AddStream digs its bed into the land, which changes the heights that later calls
 * read.
 */
#include "engine/files/Palette.h"
#include "tools/build_places/Place.h"

#include <algorithm>
#include <limits>

using namespace engine;

namespace
{

/// Cuts an outline's corners.
Outline Rounded(const Outline& outline, float radius)
{
    Outline rounded;
    const std::size_t count = outline.size();
    for (std::size_t index = 0; index < count && radius > 0.0f; ++index)
    {
        const Vector2& corner = outline[index];
        const Vector2 before = outline[(index + count - 1) % count] - corner;
        const Vector2 after = outline[(index + 1) % count] - corner;
        // Half of a side at most, so that the cuts at its two ends never overlap: with a radius of
        // 2 m, a side of 3 m gives up 1.5 m at each end.
        const float reach = std::min({radius, before.Length() * 0.5f, after.Length() * 0.5f});
        const Vector2 from = corner + before.Normalised() * reach;
        const Vector2 to = corner + after.Normalised() * reach;
        rounded.push_back(from);
        if (radius > 1.5f)
        {
            // The middle of a quadratic curve with the corner as its control point; a square gets
            // 12 points instead of 8.
            rounded.push_back(from * 0.25f + corner * 0.5f + to * 0.25f);
        }
        rounded.push_back(to);
    }
    return radius > 0.0f ? rounded : outline;
}

} // namespace

// Builds the patch flat at first: a skirt down its sides, a rim if there is one, and the middle.
// Only then is it laid on `level`, or on the land and streets below.
void Place::AddPatch(Patch& patch)
{
    Statement& statement = patch.statement;
    const Colour colour = statement.Colour("of", "grass");
    const Colour rimColour = statement.Colour("edge", "kerb");
    const float height =
        statement.Number("height", patch.isIsland ? kerbHeight : kerbHeight - 0.005f);
    const float rim = statement.Number("rim", patch.isIsland ? 0.5f : 0.0f);
    const float depth = statement.Number("deep", 0.6f);
    const float radius = statement.Number("round", patch.isIsland ? 0.8f : 0.0f);
    const std::optional<float> level = statement.Number("level"); // whatever the land does below
    const Outline outline = Rounded(OutlineOf(statement.Points(2)), radius);

    std::vector<Vector3> edge;
    for (const Vector2& corner : outline)
    {
        edge.push_back({corner.x, height, corner.y});
    }
    // Repeats the first corner, so that the loop over the sides gets the closing one too.
    edge.push_back(edge.front());
    Surface flat;
    Line inner(edge);
    if (rim > 0.0f)
    {
        // The outline closes: its last corner takes part in the bend at the first one.
        std::vector<Vector3> closed = {edge[edge.size() - 2]};
        closed.insert(closed.end(), edge.begin(), edge.end());
        closed.push_back(edge[1]);
        inner = Line(closed).Beside(rim);
        // Drops the two helpers again, because the rim pairs inner and edge by index: 4 corners
        // make an edge of 5 points, closed has 7, and inner is back at 5.
        inner.Points() = {inner.Points().begin() + 1, inner.Points().end() - 1};
    }
    for (std::size_t index = 1; index < edge.size(); ++index)
    {
        const Vector3& from = edge[index - 1];
        const Vector3& to = edge[index];
        const Vector3 down{0.0f, -depth, 0.0f};
        const Vector3 outward = Level(RightOf(OnMap(to - from))) * -1.0f;
        flat.Add({from, to, to + down, from + down}, outward, rimColour);
        if (rim > 0.0f)
        {
            flat.Add({from, to, inner.Points()[index], inner.Points()[index - 1]}, Vector3::Up(),
                     rimColour);
        }
    }
    std::vector<Vector3> middle = inner.Points();
    middle.pop_back();
    flat.AddOutline(middle, colour);
    Surface top;
    top.Lay(flat,
            [&](const Vector2& place) { return level ? *level : land.HeightAt(place, *network); });
    ground.Add(top);
    if (!level)
    {
        onLand.Add(top);
    }
    if (depth > 1.0f) // a quay, which may reach over the water
    {
        PaintOnMap(middle, Palette::Read(ParseJson("\"moss\""))); // the maps' background
    }
}

// Only the extent of the points counts. The rectangle goes to `waters` in any case, but becomes a
// pool to float on only with a depth above 0.
void Place::AddWater(Statement& statement)
{
    const Extent extent = ExtentOf(OutlineOf(statement.Points(2)));
    const float height = statement.Number("height", -1.5f);
    const float cells = std::max(statement.Number("cells", 10.0f), 1.0f);
    const Colour colour = statement.Colour("of", "water");
    const Vector2 from = extent.from;
    const Vector2 size = extent.to - from;
    waters.push_back({{from.x + size.x * 0.5f, height, from.y + size.y * 0.5f}, size});
    if (const float depth = statement.Number("deep", 0.0f); depth > 0.0f)
    {
        // The box hangs from the surface: height -1.5 and depth 10 put its middle at -6.5 and its
        // upper face at -1.5, which SeaLevelAt relies on.
        pools.push_back({{from.x + size.x * 0.5f, height - depth * 0.5f, from.y + size.y * 0.5f},
                         {size.x, depth, size.y}});
    }
    // Cells stretch to fill the rectangle: 94 m in cells of 10 m make 9 columns of about 10.4 m,
    // and a side under half a cell still gets one.
    const int columns = std::max(1, static_cast<int>(std::lround(size.x / cells)));
    const int rows = std::max(1, static_cast<int>(std::lround(size.y / cells)));
    const auto at = [&](int column, int row) {
        return Vector3{from.x + size.x * static_cast<float>(column) / static_cast<float>(columns),
                       height,
                       from.y + size.y * static_cast<float>(row) / static_cast<float>(rows)};
    };
    for (int row = 0; row < rows; ++row)
    {
        for (int column = 0; column < columns; ++column)
        {
            const std::vector<Vector3> cell{at(column, row), at(column, row + 1),
                                            at(column + 1, row + 1), at(column + 1, row)};
            water.Add(cell, Vector3::Up(), colour);
            PaintWaterOnMap(cell);
        }
    }
}

// The points have to run from the source to the mouth, since the water keeps its height or falls
// along them. A stream joins neither `waters` nor `pools`.
void Place::AddStream(Statement& statement)
{
    const float width = std::max(statement.Number("width", 6.0f), 1.0f);
    const float depth = statement.Number("deep", 1.5f);
    const Colour colour = statement.Colour("of", "water");
    std::vector<Vector3> points;
    for (const Point& point : statement.Points(2))
    {
        points.push_back(Level(point.place));
    }
    const Line middle = Line::Through(points);

    // It reaches under its banks, and never runs uphill.
    std::vector<Vector3> left;
    std::vector<Vector3> right;
    const std::vector<Vector3> sideways = middle.Sideways();
    float height = std::numeric_limits<float>::max();
    for (std::size_t index = 0; index < sideways.size(); ++index)
    {
        const Vector3& place = middle.Points()[index];
        left.push_back(place - sideways[index] * (width * 0.6f));
        right.push_back(place + sideways[index] * (width * 0.6f));
        for (const Vector3& point : {left.back(), place, right.back()})
        {
            // The lowest land met so far, less 35 % of the depth: with 1.5 m the surface lies
            // 0.525 m below it. Both edges are tested too, or on a slope one of them could hang in
            // the air.
            height = std::min(height, land.HeightAt(OnMap(point)) - depth * 0.35f);
        }
        left.back().y = right.back().y = height;
        if (index > 0)
        {
            const std::vector<Vector3> reach{left[index - 1], left[index], right[index],
                                             right[index - 1]};
            water.Add(reach, Vector3::Up(), colour);
            PaintOnMap(reach, Palette::Read(ParseJson("\"water\"")));
        }
    }
    // The negative height makes this a bed. It comes last, or the loop would measure land that is
    // already dug out.
    land.Add(Land::Hill{middle, width * 0.75f, -depth, 0.3f, 0.0f});
}

// The names have to match the mesh paths in Template, so a change here needs the same one there.
std::vector<Place::Part> Place::Parts() const
{
    std::vector<Part> parts;
    const auto add = [&parts](const std::string& name, const Surface& surface) {
        if (!surface.IsEmpty())
        {
            parts.push_back({name, surface.Build()});
        }
    };
    const auto addGround = [&](const std::string& name, const Surface& surface) {
        for (std::size_t kind = 0; kind < GroundKinds().size(); ++kind)
        {
            add(name + GroundKinds()[kind].name, surface.Only(kind));
        }
    };
    addGround("Ground", ground);
    add("Markings", markings);
    add("DoubleLines", doubleLines);
    isLandSolid ? addGround("Land", country) : add("Land", country);
    add("Water", water);
    add("Map", map);
    return parts;
}
