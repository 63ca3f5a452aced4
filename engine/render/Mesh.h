#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Geometry.h"
#include "engine/files/Resources.h"
#include "engine/render/GpuCopy.h"

#include <array>
#include <memory>
#include <optional>
#include <vector>

namespace engine
{

/// The bones that move a vertex, and how strongly each does; the weights add up to 1.
struct BoneWeights
{
    std::array<int, 4> bones = {};
    std::array<float, 4> weights = {1.0f, 0.0f, 0.0f, 0.0f};

    bool operator==(const BoneWeights&) const = default;
};

/// Whether a pose turns things inside out: seen from outside, their triangles then run the other
/// way round.
bool IsMirrored(const Matrix& pose);

/// Triangles, and what each of their corners carries. A triangle is seen from the side on which its
/// corners run clockwise. All of it can be read and written while the game runs.
class Mesh final : public Asset
{
public:
    Mesh() = default;
    ~Mesh() override;

    /// A rectangle in the xy plane around the origin, seen from -z, with the whole texture on it.
    static std::unique_ptr<Mesh> Quad(float width = 1.0f, float height = 1.0f);

    int VertexCount() const { return static_cast<int>(vertices.size()); }

    const std::vector<Vector3>& Vertices() const { return vertices; }
    void SetVertices(std::vector<Vector3> newVertices);

    /// One entry for each vertex, or none at all, here and for the lists below.
    const std::vector<Vector3>& Normals() const { return normals; }
    void SetNormals(std::vector<Vector3> newNormals);

    /// Texture coordinates: (0, 0) is the picture's bottom left, (1, 1) its top right.
    const std::vector<Vector2>& TextureCoordinates() const { return textureCoordinates; }
    void SetTextureCoordinates(std::vector<Vector2> newCoordinates);

    /// The second set, which light maps use.
    const std::vector<Vector2>& SecondTextureCoordinates() const { return secondCoordinates; }
    void SetSecondTextureCoordinates(std::vector<Vector2> newCoordinates);

    const std::vector<Colour>& Colours() const { return colours; }
    void SetColours(std::vector<Colour> newColours);

    /// Three vertex numbers for each triangle. Each part is drawn with a material of its own.
    const std::vector<int>& Triangles(int part = 0) const { return parts.at(Index(part)); }
    void SetTriangles(std::vector<int> newTriangles, int part = 0);

    int PartCount() const { return static_cast<int>(parts.size()); }
    void SetPartCount(int count);

    /// For skinned meshes: who moves each vertex, and the inverse of each bone's pose at rest.
    const std::vector<BoneWeights>& Weights() const { return weights; }
    void SetWeights(std::vector<BoneWeights> newWeights);
    const std::vector<Matrix>& RestPoses() const { return restPoses; }
    void SetRestPoses(std::vector<Matrix> newRestPoses);

    /// Removes all vertices and triangles.
    void Clear();

    /// Normals from the triangles; vertices that several triangles share get smooth ones.
    void RecalculateNormals();

    /// The box around all vertices. It follows every change by itself.
    const engine::Bounds& Bounds() const;

    /// Simpler meshes with as many parts serve for the view from afar: this one, made simpler by up
    /// to so many steps. They are forgotten when the mesh changes.
    const Mesh& Simpler(int steps) const
    {
        return steps > 0 && simpler != nullptr ? simpler->Simpler(steps - 1) : *this;
    }
    void SetSimpler(std::shared_ptr<const Mesh> mesh) { simpler = std::move(mesh); }

    /// Made for one object, and gone with it.
    bool isOwnCopy = false;

    /// For the renderer.
    GpuSlot& Gpu() const { return gpu; }

private:
    static std::size_t Index(int part) { return static_cast<std::size_t>(part); }
    void Touch()
    {
        gpu.isOutdated = true;
        simpler = nullptr;
    }

    std::vector<Vector3> vertices;
    std::vector<Vector3> normals;
    std::vector<Vector2> textureCoordinates;
    std::vector<Vector2> secondCoordinates;
    std::vector<Colour> colours;
    std::vector<std::vector<int>> parts = std::vector<std::vector<int>>(1);
    std::vector<BoneWeights> weights;
    std::vector<Matrix> restPoses;
    std::shared_ptr<const Mesh> simpler;
    mutable std::optional<engine::Bounds> bounds;
    mutable GpuSlot gpu;
};

} // namespace engine
