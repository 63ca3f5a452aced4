/*
 * Collects solids as faces that each have corners of their own, and turns them into one mesh at
 * the end. Each shape lays its faces around the origin, then EndSolid tapers, roughens, poses and
 * shades everything from the index that BeginSolid gave to the end of the list, so solids are
 * added one after another and never nested. Copied meshes skip that step, since they bring their
 * own normals. Pose, colour and part are read while a solid is added and must be set before. Build
 * merges equal corners into shared vertices and leaves the collected faces as they are.
 */
#include "engine/render/MeshBuilder.h"

#include "engine/render/Triangulation.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cmath>
#include <cstdint>
#include <map>
#include <tuple>

namespace engine
{

namespace
{

/// Corners of a smooth solid within this distance are one, m.
constexpr float sameCorner = 1e-4f;

/// Edges sharper than this stay edges on smooth solids; the cosine of the angle between the faces.
constexpr float sharpEdge = 0.55f;

/// A number from -1 to 1 that is always the same for the same place.
float Noise(const Vector3& place, std::uint32_t seed)
{
    // Rounding to thousandths first lets tiny differences vanish: 0.4999 and 0.5001 both become
    // 500, so corners that meet get the same noise.
    const auto whole = [](float value) {
        return static_cast<std::uint32_t>(static_cast<std::int32_t>(std::lround(value * 1000.0f)));
    };
    std::uint32_t hash = seed * 0x9E3779B9u;
    for (const std::uint32_t part : {whole(place.x), whole(place.y), whole(place.z)})
    {
        hash = (hash ^ part) * 0x85EBCA6Bu;
        hash ^= hash >> 15;
    }
    // The low 16 bits run from 0 to 65535: 0 gives -1, and 65535 gives 65535 / 32767.5 - 1 = 1.
    return static_cast<float>(hash & 0xFFFFu) / 32767.5f - 1.0f;
}

// Colours and weights are left out, so corners that differ only there start at the same slot and
// Build's comparison tells them apart. Corners that are equal must get equal hashes, or they would
// no longer share a vertex.
std::size_t HashOf(const Vector3& position, const Vector3& normal)
{
    std::size_t hash = 0;
    for (const float value : {position.x, position.y, position.z, normal.x, normal.y, normal.z})
    {
        // Adding 0 makes one of the two zeros, which are equal.
        hash = (hash ^ std::bit_cast<std::uint32_t>(value + 0.0f)) * 0x9E3779B97F4A7C15u;
        // Build keeps only the low bits, so the high ones are mixed into them.
        hash ^= hash >> 32;
    }
    return hash;
}

/// Smooth hills: noise at the corners of a wide grid, blended between them.
float Hills(float x, float z)
{
    const float column = std::floor(x);
    const float row = std::floor(z);
    // The slope is 0 at both ends, so the hills run on from cell to cell without a crease. At x =
    // 2.25 the way is 0.25 and eases to 0.0625 * 2.5 = 0.156.
    const auto ease = [](float way) { return way * way * (3.0f - 2.0f * way); };
    const float across = ease(x - column);
    const float along = ease(z - row);
    const auto at = [](float gridX, float gridZ) { return Noise({gridX, 0.0f, gridZ}, 7); };
    return LerpUnclamped(
        LerpUnclamped(at(column, row), at(column + 1.0f, row), across),
        LerpUnclamped(at(column, row + 1.0f), at(column + 1.0f, row + 1.0f), across), along);
}

/// Where a texture's picture, a metre wide, lies on a face that looks in a direction.
Vector2 InTexture(const Vector3& place, const Vector3& normal)
{
    const float x = std::abs(normal.x);
    const float y = std::abs(normal.y);
    const float z = std::abs(normal.z);
    // The picture is laid on along the axis that the normal follows most; a tie goes to y, then to
    // x. The signs below keep it from appearing mirrored when seen from outside.
    if (y >= x && y >= z)
    {
        return {normal.y > 0.0f ? place.x : -place.x, place.z};
    }
    if (x >= z)
    {
        return {normal.x > 0.0f ? place.z : -place.z, place.y};
    }
    return {normal.z > 0.0f ? -place.x : place.x, place.y};
}

} // namespace

// Needs at least three places, since EndSolid takes the plane of the face from the first three.
// Normals and weights stay at their defaults until then.
void MeshBuilder::AddFace(std::span<const Vector3> places)
{
    faces.push_back({corners.size(), places.size(), part});
    for (const Vector3& place : places)
    {
        corners.push_back({place, {}, colour, {}});
    }
}

void MeshBuilder::AddBox(const Vector3& size, float bevel)
{
    const std::size_t solid = BeginSolid();
    const Vector3 half = size * 0.5f;
    // The cut stays just below half the shortest side, so that the six main faces keep some area.
    // Simpler versions get no bevel at all.
    const float cut =
        std::clamp(simplicity > 0 ? 0.0f : bevel, 0.0f, std::min({half.x, half.y, half.z}) * 0.99f);
    const float outer[3] = {half.x, half.y, half.z};

    // A corner lies on one of three faces: it has its full distance on that axis only.
    const auto corner = [&](int face, const std::array<float, 3>& signs) {
        float place[3];
        for (int axis = 0; axis < 3; ++axis)
        {
            // With a half size of 0.5 and a cut of 0.1, the corner on the x face lies at (0.5,
            // 0.4, 0.4), signs aside.
            place[axis] = signs[static_cast<std::size_t>(axis)] *
                          (axis == face ? outer[axis] : outer[axis] - cut);
        }
        return Vector3{place[0], place[1], place[2]};
    };
    const auto add = [&](std::initializer_list<Vector3> places) {
        AddFace(places);
        // The origin is inside: turn the face so that it looks away from it.
        const std::span<Corner> face = CornersOf(faces.back());
        const Vector3& a = face[0].position;
        const Vector3& b = face[1].position;
        const Vector3& c = face[2].position;
        // The sum of three corners points outwards from the origin. If the face's direction goes
        // against it, the corners run the wrong way round; EndSolid later computes the normal from
        // the same order.
        if (Dot(Cross(b - a, c - a), a + b + c) < 0.0f)
        {
            std::reverse(face.begin(), face.end());
        }
    };

    for (int axis = 0; axis < 3; ++axis)
    {
        const auto u = static_cast<std::size_t>((axis + 1) % 3);
        const auto v = static_cast<std::size_t>((axis + 2) % 3);
        for (const float side : {-1.0f, 1.0f})
        {
            const auto at = [&](float signU, float signV) {
                std::array<float, 3> signs;
                signs[static_cast<std::size_t>(axis)] = side;
                signs[u] = signU;
                signs[v] = signV;
                return corner(axis, signs);
            };
            add({at(-1.0f, -1.0f), at(1.0f, -1.0f), at(1.0f, 1.0f), at(-1.0f, 1.0f)});
        }
        if (cut <= 0.0f)
        {
            continue;
        }
        // The edges that run along this axis, between the faces of the other two.
        for (const float signU : {-1.0f, 1.0f})
        {
            for (const float signV : {-1.0f, 1.0f})
            {
                // Low and high are the two ends of the edge. Neither face lies on this axis, so
                // the strip ends short of the box's full length by the cut and leaves room for the
                // corner triangles.
                std::array<float, 3> low;
                low[static_cast<std::size_t>(axis)] = -1.0f;
                low[u] = signU;
                low[v] = signV;
                std::array<float, 3> high = low;
                high[static_cast<std::size_t>(axis)] = 1.0f;
                const int faceU = static_cast<int>(u);
                const int faceV = static_cast<int>(v);
                add({corner(faceU, low), corner(faceU, high), corner(faceV, high),
                     corner(faceV, low)});
            }
        }
    }
    if (cut > 0.0f)
    {
        // The three bits of the index choose the signs of x, y and z: 5 gives +, -, +.
        for (int index = 0; index < 8; ++index)
        {
            const std::array<float, 3> signs = {(index & 1) != 0 ? 1.0f : -1.0f,
                                                (index & 2) != 0 ? 1.0f : -1.0f,
                                                (index & 4) != 0 ? 1.0f : -1.0f};
            add({corner(0, signs), corner(1, signs), corner(2, signs)});
        }
    }
    EndSolid(solid);
}

void MeshBuilder::AddBall(const Vector3& size, int detail)
{
    const std::size_t solid = BeginSolid();

    // Twenty triangles, each cut in four as often as asked, and blown up to a ball.
    const float golden = (1.0f + std::sqrt(5.0f)) * 0.5f;
    // This list hides the member of the same name; AddFace still adds to the member.
    const Vector3 corners[] = {{-1, golden, 0}, {1, golden, 0}, {-1, -golden, 0}, {1, -golden, 0},
                               {0, -1, golden}, {0, 1, golden}, {0, -1, -golden}, {0, 1, -golden},
                               {golden, 0, -1}, {golden, 0, 1}, {-golden, 0, -1}, {-golden, 0, 1}};
    const int triangles[][3] = {{0, 11, 5}, {0, 5, 1},  {0, 1, 7},   {0, 7, 10}, {0, 10, 11},
                                {1, 5, 9},  {5, 11, 4}, {11, 10, 2}, {10, 7, 6}, {7, 1, 8},
                                {3, 9, 4},  {3, 4, 2},  {3, 2, 6},   {3, 6, 8},  {3, 8, 9},
                                {4, 9, 5},  {2, 4, 11}, {6, 2, 10},  {8, 6, 7},  {9, 8, 1}};
    std::vector<std::array<Vector3, 3>> pieces;
    for (const auto& triangle : triangles)
    {
        pieces.push_back({corners[triangle[0]].Normalised(), corners[triangle[1]].Normalised(),
                          corners[triangle[2]].Normalised()});
    }
    // Each level of simplicity takes one step away: detail 2 gives 320 triangles, or 80 at
    // simplicity 1. If simplicity reaches the detail, the first twenty remain.
    for (int step = simplicity; step < detail; ++step)
    {
        std::vector<std::array<Vector3, 3>> smaller;
        for (const auto& [a, b, c] : pieces)
        {
            // Normalising pushes the midpoints out to the ball. Both triangles at an edge get the
            // same midpoint, so no gaps open.
            const Vector3 ab = (a + b).Normalised();
            const Vector3 bc = (b + c).Normalised();
            const Vector3 ca = (c + a).Normalised();
            smaller.insert(smaller.end(), {{a, ab, ca}, {ab, b, bc}, {ca, bc, c}, {ab, bc, ca}});
        }
        pieces = std::move(smaller);
    }
    for (const auto& [a, b, c] : pieces)
    {
        const Vector3 half = size * 0.5f;
        AddFace({a.Scaled(half), b.Scaled(half), c.Scaled(half)});
    }
    EndSolid(solid);
}

void MeshBuilder::AddLathe(const std::vector<Vector2>& line, int wantedSides)
{
    constexpr int fewestSides = 5;
    // Loses a third of the sides with each of the first two steps, but never falls below five
    // unless fewer were wanted: 12 become 8, then 4, which is raised to 5. A wish for 4 stays 4.
    const int fewer = wantedSides * (3 - std::min(simplicity, 2)) / 3;
    const int sides = std::min(wantedSides, std::max(fewer, fewestSides));
    const std::size_t solid = BeginSolid();
    // The remainder sends the point after the last one back to the first, so the seam closes
    // exactly.
    const auto point = [&](const Vector2& place, int side) {
        // Half a side of turn lets flat sides, not edges, look along the axes.
        const float angle =
            2.0f * pi * (static_cast<float>(side % sides) + 0.5f) / static_cast<float>(sides);
        return Vector3{std::sin(angle) * place.x, place.y, std::cos(angle) * place.x};
    };
    for (std::size_t index = 0; index + 1 < line.size(); ++index)
    {
        const Vector2& low = line[index];
        const Vector2& high = line[index + 1];
        if (low == high)
        {
            continue;
        }
        // Discs at the foot and the top are one face each.
        if (low.y == high.y && (low.x == 0.0f || high.x == 0.0f))
        {
            std::vector<Vector3> disc;
            for (int side = 0; side < sides; ++side)
            {
                disc.push_back(point({std::max(low.x, high.x), low.y}, side));
            }
            // The points run clockwise seen from above, which suits a top. A line that starts on
            // the axis makes a foot, which has to look down. This relies on the line running from
            // foot to top.
            if (low.x == 0.0f)
            {
                std::reverse(disc.begin(), disc.end());
            }
            AddFace(disc);
            continue;
        }
        for (int side = 0; side < sides; ++side)
        {
            // Where the line meets the axis, two corners are one.
            std::array<Vector3, 4> face = {point(low, side)};
            std::size_t count = 1;
            if (low.x != 0.0f)
            {
                face[count++] = point(low, side + 1);
            }
            if (high.x != 0.0f)
            {
                face[count++] = point(high, side + 1);
            }
            face[count++] = point(high, side);
            AddFace(std::span(face).first(count));
        }
    }
    EndSolid(solid);
}

void MeshBuilder::AddExtrusion(const std::vector<Vector2>& outline, float length)
{
    const std::size_t solid = BeginSolid();
    std::vector<Vector2> points = outline;
    // The outline may be given in either direction; the order of corners in the sides and ends
    // below fits only one of them.
    if (SignedArea(points) < 0.0f)
    {
        std::reverse(points.begin(), points.end());
    }
    const float half = length * 0.5f;
    const auto at = [&points](std::size_t index, float z) {
        return Vector3{points[index].x, points[index].y, z};
    };
    for (std::size_t index = 0; index < points.size(); ++index)
    {
        const std::size_t next = (index + 1) % points.size();
        AddFace({at(index, -half), at(next, -half), at(next, half), at(index, half)});
    }
    // The ends are cut up first because Build fans a face out from its first corner, which does
    // not suit every hollow outline. The end at -z swaps two corners to look the other way.
    for (const auto& [a, b, c] : CutIntoTriangles(points))
    {
        AddFace({at(a, -half), at(c, -half), at(b, -half)});
        AddFace({at(a, half), at(b, half), at(c, half)});
    }
    EndSolid(solid);
}

void MeshBuilder::AddGround(const Ground& ground)
{
    const std::size_t solid = BeginSolid();
    const auto at = [&ground](int column, int row) {
        constexpr float hillLength = 9.0f; ///< m
        const float u = static_cast<float>(column) / static_cast<float>(ground.cellsAlongX);
        const float v = static_cast<float>(row) / static_cast<float>(ground.cellsAlongZ);
        Vector3 place{(u - 0.5f) * ground.size.x, 0.0f, (v - 0.5f) * ground.size.y};
        // Fades the hills out over the outer sixth of the patch: at u = 0.05 they have 0.3 of
        // their height, at the edge none. Bumps are not faded.
        const float inside = std::min(1.0f, 6.0f * std::min({u, 1.0f - u, v, 1.0f - v}));
        place.y = ground.hills * inside * Hills(place.x / hillLength, place.z / hillLength);
        for (const Ground::Bump& bump : ground.bumps)
        {
            const float way = Distance({place.x, place.z}, bump.centre) / bump.radius;
            // Half way to the rim 0.75 * 0.75 = 0.56 of the bump's height is left; at the rim both
            // height and slope reach 0, so it blends in.
            const float left = way < 1.0f ? 1.0f - way * way : 0.0f;
            place.y += bump.height * left * left;
        }
        return place;
    };
    const engine::Colour ownColour = colour;
    const auto add = [&](std::initializer_list<Vector3> places) {
        const Vector3* const place = places.begin();
        const float height = (place[0].y + place[1].y + place[2].y) / 3.0f;
        // The first band that reaches the mean height wins, so the bands must be sorted from the
        // lowest up. AddFace takes its colour from the member, which is why that is changed here
        // and put back after the loop.
        const auto band = std::find_if(
            ground.bands.begin(), ground.bands.end(),
            [height](const Ground::Band& candidate) { return height <= candidate.top; });
        colour = band != ground.bands.end() ? band->colour : ownColour;
        AddFace(places);
    };

    // Roughness counts too: it moves corners later, in EndSolid, and four moved corners need not
    // lie in one plane.
    const bool isFlat = ground.hills == 0.0f && ground.bumps.empty() && rough == 0.0f;
    for (int row = 0; row < ground.cellsAlongZ; ++row)
    {
        for (int column = 0; column < ground.cellsAlongX; ++column)
        {
            const Vector3 a = at(column, row);
            const Vector3 b = at(column, row + 1);
            const Vector3 c = at(column + 1, row + 1);
            const Vector3 d = at(column + 1, row);
            if (isFlat)
            {
                add({a, b, c, d});
            }
            else if ((row + column) % 2 == 0) // diagonals to and fro look less like a grid
            {
                add({a, b, c});
                add({a, c, d});
            }
            else
            {
                add({a, b, d});
                add({b, c, d});
            }
        }
    }
    colour = ownColour;
    EndSolid(solid);
}

// Applies the pose, colour and foot bone here instead of in EndSolid, so taper, shade, roughness,
// mottling and smoothing have no effect on copies. The mesh's parts are numbered on from the
// present part. Without colours it counts as white, without normals as looking up.
void MeshBuilder::AddMesh(const Mesh& mesh)
{
    const std::size_t solid = BeginSolid();
    const bool isMirrored = IsMirrored(pose);
    for (int meshPart = 0; meshPart < mesh.PartCount(); ++meshPart)
    {
        const std::vector<int>& triangles = mesh.Triangles(meshPart);
        for (std::size_t first = 0; first + 2 < triangles.size(); first += 3)
        {
            faces.push_back({corners.size(), 3, part + meshPart});
            for (std::size_t corner = first; corner < first + 3; ++corner)
            {
                const auto vertex = static_cast<std::size_t>(triangles[corner]);
                const Colour own =
                    vertex < mesh.Colours().size() ? mesh.Colours()[vertex] : Colour::White();
                const Vector3 normal =
                    vertex < mesh.Normals().size() ? mesh.Normals()[vertex] : Vector3::Up();
                corners.push_back({pose.Point(mesh.Vertices()[vertex]),
                                   pose.Direction(normal).Normalised(),
                                   own * colour,
                                   {{footBone}}});
            }
            // A mirroring pose turns the triangle inside out; swapping two corners turns it back.
            if (isMirrored)
            {
                std::swap(corners.end()[-1], corners.end()[-2]);
            }
        }
    }
    DropIfTooSmall(solid);
}

// Works on the solid's own coordinates until the pose is applied. Foot and top are therefore
// measured before any corner moves, and noise is taken from the old places, so equal solids look
// alike wherever they stand.
void MeshBuilder::EndSolid(std::size_t firstFace)
{
    float foot = std::numeric_limits<float>::max();
    float top = std::numeric_limits<float>::lowest();
    for (const Corner& corner : CornersSince(firstFace))
    {
        foot = std::min(foot, corner.position.y);
        top = std::max(top, corner.position.y);
    }

    const bool isMirrored = IsMirrored(pose);
    for (std::size_t index = firstFace; index < faces.size(); ++index)
    {
        const std::span<Corner> face = CornersOf(faces[index]);
        // Taken once for the face, before its first corner moves. A mottle of 0.2 gives a
        // brightness from 0.8 to 1.2.
        const float ownLight =
            mottle != 0.0f ? 1.0f + mottle * Noise(face.front().position, 5) : 1.0f;
        for (Corner& corner : face)
        {
            const Vector3 before = corner.position;
            // The height runs from 0 at the foot to 1 at the top and drives taper, bones and
            // shade. At 0.25 a taper of 0.5 narrows to 0.875, the bones weigh 0.75 and 0.25, and a
            // shade of 0.4 leaves 1 - 0.4 * 0.75 = 0.7 of the light.
            const float height = InverseLerp(foot, top, before.y);
            corner.position.x *= Lerp(1.0f, taper.x, height);
            corner.position.z *= Lerp(1.0f, taper.y, height);
            // Each axis has a seed of its own. Corners at the same place move alike, which keeps
            // neighbouring faces joined.
            if (rough != 0.0f)
            {
                corner.position +=
                    Vector3{Noise(before, 1), Noise(before, 2), Noise(before, 3)} * rough;
            }
            corner.position = pose.Point(corner.position);
            corner.weights = {{footBone, topBone}, {1.0f - height, height}};
            const float light = (1.0f - shade * (1.0f - height)) * ownLight;
            corner.colour = {corner.colour.r * light, corner.colour.g * light,
                             corner.colour.b * light, corner.colour.a};
        }
        // Has to come before the normal, which follows from the order of the corners.
        if (isMirrored)
        {
            std::reverse(face.begin(), face.end());
        }
        const Vector3& a = face[0].position;
        const Vector3 across = Cross(face[1].position - a, face[2].position - a);
        // A face without area gets a normal of zero here instead of a division by zero.
        const Vector3 normal =
            across / std::max(across.Length(), std::numeric_limits<float>::min());
        for (Corner& corner : face)
        {
            corner.normal = normal;
        }
    }
    // If the solid is dropped, no corners are left since its first face, and the smoothing below
    // finds nothing to do.
    DropIfTooSmall(firstFace);
    if (!isSmooth)
    {
        return;
    }

    // Corners that meet share the mean of their faces' directions, but for sharp edges.
    using Place = std::tuple<long, long, long>;
    const auto placeOf = [](const Vector3& position) {
        return Place{std::lround(position.x / sameCorner), std::lround(position.y / sameCorner),
                     std::lround(position.z / sameCorner)};
    };
    // The flat normals are copied here first, because the next loop overwrites those of the
    // corners. Only this solid's corners take part, so solids that touch are not smoothed into
    // each other.
    std::map<Place, std::vector<Vector3>> directions;
    for (const Corner& corner : CornersSince(firstFace))
    {
        directions[placeOf(corner.position)].push_back(corner.normal);
    }
    for (Corner& corner : CornersSince(firstFace))
    {
        Vector3 sum;
        for (const Vector3& direction : directions[placeOf(corner.position)])
        {
            // Faces up to about 56 degrees apart blend, each with the same weight whatever its
            // size. The upright walls of a lathe with 7 sides, 51 degrees apart, look round; with
            // 6 sides, 60 degrees apart, they keep their edges.
            sum += Dot(direction, corner.normal) > sharpEdge ? direction : Vector3();
        }
        corner.normal = sum.Normalised();
    }
}

// Cuts the ends off both lists, so it may be called only for the solid added last. The size is
// measured after the pose; a solid exactly as long as the limit stays, and a limit of 0 keeps
// everything.
void MeshBuilder::DropIfTooSmall(std::size_t firstFace)
{
    const std::span<const Corner> solid = CornersSince(firstFace);
    if (smallest <= 0.0f || solid.empty())
    {
        return;
    }
    Bounds bounds{solid.front().position, {}};
    for (const Corner& corner : solid)
    {
        bounds.Encapsulate(corner.position);
    }
    if (std::max({bounds.size.x, bounds.size.y, bounds.size.z}) < smallest)
    {
        corners.resize(corners.size() - solid.size());
        faces.resize(firstFace);
    }
}

std::unique_ptr<Mesh> MeshBuilder::Build() const
{
    std::vector<Vector3> vertices;
    std::vector<Vector3> normals;
    std::vector<Colour> colours;
    std::vector<BoneWeights> weights;
    std::vector<std::vector<int>> triangles(1);

    // Corners that are the same in every way share a vertex. Each slot of this table, which is
    // never more than half full, holds the number of a vertex; a corner looks from its own slot
    // onwards.
    constexpr int none = -1;
    // A power of two lets a mask replace the remainder: 24 corners give 49, rounded up to 64
    // slots. There is always an empty slot, so the search ends.
    std::vector<int> known(std::bit_ceil(corners.size() * 2 + 1), none);
    const auto add = [&](const Corner& corner) {
        // Weights are stored only if there are bones; without them that list is empty and must not
        // be read.
        const auto isSame = [&](std::size_t vertex) {
            return corner.position == vertices[vertex] && corner.normal == normals[vertex] &&
                   corner.colour == colours[vertex] &&
                   (bones.empty() || corner.weights == weights[vertex]);
        };
        std::size_t slot = HashOf(corner.position, corner.normal) & (known.size() - 1);
        while (known[slot] != none && !isSame(static_cast<std::size_t>(known[slot])))
        {
            slot = (slot + 1) & (known.size() - 1);
        }
        if (known[slot] == none)
        {
            known[slot] = static_cast<int>(vertices.size());
            vertices.push_back(corner.position);
            normals.push_back(corner.normal);
            colours.push_back(corner.colour);
            if (!bones.empty())
            {
                weights.push_back(corner.weights);
            }
        }
        return known[slot];
    };
    for (const Face& face : faces)
    {
        const std::size_t facePart = static_cast<std::size_t>(face.part);
        // Part numbers may have gaps; a part without faces gets an empty list.
        triangles.resize(std::max(triangles.size(), facePart + 1));
        const std::span<const Corner> own = CornersOf(face);
        // Fans the face out from its first corner: corners 0 to 4 become 0 1 2, 0 2 3 and 0 3 4,
        // in the same direction as the face.
        const int first = add(own[0]);
        int last = add(own[1]);
        for (const Corner& corner : own.subspan(2))
        {
            const int next = add(corner);
            triangles[facePart].insert(triangles[facePart].end(), {first, last, next});
            last = next;
        }
    }
    auto mesh = std::make_unique<Mesh>();
    // The vertices go in first, since the box below is measured from them. The local list has been
    // moved away by then, so the loop reads them from the mesh.
    mesh->SetVertices(std::move(vertices));
    std::vector<Vector2> inTexture;
    std::vector<Vector2> inLightmap;
    const Bounds& box = mesh->Bounds();
    for (std::size_t vertex = 0; vertex < normals.size(); ++vertex)
    {
        const Vector3& place = mesh->Vertices()[vertex];
        inTexture.push_back(InTexture(place, normals[vertex]));
        // The light map lies over the mesh as seen from above: in a box from -2 to 2, x = 1 gives
        // 0.75.
        inLightmap.push_back({InverseLerp(box.Min().x, box.Max().x, place.x),
                              InverseLerp(box.Min().z, box.Max().z, place.z)});
    }
    mesh->SetTextureCoordinates(std::move(inTexture));
    mesh->SetSecondTextureCoordinates(std::move(inLightmap));
    mesh->SetNormals(std::move(normals));
    mesh->SetColours(std::move(colours));
    mesh->SetWeights(std::move(weights));
    std::vector<Matrix> restPoses;
    for (const Vector3& bone : bones)
    {
        // The inverse of an upright bone at rest is just the way back to the origin. With a bone
        // at height 1, a vertex at height 1.5 lies 0.5 above it.
        restPoses.push_back(Matrix::Pose(-bone, Quaternion(), Vector3::One()));
    }
    mesh->SetRestPoses(std::move(restPoses));
    // A new mesh has one part, so the others must exist before their triangles are set.
    mesh->SetPartCount(static_cast<int>(triangles.size()));
    for (std::size_t index = 0; index < triangles.size(); ++index)
    {
        mesh->SetTriangles(std::move(triangles[index]), static_cast<int>(index));
    }
    return mesh;
}

} // namespace engine
