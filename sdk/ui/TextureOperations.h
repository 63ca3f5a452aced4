#pragma once

#include "engine/core/Vector.h"

#include <memory>
#include <vector>

namespace engine
{
class Mesh;
class MeshFilter;
class SceneObject;
} // namespace engine

/// Works on texture coordinates, and on the flat meshes that show parts of an atlas.
struct TextureOperations
{
    using Coordinates = std::vector<engine::Vector2>;

    static Coordinates& MoveUvByOffset(Coordinates& actUv, const engine::Vector2& uvOffset);
    static Coordinates& ScaleUv(Coordinates& actUv, float scale);

    /// Only type 0 has an element and a mesh; others give none.
    static engine::Vector2 TilingToAtlasElementOfType(int type);
    static std::unique_ptr<engine::Mesh> CreateMeshOfType(int type);

    /// The same mesh on an object.
    static engine::MeshFilter& CreateMeshFilterOfType(int type, engine::SceneObject& object);

    // Write a mesh to the log.
    static void DebugMeshVerticles(const engine::Mesh& mesh);
    static void DebugMeshTriangles(const engine::Mesh& mesh);
    static void DebugMeshUv(const engine::Mesh& mesh);
};
