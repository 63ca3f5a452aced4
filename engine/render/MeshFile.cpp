/*
 * Turns a mesh into bytes and back. Everything is a list: a 32-bit count, then the entries as they
 * lie in memory, so both sides must agree on byte order and layout. The order is mark, vertices,
 * normals, colours and the triangles of each part, and writer and reader must keep to it together.
 * Texture coordinates, weights and rest poses are not stored. Broken input ends in an exception.
 */
#include "engine/render/MeshFile.h"

#include "engine/files/Files.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"

#include <cstring>

namespace engine
{

namespace
{

constexpr std::uint32_t formatMark = 0x3148534D; // "MSH1"

template <class T>
void Append(Bytes& bytes, const std::vector<T>& list)
{
    static_assert(std::is_trivially_copyable_v<T>);
    const auto count = static_cast<std::uint32_t>(list.size());
    const std::size_t start = bytes.size();
    // Three ints take 4 + 12 = 16 bytes.
    bytes.resize(start + sizeof(count) + list.size() * sizeof(T));
    std::memcpy(bytes.data() + start, &count, sizeof(count));
    // An empty vector may have no memory to point to, which memcpy does not allow even for no
    // bytes.
    if (!list.empty())
    {
        std::memcpy(bytes.data() + start + sizeof(count), list.data(), list.size() * sizeof(T));
    }
}

// Only looks at the bytes, which must outlive it. Each list read moves the view on.
class Unpacker
{
public:
    explicit Unpacker(ByteView newBytes) : bytes(newBytes) {}

    template <class T>
    std::vector<T> List()
    {
        std::uint32_t count = 0;
        Take(&count, 1);
        // Checked before memory is reserved, so a broken count cannot ask for a huge list.
        // Dividing avoids an overflow that multiplying could bring.
        if (count > bytes.size() / sizeof(T))
        {
            throw std::runtime_error("the mesh ends too early");
        }
        std::vector<T> list(count);
        Take(list.data(), count);
        return list;
    }

private:
    template <class T>
    void Take(T* target, std::size_t count)
    {
        const std::size_t size = count * sizeof(T);
        if (size > bytes.size())
        {
            throw std::runtime_error("the mesh ends too early");
        }
        if (size > 0)
        {
            std::memcpy(target, bytes.data(), size);
        }
        bytes = bytes.subspan(size);
    }

    ByteView bytes;
};

} // namespace

Bytes PackMesh(const Mesh& mesh)
{
    Bytes bytes;
    Append(bytes, std::vector<std::uint32_t>{formatMark});
    Append(bytes, mesh.Vertices());
    Append(bytes, mesh.Normals());
    std::vector<std::array<std::uint8_t, 4>> colours;
    for (const Colour& colour : mesh.Colours())
    {
        colours.push_back(ToBytes(colour));
    }
    Append(bytes, colours);
    for (int part = 0; part < mesh.PartCount(); ++part)
    {
        Append(bytes, mesh.Triangles(part));
    }
    // An empty part ends the list.
    Append(bytes, std::vector<int>());
    return bytes;
}

std::unique_ptr<Mesh> ReadPackedMesh(const std::string& file)
{
    const Bytes bytes = ReadFile(file);
    Unpacker unpacker(bytes);
    if (unpacker.List<std::uint32_t>() != std::vector<std::uint32_t>{formatMark})
    {
        throw std::runtime_error("this is no packed mesh");
    }
    auto mesh = std::make_unique<Mesh>();
    mesh->SetVertices(unpacker.List<Vector3>());
    mesh->SetNormals(unpacker.List<Vector3>());
    std::vector<Colour> colours;
    for (const auto& [r, g, b, a] : unpacker.List<std::array<std::uint8_t, 4>>())
    {
        // 255 becomes 1 again, and 128 becomes 0.502.
        const auto part = [](std::uint8_t value) { return static_cast<float>(value) / 255.0f; };
        colours.push_back({part(r), part(g), part(b), part(a)});
    }
    mesh->SetColours(std::move(colours));

    for (int part = 0;; ++part)
    {
        // The empty list at the end is the only way out without an exception.
        std::vector<int> triangles = unpacker.List<int>();
        if (triangles.empty())
        {
            return mesh;
        }
        // Needs the vertices in place already, as the corners are checked against their number.
        const auto isOutside = [&mesh](int corner) {
            return corner < 0 || corner >= mesh->VertexCount();
        };
        if (triangles.size() % 3 != 0 || std::any_of(triangles.begin(), triangles.end(), isOutside))
        {
            throw std::runtime_error("the mesh has triangles without corners");
        }
        mesh->SetPartCount(part + 1);
        mesh->SetTriangles(std::move(triangles), part);
    }
}

} // namespace engine
