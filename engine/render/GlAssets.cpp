#include "engine/render/GlAssets.h"

#include "engine/render/Batches.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"

#include <epoxy/gl.h>

#include <cstddef>

namespace engine
{

namespace
{

/// The copy in a slot; a new one where there was none, or where its window has closed.
template <class Copy>
Copy& CopyIn(GpuSlot& slot)
{
    Copy* copy = static_cast<Copy*>(slot.copy.get());
    if (copy == nullptr || !copy->IsValid())
    {
        slot.copy = std::make_unique<Copy>();
        slot.isOutdated = true;
    }
    return static_cast<Copy&>(*slot.copy);
}

} // namespace

void DescribePackedVertices()
{
    constexpr GLsizei size = sizeof(PackedVertex);
    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, size, at(offsetof(PackedVertex, position)));
    glVertexAttribPointer(1, 4, GL_BYTE, GL_TRUE, size, at(offsetof(PackedVertex, normal)));
    glVertexAttribPointer(2, 2, GL_FLOAT, GL_FALSE, size,
                          at(offsetof(PackedVertex, textureCoordinate)));
    glVertexAttribPointer(3, 2, GL_FLOAT, GL_FALSE, size,
                          at(offsetof(PackedVertex, secondCoordinate)));
    glVertexAttribPointer(4, 4, GL_UNSIGNED_BYTE, GL_TRUE, size,
                          at(offsetof(PackedVertex, colour)));
    for (GLuint attribute = 0; attribute < 5; ++attribute)
    {
        glEnableVertexAttribArray(attribute);
    }
}

GlMesh::GlMesh()
{
    glBindVertexArray(vertexArray.Name());
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices.Name());
    glBindBuffer(GL_ARRAY_BUFFER, vertices.Name());
    DescribePackedVertices();
}

const GlMesh& GlMesh::Of(const Mesh& mesh)
{
    GpuSlot& slot = mesh.Gpu();
    GlMesh& copy = CopyIn<GlMesh>(slot);
    if (slot.isOutdated)
    {
        slot.isOutdated = false;
        copy.Upload(mesh);
    }
    return copy;
}

void GlMesh::Upload(const Mesh& mesh)
{
    std::vector<PackedVertex> packed;
    PackVertices(mesh, packed);
    std::vector<GLuint> corners;
    parts.clear();
    for (int part = 0; part < mesh.PartCount(); ++part)
    {
        const std::vector<int>& triangles = mesh.Triangles(part);
        parts.push_back({static_cast<int>(corners.size()), static_cast<int>(triangles.size())});
        corners.insert(corners.end(), triangles.begin(), triangles.end());
    }
    glBindVertexArray(vertexArray.Name());
    glBindBuffer(GL_ARRAY_BUFFER, vertices.Name());
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(packed.size() * sizeof(PackedVertex)),
                 packed.data(), GL_DYNAMIC_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(GLuint)),
                 corners.data(), GL_DYNAMIC_DRAW);
}

const GlTexture& GlTexture::Of(const Texture& texture)
{
    return Renew(texture);
}

GlTarget& GlTexture::TargetOf(const RenderTexture& texture)
{
    GlTexture& copy = Renew(texture);
    copy.target.Attach(copy.Name(), texture.Width(), texture.Height());
    return copy.target;
}

GlTexture& GlTexture::Renew(const Texture& texture)
{
    GpuSlot& slot = texture.Gpu();
    GlTexture& copy = CopyIn<GlTexture>(slot);
    if (slot.isOutdated)
    {
        slot.isOutdated = false;
        copy.Upload(texture);
    }
    return copy;
}

void GlTexture::Upload(const Texture& texture)
{
    glBindTexture(GL_TEXTURE_2D, object.Name());
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.Width(), texture.Height(), 0, GL_RGBA,
                 GL_UNSIGNED_BYTE, texture.Pixels().data());
    const GLint wrap = texture.Wrap() == TextureWrap::Clamp ? GL_CLAMP_TO_EDGE : GL_REPEAT;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER,
                    texture.IsSharp() ? GL_NEAREST : GL_LINEAR);
    // What cameras draw changes all the time: smaller versions of it would cost too much.
    const bool hasSmallerVersions =
        !texture.IsSharp() && dynamic_cast<const RenderTexture*>(&texture) == nullptr;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    texture.IsSharp()    ? GL_NEAREST
                    : hasSmallerVersions ? GL_LINEAR_MIPMAP_NEAREST
                                         : GL_LINEAR);
    if (hasSmallerVersions)
    {
        glGenerateMipmap(GL_TEXTURE_2D);
    }
}

} // namespace engine
