/*
 * Draws a glowing square that is turned to the camera and grows with its distance, so that it
 * looks equally large from everywhere. Draw works out the corners in world space on each call and
 * hands them to the draw list with a plain matrix. The glow texture and its material are made at
 * the first draw and shared by all flares, while each flare has its own mesh.
 */
#include "engine/render/LensFlare.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

namespace engine
{

namespace
{

/// Half its width at brightness 1, as a part of its distance.
constexpr float angularSize = 0.035f;

/// It lies so far before the lamp that the lamp itself does not hide it, m.
constexpr float before = 0.15f;

std::unique_ptr<Texture> MakeGlow()
{
    constexpr int size = 64;
    auto glow = std::make_unique<Texture>(size, size);
    for (int y = 0; y < size; ++y)
    {
        for (int x = 0; x < size; ++x)
        {
            const Vector2 place{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
            // Maps pixel centres to -1 to 1: the first column is at 0.5 / 32 - 1, about -0.98.
            const Vector2 way = place * (2.0f / size) - Vector2{1.0f, 1.0f};
            // Nothing is left at distance 1 from the middle, and the clamp keeps the corners
            // beyond it at 0. The cube below makes the edge soft: halfway out, 0.5 becomes an
            // opacity of 0.125.
            const float light = Clamp01(1.0f - way.Length());
            glow->SetPixel(x, y, {1.0f, 1.0f, 1.0f, light * light * light});
        }
    }
    glow->SetWrap(TextureWrap::Clamp);
    return glow;
}

/// One for all flares; it lives as long as the process.
Ref<Material> GlowMaterial()
{
    static auto* texture = MakeGlow().release();
    static auto* material = [] {
        auto* made = new Material("Unlit/Additive");
        made->SetMainTexture(texture);
        return made;
    }();
    return material;
}

} // namespace

void LensFlare::Describe(TypeBuilder<LensFlare>& type)
{
    type.Base<Renderer>()
        .Field("colour", &LensFlare::colour)
        .Field("brightness", &LensFlare::brightness);
}

engine::Bounds LensFlare::LocalBounds() const
{
    // Without brightness the bounds are the default ones.
    return brightness > 0.0f ? engine::Bounds{{}, {0.5f, 0.5f, 0.5f}} : engine::Bounds();
}

void LensFlare::Draw(DrawList& list)
{
    const engine::Transform& eye = list.Camera().Transform();
    const Vector3 place = Transform().Position();
    const float distance = Distance(place, eye.Position());
    // At 10 m and brightness 1 this is 0.35 m to each side; brightness 4 doubles it. The opacity
    // below is clamped, so above 1 only the size still grows.
    const float size = angularSize * distance * std::sqrt(brightness);
    const Vector3 right = eye.Right() * size;
    const Vector3 up = eye.Up() * size;
    const Vector3 centre = place + (eye.Position() - place).Normalised() * before;

    // The first draw takes triangles and texture coordinates from the quad. Later draws replace
    // only corners and colours, so the corners below must keep the quad's order.
    if (mesh.Triangles().empty())
    {
        mesh = *Mesh::Quad();
        SetSharedMaterial(GlowMaterial());
    }
    mesh.SetVertices(
        {centre - right - up, centre - right + up, centre + right + up, centre + right - up});
    const Colour light{colour.r, colour.g, colour.b, colour.a * Clamp01(brightness)};
    mesh.SetColours(std::vector<Colour>(4, light));
    list.Add(*this, mesh, Matrix());
}

} // namespace engine
