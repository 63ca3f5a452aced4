/*
 * Moves and scales texture coordinates, builds the flat mesh of an atlas element, and writes
 * meshes to the log. Both creating methods go through Shape, so a mesh made alone and one made on
 * an object get the same geometry. Type 0 is the one with a shape; for other types the mesh stays
 * as it was created. No state is held here, and the coordinate methods change the caller's list in
 * place.
 */
#include "sdk/ui/TextureOperations.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"

using engine::Vector2;

namespace
{

void LogCoordinates(const char* title, const TextureOperations::Coordinates& coordinates)
{
    engine::LogInfo(title);
    for (const Vector2& coordinate : coordinates)
    {
        engine::LogInfo(engine::ToText(coordinate.x) + ", " + engine::ToText(coordinate.y));
    }
}

/// Only type 0 has a shape.
void Shape(engine::Mesh& mesh, int type)
{
    if (type != 0)
    {
        return;
    }
    // Used both as positions and as texture coordinates, so the rectangle is 1 wide and 0.625 high
    // and shows the part of the picture between 0.375 and 1.
    const TextureOperations::Coordinates corners{
        {0.0f, 1.0f}, {1.0f, 1.0f}, {1.0f, 0.375f}, {0.0f, 0.375f}};
    std::vector<engine::Vector3> vertices;
    for (const Vector2& corner : corners)
    {
        vertices.push_back({corner.x, corner.y, 0.0f});
    }
    mesh.SetVertices(std::move(vertices));
    mesh.SetTextureCoordinates(corners);
    mesh.SetSecondTextureCoordinates(corners);
    // Two triangles share the four vertices and meet along the diagonal from corner 0 to corner 2.
    mesh.SetTriangles({0, 1, 2, 2, 3, 0});
}

constexpr const char* endOfList = " --- --- --- ";

} // namespace

TextureOperations::Coordinates& TextureOperations::MoveUvByOffset(Coordinates& actUv,
                                                                  const Vector2& uvOffset)
{
    for (Vector2& coordinate : actUv)
    {
        // Not wrapped or clamped: 0.9 moved by 0.2 becomes 1.1.
        coordinate += uvOffset;
    }
    return actUv;
}

TextureOperations::Coordinates& TextureOperations::ScaleUv(Coordinates& actUv, float scale)
{
    for (Vector2& coordinate : actUv)
    {
        // Scales about the origin, so the order of calls matters: 0.5 scaled by 2 and then moved
        // by 0.1 gives 1.1, but moved first it gives 1.2. The returned reference is the caller's
        // own list, which allows such chains.
        coordinate = coordinate * scale;
    }
    return actUv;
}

Vector2 TextureOperations::TilingToAtlasElementOfType(int type)
{
    if (type != 0)
    {
        return {};
    }
    constexpr Vector2 tiling{1.0f, 0.325f};
    engine::LogInfo("TILING VECTOR: " + engine::ToText(tiling.x) + ", " + engine::ToText(tiling.y));
    return tiling;
}

std::unique_ptr<engine::Mesh> TextureOperations::CreateMeshOfType(int type)
{
    auto mesh = std::make_unique<engine::Mesh>();
    Shape(*mesh, type);
    return mesh;
}

engine::MeshFilter& TextureOperations::CreateMeshFilterOfType(int type, engine::SceneObject& object)
{
    // Adds a filter without looking for one that the object may already have.
    auto& filter = object.AddComponent<engine::MeshFilter>();
    Shape(filter.OwnMesh(), type);
    return filter;
}

void TextureOperations::DebugMeshVerticles(const engine::Mesh& mesh)
{
    engine::LogInfo("Mesh: " + mesh.Name() + " verticles:");
    for (const engine::Vector3& vertex : mesh.Vertices())
    {
        engine::LogInfo(engine::ToText(vertex.x) + ", " + engine::ToText(vertex.y) + ", " +
                        engine::ToText(vertex.z));
    }
    engine::LogInfo(endOfList);
}

void TextureOperations::DebugMeshTriangles(const engine::Mesh& mesh)
{
    engine::LogInfo("Mesh: " + mesh.Name() + " triangles:");
    // One index to a log line, so three lines in a row make up a triangle.
    for (const auto corner : mesh.Triangles())
    {
        engine::LogInfo(std::to_string(corner));
    }
    engine::LogInfo(endOfList);
}

void TextureOperations::DebugMeshUv(const engine::Mesh& mesh)
{
    engine::LogInfo("UVUVUVUVUVUUVUV");
    LogCoordinates("uv:", mesh.TextureCoordinates());
    LogCoordinates("uv1:", mesh.SecondTextureCoordinates());
    LogCoordinates("uv2:", mesh.SecondTextureCoordinates());
}
