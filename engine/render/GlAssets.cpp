/*
 * Keeps copies of meshes and textures in the graphics device's memory. The Of methods look in the
 * asset's GpuSlot, let CopyIn make a copy where none is valid, and upload while the slot is marked
 * outdated. Large mesh parts are sorted into sections with bounds of their own, so that pieces out
 * of view can be left out. Textures are sent whole or, where size and block allow it, by changed
 * rows. Uploads change the vertex array, buffer or texture that is bound, so callers bind
 * afterwards.
 */
#include "engine/render/GlAssets.h"

#include "engine/render/Batches.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cstddef>
#include <map>

namespace engine
{

namespace
{

/// Parts with more triangles are cut into sections.
constexpr std::size_t largePart = 1500;

/// How many sections there are at most along each side, seen from above.
constexpr int sectionsAlongSide = 8;

/// Puts the triangles of a part in order, section by section, behind the indices so far.
std::vector<GlMesh::Section> AddSections(const Mesh& mesh, const std::vector<int>& triangles,
                                         std::vector<GLuint>& indices)
{
    const Vector3 corner = mesh.Bounds().Min();
    const Vector3& size = mesh.Bounds().size;
    // Gives a cell from 0 to 7. With a length of 16, place 5 gives 0.3125 * 8 = 2.5, so cell 2;
    // the far edge gives 8 and is clamped to 7. A mesh without extent along an axis puts all in
    // cell 0.
    const auto cell = [](float place, float length) {
        const float share = length > 0.0f ? place / length : 0.0f;
        return std::clamp(static_cast<int>(share * sectionsAlongSide), 0, sectionsAlongSide - 1);
    };
    // The map hands out cells by rising number, so neighbours along x also follow each other in
    // the index buffer and can share a draw call.
    std::map<int, std::vector<std::size_t>> cells;
    for (std::size_t first = 0; first + 2 < triangles.size(); first += 3)
    {
        // The first corner alone chooses the cell. A triangle may reach beyond it, which is why
        // the bounds below are grown from all three corners.
        const Vector3 place = mesh.Vertices()[static_cast<std::size_t>(triangles[first])] - corner;
        cells[cell(place.z, size.z) * sectionsAlongSide + cell(place.x, size.x)].push_back(first);
    }

    std::vector<GlMesh::Section> sections;
    for (const auto& [number, members] : cells)
    {
        GlMesh::Section& section = sections.emplace_back();
        // Taken before the section's own indices are added. Sections therefore join without gaps,
        // which drawing relies on to merge them.
        section.range = {static_cast<int>(indices.size()), static_cast<int>(members.size() * 3)};
        const int firstVertex = triangles[members.front()];
        // Starts as a point on a real vertex; a box begun at the origin would take in the origin
        // as well.
        section.bounds = {mesh.Vertices()[static_cast<std::size_t>(firstVertex)], {}};
        for (const std::size_t first : members)
        {
            for (std::size_t place = first; place < first + 3; ++place)
            {
                const auto vertex = static_cast<std::size_t>(triangles[place]);
                indices.push_back(static_cast<GLuint>(vertex));
                section.bounds.Encapsulate(mesh.Vertices()[vertex]);
            }
        }
        constexpr float waves = 0.5f; ///< water rises and sinks by less, m
        section.bounds.size.y += waves;
    }
    return sections;
}

/// The copy in a slot; a new one where there was none, or where its window has closed.
template <class Copy>
Copy& CopyIn(GpuSlot& slot)
{
    // The cast is unchecked: a slot must keep to one type of copy, GlMesh for meshes and GlTexture
    // for textures.
    Copy* copy = static_cast<Copy*>(slot.copy.get());
    if (copy == nullptr || !copy->IsValid())
    {
        slot.copy = std::make_unique<Copy>();
        // A new copy is empty, so it needs an upload even if the asset has not changed.
        slot.isOutdated = true;
    }
    return static_cast<Copy&>(*slot.copy);
}

/// What cameras draw changes all the time: smaller versions of it would cost too much.
bool HasSmallerVersions(const Texture& texture)
{
    return texture.hasSmallerVersions && dynamic_cast<const RenderTexture*>(&texture) == nullptr;
}

/// A picture of half the width and height; both are even, or the result is not used.
Bytes Halved(const Bytes& pixels, int width)
{
    const std::size_t rowSize = static_cast<std::size_t>(width) * 4;
    Bytes half;
    half.reserve(pixels.size() / 4);
    for (std::size_t row = 0; row + 2 * rowSize <= pixels.size(); row += 2 * rowSize)
    {
        // Each step covers two pixels of 4 bytes in this row and the two below them.
        for (std::size_t place = row; place + 8 <= row + rowSize; place += 8)
        {
            for (std::size_t channel = place; channel < place + 4; ++channel)
            {
                const int sum = pixels[channel] + pixels[channel + 4] + pixels[channel + rowSize] +
                                pixels[channel + rowSize + 4];
                // Adding 2 rounds to the nearest: 10, 11, 11 and 11 sum to 43 and give 11, where
                // plain division would give 10.
                half.push_back(static_cast<std::uint8_t>((sum + 2) / 4));
            }
        }
    }
    return half;
}

} // namespace

void DescribePackedVertices()
{
    // Each pointer call also records the buffer bound to GL_ARRAY_BUFFER, so both the vertex array
    // and its buffer must be bound before.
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
    // The vertex array comes first because it stores the index buffer's binding. Upload can then
    // replace the buffers' contents without describing them again.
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
    for (int number = 0; number < mesh.PartCount(); ++number)
    {
        const std::vector<int>& triangles = mesh.Triangles(number);
        Part& part = parts.emplace_back();
        // Covers the whole part even where it gets sections, so several instances can be drawn in
        // one call.
        part.range = {static_cast<int>(corners.size()), static_cast<int>(triangles.size())};
        // The list holds three indices per triangle: 4500 still stay in one piece.
        if (triangles.size() > largePart * 3)
        {
            part.sections = AddSections(mesh, triangles, corners);
        }
        else
        {
            corners.insert(corners.end(), triangles.begin(), triangles.end());
        }
    }
    // This also brings back the mesh's own index buffer. Without it, the indices would go to the
    // vertex array used last.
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
    // Attached after Renew, which may have made a new texture or changed its size.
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
    const Texture::Rows changed = texture.TakeChangedRows();
    // UploadRows comes last because it does the work while being asked. Where it returns false, or
    // the size differs as in a new copy, the whole texture is sent.
    if (width == texture.Width() && height == texture.Height() &&
        changed.end - changed.first < height && UploadRows(texture, changed.first, changed.end))
    {
        return;
    }
    width = texture.Width();
    height = texture.Height();
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture.Width(), texture.Height(), 0, GL_RGBA,
                 GL_UNSIGNED_BYTE, texture.Pixels().data());
    const GLint wrap = texture.Wrap() == TextureWrap::Clamp ? GL_CLAMP_TO_EDGE : GL_REPEAT;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    const bool hasSmallerVersions = HasSmallerVersions(texture);
    // A filter that reads smaller versions would make a texture without them incomplete, and it
    // could not be sampled.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    hasSmallerVersions ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    if (hasSmallerVersions)
    {
        glGenerateMipmap(GL_TEXTURE_2D);
    }
}

