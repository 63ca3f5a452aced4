/*
 * Halves the longest side of a triangle again and again until no side exceeds the limit.
 * RefineMesh copies the vertex data into one Vertices, works through each part with a stack of
 * open triangles, and hands everything back at the end. Between remembers the middle of each side
 * that was halved, so triangles with a common side get the same new vertex, across parts too. New
 * vertices are appended, which keeps the old indices valid.
 */
#include "engine/render/RefineMesh.h"

#include "engine/render/Mesh.h"

#include <algorithm>
#include <array>
#include <vector>

namespace engine
{

namespace
{

/// What a mesh's vertices carry, while more are being added.
class Vertices
{
public:
    // The length of firstMiddle comes from positions, so positions has to be declared before it.
    explicit Vertices(const Mesh& mesh)
        : positions(mesh.Vertices()),
          normals(mesh.Normals()),
          coordinates(mesh.TextureCoordinates()),
          secondCoordinates(mesh.SecondTextureCoordinates()),
          colours(mesh.Colours()),
          firstMiddle(positions.size(), none)
    {
    }

    float SquaredLength(int a, int b) const
    {
        return (positions[At(a)] - positions[At(b)]).SquaredLength();
    }

    /// The vertex half-way between two; the same for every triangle that shares both.
    int Between(int a, int b)
    {
        // Sorting the ends makes both directions of a side meet: Between(7, 3) and Between(3, 7)
        // both search the list of vertex 3 for the other end 7.
        const auto [low, high] = std::minmax(a, b);
        for (int known = firstMiddle[At(low)]; known != none; known = middles[At(known)].next)
        {
            if (middles[At(known)].otherEnd == high)
            {
                return middles[At(known)].vertex;
            }
        }
        const int vertex = static_cast<int>(positions.size());
        // The new entry becomes the head of the list and points to the former head.
        middles.push_back({high, vertex, firstMiddle[At(low)]});
        firstMiddle[At(low)] = static_cast<int>(middles.size()) - 1;
        // The new vertex can be the lower end of a later side, so it needs a list of its own,
        // empty at first.
        firstMiddle.push_back(none);
        AddMiddle(positions, a, b);
        AddMiddle(normals, a, b);
        AddMiddle(coordinates, a, b);
        AddMiddle(secondCoordinates, a, b);
        AddMiddle(colours, a, b);
        return vertex;
    }

    void GiveTo(Mesh& mesh)
    {
        mesh.SetVertices(std::move(positions));
        mesh.SetNormals(std::move(normals));
        mesh.SetTextureCoordinates(std::move(coordinates));
        mesh.SetSecondTextureCoordinates(std::move(secondCoordinates));
        mesh.SetColours(std::move(colours));
    }

private:
    static std::size_t At(int index) { return static_cast<std::size_t>(index); }

    template <class T>
    static void AddMiddle(std::vector<T>& values, int a, int b)
    {
        // Data that the mesh does not have stays empty instead of growing to a wrong length.
        if (!values.empty())
        {
            values.push_back((values[At(a)] + values[At(b)]) * 0.5f);
        }
    }

    std::vector<Vector3> positions;
    std::vector<Vector3> normals;
    std::vector<Vector2> coordinates;
    std::vector<Vector2> secondCoordinates;
    std::vector<Colour> colours;

    /// The middle of a side, listed at the side's lower vertex.
    struct Middle
    {
        int otherEnd;
        int vertex;
        int next;
    };
    static constexpr int none = -1;
    std::vector<int> firstMiddle; ///< of each vertex
    std::vector<Middle> middles;
};

} // namespace

void RefineMesh(Mesh& mesh, float longestSide)
{
    Vertices vertices(mesh);
    std::vector<std::vector<int>> parts;
    for (int part = 0; part < mesh.PartCount(); ++part)
    {
        std::vector<int> open = mesh.Triangles(part);
        std::vector<int>& done = parts.emplace_back();
        while (!open.empty())
        {
            std::array<int, 3> corners{};
            std::copy(open.end() - 3, open.end(), corners.begin());
            open.resize(open.size() - 3);

            // The longest side comes first, and is halved if it is too long.
            const std::array<float, 3> sides = {vertices.SquaredLength(corners[0], corners[1]),
                                                vertices.SquaredLength(corners[1], corners[2]),
                                                vertices.SquaredLength(corners[2], corners[0])};
            const auto longest = std::max_element(sides.begin(), sides.end());
            // A side is halved exactly when it is too long, which both of its triangles judge
            // alike, whichever of them comes first.
            if (*longest <= longestSide * longestSide)
            {
                done.insert(done.end(), corners.begin(), corners.end());
                continue;
            }
            // Side i starts at corner i, so turning by i puts the longest side between the first
            // two corners and keeps the winding. If side 2 is the longest, corners 0, 1, 2 become
            // 2, 0, 1.
            std::rotate(corners.begin(), corners.begin() + (longest - sides.begin()),
                        corners.end());
            const auto [a, b, c] = corners;
            const int middle = vertices.Between(a, b);
            // Both halves keep the winding, and are measured again because their other sides may
            // still be too long.
            open.insert(open.end(), {a, middle, c, middle, b, c});
        }
    }
    // The vertices go first, since the new triangles refer to indices that the mesh does not have
    // before. This empties the Vertices, so nothing may call Between afterwards.
    vertices.GiveTo(mesh);
    for (int part = 0; part < mesh.PartCount(); ++part)
    {
        mesh.SetTriangles(std::move(parts[static_cast<std::size_t>(part)]), part);
    }
}

} // namespace engine
