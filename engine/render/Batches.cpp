/*
 * Turns a list of things to draw into draw calls. Each item is resolved to a surface, a colour and
 * a sort key; the entries are sorted, and Join cuts them into batches, either copies of one mesh
 * or triangles of a shared stream that stands in world space. Build does this for a camera, where
 * the order of drawing matters, and BuildShadow for a shadow map, where it does not. Both begin
 * with Clear, which puts a neutral instance at index 0 for the stream. Batches hold ranges of the
 * instance and stream lists, so they are valid only together with these.
 */
#include "engine/render/Batches.h"

#include "engine/render/Camera.h"
#include "engine/render/Frustum.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/RenderSettings.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <tuple>

namespace engine
{

namespace
{

const PropertyId tintId("_TintColor");
const PropertyId opacityTextureId("_AlphaTex");
const PropertyId clipId("_ClipRect");
const PropertyId fadeId("_FadeDistance");
const PropertyId intensityId("_Intensity");

/// Meshes of up to so many vertices are joined where that saves draw calls.
constexpr int smallMesh = 128;

/// As many copies of a small mesh are worth a draw call of their own.
constexpr std::size_t worthInstancing = 4;

// Maps -1..1 to -127..127, so that both directions reach equally far; 0.5 becomes 63.5 and is
// rounded to 64. Clamping comes first because a larger value would not fit into the byte.
std::int8_t ToSignedByte(float part)
{
    return static_cast<std::int8_t>(std::lround(std::clamp(part, -1.0f, 1.0f) * 127.0f));
}

void SetNormal(PackedVertex& vertex, const Vector3& normal)
{
    vertex.normal[0] = ToSignedByte(normal.x);
    vertex.normal[1] = ToSignedByte(normal.y);
    vertex.normal[2] = ToSignedByte(normal.z);
}

/// The values that hold for one thing: the renderer's own, then its material's, then the shader's.
class Look
{
public:
    // Keeps a reference to the renderer's properties and plain pointers to the material and
    // shader, so a Look must not outlive what its item refers to.
    explicit Look(const DrawList::Item& item)
        : own(item.renderer->OwnProperties()),
          material(item.material),
          shader(material != nullptr ? material->Shader().Get() : nullptr)
    {
        if (shader == nullptr)
        {
            // Looked up once and held for the rest of the run, so the plain pointer taken from it
            // stays valid.
            static const Ref<Shader> standard = Shader::Find("Standard");
            shader = standard.Get();
        }
    }

    const Shader& GetShader() const { return *shader; }

    const Properties::Entry* Find(PropertyId id) const
    {
        // The first place that has the value wins; values are not blended. A renderer can thus
        // override its material, and the shader's defaults answer only when both are silent.
        const Properties::Entry* entry = own.Find(id);
        if (entry == nullptr && material != nullptr)
        {
            entry = material->Find(id);
        }
        return entry != nullptr ? entry : shader->properties.Find(id);
    }

    const Texture* FindTexture(PropertyId id) const
    {
        const Properties::Entry* entry = Find(id);
        return entry != nullptr ? entry->texture.Get() : nullptr;
    }

    // White stands in for a missing colour because it changes nothing when multiplied, which
    // FindPaint relies on.
    Colour FindColour(PropertyId id) const
    {
        const Properties::Entry* entry = Find(id);
        return entry != nullptr
                   ? Colour{entry->value.x, entry->value.y, entry->value.z, entry->value.w}
                   : Colour::White();
    }