bool GlTexture::UploadRows(const Texture& texture, int first, int end) const
{
    // Smaller versions are made of whole blocks. The smallest, in which a block would be less than
    // a pixel, stay as they are: no letter or picture can be told in them.
    constexpr int smallerVersions = 6;
    constexpr int block = 1 << smallerVersions;
    if (width % block != 0 || height % block != 0)
    {
        return false;
    }
    // Widens the rows to whole blocks of 64: rows 70 to 130 become 64 to 192. The height is a
    // multiple of 64, so the end stays within it.
    first = first / block * block;
    end = (end + block - 1) / block * block;
    const std::size_t rowSize = static_cast<std::size_t>(width) * 4;
    const std::uint8_t* const start =
        texture.Pixels().data() + rowSize * static_cast<std::size_t>(first);
    Bytes pixels(start, start + rowSize * static_cast<std::size_t>(end - first));
    const int versions = HasSmallerVersions(texture) ? smallerVersions : 0;
    for (int version = 0; version <= versions; ++version)
    {
        if (version > 0)
        {
            pixels = Halved(pixels, width >> (version - 1));
        }
        // Each version halves place and size. For rows 64 to 192 of a texture 256 wide, version 1
        // gets 64 rows from row 32, 128 wide, and version 6 gets 2 rows from row 1, 4 wide.
        glTexSubImage2D(GL_TEXTURE_2D, version, 0, first >> version, width >> version,
                        (end - first) >> version, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    }
    return true;
}

} // namespace engine
