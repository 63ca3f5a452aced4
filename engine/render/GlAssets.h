#pragma once

#include "engine/core/Geometry.h"
#include "engine/render/GlObject.h"
#include "engine/render/GlTarget.h"
#include "engine/render/GpuCopy.h"

#include <vector>

namespace engine
{

class Mesh;
class RenderTexture;
class Texture;

/// A mesh in the graphics device's memory.
class GlMesh final : public GpuCopy
{
public:
    /// The mesh's copy, made or brought up to date when needed.
    static const GlMesh& Of(const Mesh& mesh);

    GlMesh();
    bool IsValid() const { return vertices.IsValid(); }

    unsigned VertexArray() const { return vertexArray.Name(); }

    struct Range
    {
        int firstIndex = 0;
        int indexCount = 0;
    };

    /// A piece of a large mesh, which can be out of sight while others are in view.
    struct Section
    {
        Range range;
        Bounds bounds; ///< in the mesh's space
    };

    struct Part
    {
        Range range;
        std::vector<Section> sections; ///< only of large parts; they follow each other
    };
    const Part& GetPart(int part) const { return parts.at(static_cast<std::size_t>(part)); }

private:
    void Upload(const Mesh& mesh);

    GlObject vertexArray{GlObject::Kind::VertexArray};
    GlObject vertices{GlObject::Kind::Buffer};
    GlObject indices{GlObject::Kind::Buffer};
    std::vector<Part> parts;
};

/// Tells the vertex array in use how packed vertices are laid out.
void DescribePackedVertices();

/// A texture in the graphics device's memory.
class GlTexture final : public GpuCopy
{
public:
    static const GlTexture& Of(const Texture& texture);

    bool IsValid() const { return object.IsValid(); }

    unsigned Name() const { return object.Name(); }

    /// For cameras that draw into a texture.
    static GlTarget& TargetOf(const RenderTexture& texture);

private:
    void Upload(const Texture& texture);

    /// Brings only some rows up to date. False where the texture's size does not allow it.
    bool UploadRows(const Texture& texture, int first, int end) const;

    static GlTexture& Renew(const Texture& texture);

    GlObject object{GlObject::Kind::Texture};
    int width = 0; ///< of what was uploaded
    int height = 0;
    GlTarget target;
};

} // namespace engine
