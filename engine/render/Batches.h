#pragma once

#include "engine/core/Colour.h"
#include "engine/render/DrawList.h"
#include "engine/render/View.h"

#include <array>
#include <cstdint>
#include <span>
#include <vector>

namespace engine
{

class Mesh;
class Shader;
class Texture;

/// A vertex as the graphics device takes it.
struct PackedVertex
{
    Vector3 position;
    std::int8_t normal[4] = {};
    Vector2 textureCoordinate;
    Vector2 secondCoordinate;
    std::array<std::uint8_t, 4> colour = {255, 255, 255, 255};
};

/// Adds a mesh's vertices to a list.
void PackVertices(const Mesh& mesh, std::vector<PackedVertex>& packed);

/// What must be the same for things to be drawn together.
struct Surface
{
    const Shader* shader = nullptr; ///< for a shadow map only where both sides of things count
    const Texture* texture = nullptr;
    const Texture* opacityTexture = nullptr; ///< its red channel counts as opacity
    const Texture* lightmap = nullptr;
    Vector4 texturePlacement{1.0f, 1.0f, 0.0f, 0.0f}; ///< scale and offset
    Vector4 clip;              ///< middle x and y, width and height in the world
    float fadeDistance = 0.0f; ///< from the eye; what is nearer than that fades, m. 0: nothing does
    bool isClipped = false;
    bool isShadowed = false;
    bool isNearLamp = false; ///< a point light reaches it
    bool isMirrored = false; ///< its triangles run the other way round

    bool operator==(const Surface&) const = default;
};

/// What tells the things apart that are drawn together.
struct Instance
{
    float pose[3][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}}; ///< rows of the matrix
    Colour colour;
    Vector4 lightmapPlacement{1.0f, 1.0f, 0.0f, 0.0f};

    Matrix Pose() const;
};

/// Sorts what a camera sees into as few draw calls as the order allows: many copies of a mesh
/// become one call, and so do small meshes with the same surface, which are joined into one stream.
class Batches
{
public:
    struct Batch
    {
        Surface surface;
        const Mesh* mesh = nullptr; ///< null: triangles of the stream
        int part = 0;
        int firstInstance = 0;
        int instanceCount = 0;
        int firstIndex = 0; ///< in the stream
        int indexCount = 0;
        float reach = 0.0f; ///< distance of the far side of its nearest thing, m
    };

    /// Replaces all batches. The memory is used again.
    void Build(const DrawList& list, const View& view);

    /// The same for a shadow map: only shapes count.
    void BuildShadow(const DrawList& list);

    const std::vector<Batch>& All() const { return batches; }
    const std::vector<Instance>& Instances() const { return instances; }
    const std::vector<PackedVertex>& StreamVertices() const { return streamVertices; }
    const std::vector<std::uint32_t>& StreamIndices() const { return streamIndices; }

private:
    struct Entry
    {
        const DrawList::Item* item;
        Surface surface;
        Colour colour;
        std::uint64_t group; ///< equal for things that may be drawn together
        int queue;
    };

    void Clear();
    void Join(std::span<const Entry> entries);
    void AddInstances(std::span<const Entry> entries);
    void AddToStream(const Entry& entry);

    std::vector<Entry> entries;
    std::vector<Batch> batches;
    std::vector<Instance> instances;
    std::vector<PackedVertex> streamVertices;
    std::vector<std::uint32_t> streamIndices;
};

} // namespace engine
