#include "engine/render/RefineMesh.h"

#include "engine/render/Mesh.h"

#include <array>
#include <map>

namespace engine
{

namespace
{

/// What a mesh's vertices carry, while more are being added.
class Vertices
{
public:
    explicit Vertices(const Mesh& mesh)
        : positions(mesh.Vertices()),
          normals(mesh.Normals()),
          coordinates(mesh.TextureCoordinates()),
          secondCoordinates(mesh.SecondTextureCoordinates()),
          colours(mesh.Colours())
    {
    }

    float Length(int a, int b) const { return Distance(positions[At(a)], positions[At(b)]); }

    /// The vertex half-way between two; the same for every triangle that shares both.
    int Between(int a, int b)
    {
        const auto [middle, isNew] =
            middles.try_emplace(std::minmax({a, b}), static_cast<int>(positions.size()));
        if (isNew)
        {
            AddMiddle(positions, a, b);
            AddMiddle(normals, a, b);
            AddMiddle(coordinates, a, b);
            AddMiddle(secondCoordinates, a, b);
            AddMiddle(colours, a, b);
        }
        return middle->second;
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
    std::map<std::pair<int, int>, int> middles;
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
            const auto sideAfter = [&](std::size_t corner) {
                return vertices.Length(corners[corner], corners[(corner + 1) % 3]);
            };
            const std::size_t longest = sideAfter(0) >= sideAfter(1) && sideAfter(0) >= sideAfter(2)
                                            ? 0
                                        : sideAfter(1) >= sideAfter(2) ? 1
                                                                       : 2;
            const bool isSmall = sideAfter(longest) <= longestSide;
            std::rotate(corners.begin(), corners.begin() + static_cast<std::ptrdiff_t>(longest),
                        corners.end());
            const auto [a, b, c] = corners;
            if (isSmall)
            {
                done.insert(done.end(), {a, b, c});
                continue;
            }
            const int middle = vertices.Between(a, b);
            open.insert(open.end(), {a, middle, c, middle, b, c});
        }
    }
    vertices.GiveTo(mesh);
    for (int part = 0; part < mesh.PartCount(); ++part)
    {
        mesh.SetTriangles(std::move(parts[static_cast<std::size_t>(part)]), part);
    }
}

} // namespace engine
