/*
 * Keeps the geometry of a mesh as lists side by side, with one list of triangles for each part.
 * The setters take over whole lists without comparing their lengths, so callers must keep those in
 * step. Changes to what is drawn call Touch. The bounds are worked out only when asked for and
 * kept until SetVertices or Clear drops them.
 */
#include "engine/render/Mesh.h"

namespace engine
{

bool IsMirrored(const Matrix& pose)
{
    const auto column = [&pose](int index) {
        return Vector3{pose.At(0, index), pose.At(1, index), pose.At(2, index)};
    };
    // The sign of the determinant: a scale of -1, 1, 1 gives -1, so the pose is mirrored and turns
    // the winding of triangles round. Mirroring along two axes gives 1 and does not count.
    return Dot(Cross(column(0), column(1)), column(2)) < 0.0f;
}

Mesh::~Mesh() = default;

std::unique_ptr<Mesh> Mesh::Quad(float width, float height)
{
    auto quad = std::make_unique<Mesh>();
    const float x = width * 0.5f;
    const float y = height * 0.5f;
    quad->SetVertices({{-x, -y, 0.0f}, {-x, y, 0.0f}, {x, y, 0.0f}, {x, -y, 0.0f}});
    quad->SetNormals(std::vector<Vector3>(4, -Vector3::Forward()));
    quad->SetTextureCoordinates({{0.0f, 0.0f}, {0.0f, 1.0f}, {1.0f, 1.0f}, {1.0f, 0.0f}});
    // Both triangles wind so that their cross product points along negative z, the side
    // RecalculateNormals would choose too. LensFlare relies on this order of corners.
    quad->SetTriangles({0, 1, 2, 0, 2, 3});
    return quad;
}

void Mesh::SetVertices(std::vector<Vector3> newVertices)
{
    vertices = std::move(newVertices);
    bounds.reset();
    Touch();
}

void Mesh::SetNormals(std::vector<Vector3> newNormals)
{
    normals = std::move(newNormals);
    Touch();
}

void Mesh::SetTextureCoordinates(std::vector<Vector2> newCoordinates)
{
    textureCoordinates = std::move(newCoordinates);
    Touch();
}

void Mesh::SetSecondTextureCoordinates(std::vector<Vector2> newCoordinates)
{
    secondCoordinates = std::move(newCoordinates);
    Touch();
}

void Mesh::SetColours(std::vector<Colour> newColours)
{
    colours = std::move(newColours);
    Touch();
}

void Mesh::SetTriangles(std::vector<int> newTriangles, int part)
{
    // Throws if there is no such part, so SetPartCount comes first for meshes with several.
    parts.at(Index(part)) = std::move(newTriangles);
    Touch();
}

void Mesh::SetPartCount(int count)
{
    // A smaller count drops the last parts with their triangles; a larger one adds empty parts.
    parts.resize(Index(count));
    Touch();
}

void Mesh::SetWeights(std::vector<BoneWeights> newWeights)
{
    weights = std::move(newWeights);
    Touch();
}

void Mesh::SetRestPoses(std::vector<Matrix> newRestPoses)
{
    restPoses = std::move(newRestPoses);
}

void Mesh::Clear()
{
    vertices.clear();
    normals.clear();
    textureCoordinates.clear();
    secondCoordinates.clear();
    colours.clear();
    weights.clear();
    // One empty part stays, so triangles can be set again at once. The rest poses are kept as
    // well.
    parts.assign(1, {});
    bounds.reset();
    Touch();
}

void Mesh::RecalculateNormals()
{
    // The sums run over all parts, so a vertex that several parts use gets one common normal.
    normals.assign(vertices.size(), {});
    for (const std::vector<int>& triangles : parts)
    {
        // One or two indices left over at the end are skipped.
        for (std::size_t first = 0; first + 2 < triangles.size(); first += 3)
        {
            const Vector3& a = vertices.at(Index(triangles[first]));
            const Vector3& b = vertices.at(Index(triangles[first + 1]));
            const Vector3& c = vertices.at(Index(triangles[first + 2]));

            // The longer the product, the larger the triangle and its say in the matter.
            const Vector3 normal = Cross(b - a, c - a);
            for (std::size_t corner = first; corner < first + 3; ++corner)
            {
                normals[Index(triangles[corner])] += normal;
            }
        }
    }
    for (Vector3& normal : normals)
    {
        // Vertices without a triangle have a sum of length 0; the tiny minimum avoids dividing by
        // it and leaves their normal at zero.
        normal = normal / std::max(normal.Length(), std::numeric_limits<float>::min());
    }
    Touch();
}

const engine::Bounds& Mesh::Bounds() const
{
    if (!bounds)
    {
        // A mesh without vertices keeps these default bounds, and they are remembered too.
        bounds.emplace();
        if (!vertices.empty())
        {
            Vector3 min = vertices.front();
            Vector3 max = vertices.front();
            for (const Vector3& vertex : vertices)
            {
                min = {std::min(min.x, vertex.x), std::min(min.y, vertex.y),
                       std::min(min.z, vertex.z)};
                max = {std::max(max.x, vertex.x), std::max(max.y, vertex.y),
                       std::max(max.z, vertex.z)};
            }
            bounds = engine::Bounds::FromMinMax(min, max);
        }
    }
    return *bounds;
}

} // namespace engine