    /// What the mesh's own colours are multiplied by.
    Colour FindPaint() const
    {
        const Colour paint = FindColour(Material::colourId) * FindColour(tintId);
        const Properties::Entry* intensity = Find(intensityId);
        if (intensity == nullptr)
        {
            return paint;
        }
        constexpr float switchedOff = 0.4f; ///< how bright a lamp looks in daylight
        // An intensity of 0 leaves 0.4 of the colour and 0.5 leaves 0.7. Opacity is not dimmed
        // with it.
        const float light = Lerp(switchedOff, 1.0f, intensity->value.x);
        return {paint.r * light, paint.g * light, paint.b * light, paint.a};
    }

private:
    const Properties& own;
    const Material* material;
    const Shader* shader;
};

const Texture* FindLightmap(const Renderer& renderer)
{
    const std::vector<Ref<Texture>>& maps = RenderSettings::Current().lightmaps;
    // A negative index turns into a huge unsigned number here, so the one comparison with the size
    // rejects it along with indices past the end.
    const std::size_t index = static_cast<std::size_t>(renderer.lightmapIndex);
    return index < maps.size() ? maps[index].Get() : nullptr;
}

/// Whether some of a box is nearer to a point than that.
bool IsNear(const Bounds& bounds, const Vector3& point, float distance)
{
    const Vector3 min = bounds.Min();
    const Vector3 max = bounds.Max();
    // Clamping the point into the box gives the box's closest point. For a point inside, that is
    // the point itself, at distance 0.
    const Vector3 nearest{std::clamp(point.x, min.x, max.x), std::clamp(point.y, min.y, max.y),
                          std::clamp(point.z, min.z, max.z)};
    // Squares are compared to save the root. The comparison is strict, so nothing is near at a
    // distance of 0.
    return (nearest - point).SquaredLength() < distance * distance;
}

// A skinned thing is placed by its bones and not by its pose, so its first bone decides.
bool IsMirrored(const DrawList::Item& item)
{
    return IsMirrored(item.bones.empty() ? item.pose : item.bones.front());
}

// Collects what separates one draw call from another. Values that would have no effect stay at
// their defaults, because each needless difference between two surfaces would keep their things
// from being joined.
Surface SurfaceOf(const DrawList::Item& item, const Look& look, const View& view,
                  const Frustum& shadowed)
{
    Surface surface;
    surface.shader = &look.GetShader();
    surface.texture = look.FindTexture(Material::mainTextureId);
    surface.opacityTexture = look.FindTexture(opacityTextureId);
    if (surface.texture != nullptr)
    {
        if (const Properties::Entry* placement = look.Find(Material::mainTextureId.Placement()))
        {
            surface.texturePlacement = placement->value;
        }
    }
    if (const Properties::Entry* clip = look.Find(clipId))
    {
        surface.clip = clip->value;
        surface.isClipped = true;
    }
    if (const Properties::Entry* fade = look.Find(fadeId))
    {
        const Vector3 eye = view.camera.Transform().Position();
        // Out of reach of the fade, the distance becomes 0. Such things match those that have no
        // fade at all, and Build leaves them in their usual queue.
        surface.fadeDistance = IsNear(item.bounds, eye, fade->value.x) ? fade->value.x : 0.0f;
    }
    surface.isMirrored = IsMirrored(item);
    if (surface.shader->lighting != Lighting::Unlit)
    {
        surface.lightmap = FindLightmap(*item.renderer);
        // The test for an empty list comes first: without shadow maps the frustum is made from a
        // mere placeholder matrix and means nothing.
        surface.isShadowed =
            !view.shadowMaps.empty() && item.renderer->receivesShadow && shadowed.Sees(item.bounds);
        surface.isNearLamp = std::any_of(
            view.pointLights.begin(), view.pointLights.end(), [&item](const auto& light) {
                return IsNear(item.bounds, light.position, light.range);
            });
    }
    return surface;
}

/// A number that is equal for equal surfaces, and nearly always different for different ones.
std::uint32_t Hash(const Surface& surface)
{
    // Addresses go into the hash, so the order of groups may differ from one run of the program to
    // the next.
    std::uint64_t hash = 0;
    const auto mix = [&hash](std::uint64_t value) {
        hash = (hash ^ value) * 0x9E3779B97F4A7C15ull;
        hash ^= hash >> 32;
    };
    mix(reinterpret_cast<std::uintptr_t>(surface.shader));
    mix(reinterpret_cast<std::uintptr_t>(surface.texture));
    mix(reinterpret_cast<std::uintptr_t>(surface.opacityTexture));
    mix(reinterpret_cast<std::uintptr_t>(surface.lightmap));
    for (const float part : {surface.texturePlacement.x, surface.texturePlacement.y,
                             surface.texturePlacement.z, surface.texturePlacement.w, surface.clip.x,
                             surface.clip.y, surface.clip.z, surface.clip.w, surface.fadeDistance})
    {
        // The bits are mixed, not the number converted to an integer, which would make 0.25 and
        // 0.75 both 0.
        mix(std::bit_cast<std::uint32_t>(part));
    }
    // Each flag has a bit of its own: shadowed and mirrored gives 1 + 4 = 5.
    mix((surface.isShadowed ? 1u : 0u) | (surface.isNearLamp ? 2u : 0u) |
        (surface.isMirrored ? 4u : 0u));
    return static_cast<std::uint32_t>(hash);
}

// Builds the sort key, with the surface in the upper 32 bits and mesh and part in the lower.
// Sorting by it brings equal surfaces together and, within them, the copies of one mesh part.
// Addresses are multiples of the alignment, so dividing by it loses nothing; a quotient of 100
// with part 2 gives 802. Different things may share a key, which is why Join compares the real
// values.
std::uint64_t GroupOf(const Surface& surface, const DrawList::Item& item)
{
    const auto mesh = reinterpret_cast<std::uintptr_t>(item.mesh) / alignof(Mesh);
    return static_cast<std::uint64_t>(Hash(surface)) << 32 |
           static_cast<std::uint32_t>(mesh * 8 + static_cast<std::uintptr_t>(item.part));
}

/// How far a thing reaches away from the camera, m: land reaches further than what stands on it.
float FarSide(const DrawList::Item& item)
{
    // The extents' length is the reach to a corner: at distance 10, extents of (3, 0, 4) give 15.
    return item.distance + item.bounds.Extents().Length();
}

/// From here on things are drawn from far to near.
constexpr int firstSortedQueue = 2501;

} // namespace

// Appends and leaves what is already in the list alone. An optional list counts only if it has one
// value per vertex; otherwise the defaults of PackedVertex stay, and normals point up.
void PackVertices(const Mesh& mesh, std::vector<PackedVertex>& packed)
{
    const std::size_t count = mesh.Vertices().size();
    const auto has = [count](const auto& list) { return list.size() == count; };
    const bool hasNormals = has(mesh.Normals());
    const bool hasFirst = has(mesh.TextureCoordinates());
    const bool hasSecond = has(mesh.SecondTextureCoordinates());
    const bool hasColours = has(mesh.Colours());
    packed.reserve(packed.size() + count);
    for (std::size_t index = 0; index < count; ++index)
    {
        PackedVertex& vertex = packed.emplace_back();
        vertex.position = mesh.Vertices()[index];
        SetNormal(vertex, hasNormals ? mesh.Normals()[index] : Vector3::Up());
        if (hasFirst)
        {
            vertex.textureCoordinate = mesh.TextureCoordinates()[index];
        }
        // Light maps use the first set where there is no second one.
        vertex.secondCoordinate =
            hasSecond ? mesh.SecondTextureCoordinates()[index] : vertex.textureCoordinate;
        if (hasColours)
        {
            vertex.colour = ToBytes(mesh.Colours()[index]);
        }
    }
}

// Fills three rows of four; the last row is not stored and stays as a new Matrix has it.
Matrix Instance::Pose() const
{
    Matrix matrix;
    for (int row = 0; row < 3; ++row)
    {
        for (int column = 0; column < 4; ++column)
        {
            matrix.At(row, column) = pose[row][column];
        }
    }
    return matrix;
}

// Empties the lists but keeps their memory. The neutral instance must be the first one added,
// since batches of the stream leave firstInstance at 0.
void Batches::Clear()
{
    entries.clear();
    batches.clear();
    instances.clear();
    streamVertices.clear();
    streamIndices.clear();

    // The stream stands in the world already: one instance that changes nothing.
    instances.emplace_back();
}

void Batches::Build(const DrawList& list, const View& view)
{
    Clear();
    // Taking the last of no shadow maps would be undefined, so a default matrix fills in;
    // SurfaceOf then ignores the frustum.
    const Frustum shadowed(view.shadowMaps.empty() ? Matrix() : view.shadowMaps.back().fromWorld);
    for (const DrawList::Item& item : list.Items())
    {
        const Look look(item);
        const Surface surface = SurfaceOf(item, look, view, shadowed);
        int queue = item.material != nullptr ? item.material->RenderQueue() : RenderQueue::geometry;
        if (surface.fadeDistance > 0.0f)
        {
            queue = std::max(queue, RenderQueue::transparent); // what lies behind comes first
        }
        entries.push_back({&item, surface, look.FindPaint(), GroupOf(surface, item), queue});
    }

    // Compared from left to right: the layer outweighs the order within it, and that outweighs the
    // queue.
    const auto place = [](const Entry& entry) {
        const Renderer& renderer = *entry.item->renderer;
        return std::make_tuple(renderer.sortingLayer, renderer.sortingOrder, entry.queue);
    };
    // Stable, so things at the same distance, or of the same group, keep the order of the list
    // from frame to frame.
    std::stable_sort(entries.begin(), entries.end(), [&](const Entry& a, const Entry& b) {
        const auto placeA = place(a);
        const auto placeB = place(b);
        if (placeA != placeB)
        {
            return placeA < placeB;
        }
        // Equal places imply equal queues, so asking one of the two entries is enough.
        if (a.queue >= firstSortedQueue)
        {
            return a.item->distance > b.item->distance;
        }
        return a.group < b.group;
    });

    // Solid things of one place are drawn from near to far: what is hidden costs nothing. The
    // others keep their order, whatever their places are.
    const auto isSorted = [](const Entry& entry) { return entry.queue >= firstSortedQueue; };
    // Cuts the entries into runs that are joined separately. Within one layer and order, the
    // queues 2000, 2000, 2450, 3000, 3001 give the runs {2000, 2000}, {2450} and {3000, 3001}:
    // solid things never share a batch across places, while sorted ones may.
    for (std::size_t first = 0; first < entries.size();)
    {
        std::size_t end = first;
        while (end < entries.size() && (place(entries[end]) == place(entries[first]) ||
                                        (isSorted(entries[end]) && isSorted(entries[first]))))
        {
            ++end;
        }
        const std::size_t firstBatch = batches.size();
        Join(std::span(entries).subspan(first, end - first));
        if (entries[first].queue < firstSortedQueue)
        {
            // Only the batches of this run are moved. Their ranges stay right, because the
            // instances and the stream are not reordered.
            std::stable_sort(batches.begin() + static_cast<std::ptrdiff_t>(firstBatch),
                             batches.end(),
                             [](const Batch& a, const Batch& b) { return a.reach < b.reach; });
        }
        first = end;
    }
}

void Batches::BuildShadow(const DrawList& list)
{
    Clear();
    for (const DrawList::Item& item : list.Items())
    {
        Surface surface;
        const Shader& shader = Look(item).GetShader();
        if (!shader.writesDepth)
        {
            continue; // light falls through
        }
        // With null for one-sided shaders, things of different materials have equal surfaces and
        // can share a call. The pointer is kept where both sides count.
        surface.shader = shader.isTwoSided ? &shader : nullptr;
        surface.isMirrored = IsMirrored(item);
        entries.push_back({&item, surface, Colour::White(), GroupOf(surface, item), 0});
    }
    // Needed only to bring equal groups together, so the order among equals does not matter here.
    std::sort(entries.begin(), entries.end(),
              [](const Entry& a, const Entry& b) { return a.group < b.group; });
    Join(entries);
}

// Needs equal things to be neighbours, as the callers' sorting arranges. It takes one run of
// copies at a time and sends it whole either to AddInstances or to the stream.
void Batches::Join(std::span<const Entry> sorted)
{
    // A batch of the stream goes on for as long as only small things with its surface follow.
    bool isStreaming = false;
    for (std::size_t first = 0; first < sorted.size();)
    {
        const Entry& entry = sorted[first];
        std::size_t end = first + 1;
        // Compares the things themselves and not their groups, so two that share a key by chance
        // are not mixed up.
        while (end < sorted.size() && sorted[end].item->mesh == entry.item->mesh &&
               sorted[end].item->part == entry.item->part && sorted[end].surface == entry.surface)
        {
            ++end;
        }

        // Sprites change all the time, and they lie between each other: one stream suits them all.
        const bool isSprite = entry.surface.shader != nullptr && entry.surface.shader->hasLetters;
        // Three copies of a mesh with 100 vertices go into the stream, but four get a call of
        // their own. Light-mapped meshes count as large because the placement of the map is held
        // per instance, and the stream has just one.
        const bool isSmall =
            isSprite || (entry.item->mesh->VertexCount() <= smallMesh &&
                         entry.surface.lightmap == nullptr && end - first < worthInstancing);
        // Skinned things go into the stream whatever their size, since an instance holds a single
        // pose and no bones.
        if (!isSmall && entry.item->bones.empty())
        {
            AddInstances(sorted.subspan(first, end - first));
            isStreaming = false;
            first = end;
            continue;
        }
        Surface surface = entry.surface;
        surface.isMirrored = false; // the stream's triangles all run the right way round
        // The flag is checked first: it tells that there is a last batch and that it belongs to
        // the stream.
        if (!isStreaming || !(batches.back().surface == surface))
        {
            Batch& batch = batches.emplace_back();
            batch.surface = surface;
            batch.instanceCount = 1;
            batch.firstIndex = static_cast<int>(streamIndices.size());
            batch.reach = FarSide(*entry.item);
            isStreaming = true;
        }
        for (; first < end; ++first)
        {
            AddToStream(sorted[first]);
            batches.back().reach = std::min(batches.back().reach, FarSide(*sorted[first].item));
        }
        // Set anew after each run. A batch that starts at index 30 has 36 indices when the stream
        // has grown to 66, and 48 when it reaches 78.
        batches.back().indexCount =
            static_cast<int>(streamIndices.size()) - batches.back().firstIndex;
    }
}

// Expects at least one copy; the first supplies the surface, mesh and part for all. Colour, pose
// and light map placement may differ from copy to copy.
void Batches::AddInstances(std::span<const Entry> copies)
{
    Batch& batch = batches.emplace_back();
    batch.surface = copies.front().surface;
    batch.mesh = copies.front().item->mesh;
    batch.part = copies.front().item->part;
    batch.firstInstance = static_cast<int>(instances.size());
    batch.instanceCount = static_cast<int>(copies.size());
    batch.reach = FarSide(*copies.front().item);
    for (const Entry& entry : copies)
    {
        Instance& instance = instances.emplace_back();
        for (int row = 0; row < 3; ++row)
        {
            for (int column = 0; column < 4; ++column)
            {
                instance.pose[row][column] = entry.item->pose.At(row, column);
            }
        }
        instance.colour = entry.colour;
        instance.lightmapPlacement = entry.item->renderer->lightmapScaleOffset;
        batch.reach = std::min(batch.reach, FarSide(*entry.item));
    }
}

// Writes the thing into the stream in world space with its colour multiplied in, because all of a
// stream batch shares one neutral instance.
void Batches::AddToStream(const Entry& entry)
{
    const DrawList::Item& item = *entry.item;
    const Mesh& mesh = *item.mesh;
    const std::size_t first = streamVertices.size();
    PackVertices(mesh, streamVertices);

    const bool hasNormals = mesh.Normals().size() == mesh.Vertices().size();
    // Without one set of weights per vertex, the thing is placed by its pose instead.
    const bool isSkinned = !item.bones.empty() && mesh.Weights().size() == mesh.Vertices().size();
    for (std::size_t index = 0; index < mesh.Vertices().size(); ++index)
    {
        PackedVertex& vertex = streamVertices[first + index];
        // Read from the mesh again, since the packed normal has already been rounded to bytes.
        const Vector3 normal = hasNormals ? mesh.Normals()[index] : Vector3::Up();
        if (isSkinned)
        {
            const BoneWeights& weights = mesh.Weights()[index];
            Vector3 position;
            Vector3 direction;
            // Sums what each bone makes of the vertex, by weight: x of 2 at 0.75 and 6 at 0.25
            // gives 3. The weights are taken as they are and should add up to 1. A negative bone
            // number becomes huge when converted and is skipped like any other that is out of
            // range. The vertex is overwritten only after the loop, as every slot needs the
            // original position.
            for (std::size_t slot = 0; slot < weights.bones.size(); ++slot)
            {
                const std::size_t bone = static_cast<std::size_t>(weights.bones[slot]);
                if (weights.weights[slot] > 0.0f && bone < item.bones.size())
                {
                    position += item.bones[bone].Point(vertex.position) * weights.weights[slot];
                    direction += item.bones[bone].Direction(normal) * weights.weights[slot];
                }
            }
            vertex.position = position;
            SetNormal(vertex, direction.Normalised());
        }
        else
        {
            vertex.position = item.pose.Point(vertex.position);
            SetNormal(vertex, item.pose.Direction(normal).Normalised());
        }
        const float colour[] = {entry.colour.r, entry.colour.g, entry.colour.b, entry.colour.a};
        for (std::size_t part = 0; part < vertex.colour.size(); ++part)
        {
            // The upper limit matters for colours brighter than 1: 200 * 1.5 would be 300, which
            // does not fit into a byte.
            vertex.colour[part] = static_cast<std::uint8_t>(std::lround(
                std::min(static_cast<float>(vertex.colour[part]) * colour[part], 255.0f)));
        }
    }

    const std::vector<int>& triangles = mesh.Triangles(item.part);
    const std::size_t firstIndex = streamIndices.size();
    for (const int corner : triangles)
    {
        // Corners count from the mesh's own first vertex, so they are shifted: corner 2 of a mesh
        // that starts at vertex 100 becomes 102.
        streamIndices.push_back(static_cast<std::uint32_t>(first) +
                                static_cast<std::uint32_t>(corner));
    }
    // Mirroring turns triangles round. Swapping two corners, (100, 101, 102) to (100, 102, 101),
    // turns them back, which lets Join clear the flag on the batch.
    if (entry.surface.isMirrored)
    {
        for (std::size_t index = firstIndex; index + 2 < streamIndices.size(); index += 3)
        {
            std::swap(streamIndices[index + 1], streamIndices[index + 2]);
        }
    }
}

} // namespace engine
