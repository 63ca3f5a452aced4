#pragma once

#include "engine/files/Resources.h"
#include "engine/render/GpuCopy.h"
#include "engine/render/Properties.h"

#include <string>
#include <string_view>

namespace engine
{

template <class T>
class TypeBuilder;

/// How a surface answers to light.
enum class Lighting
{
    Lit,   ///< sun, ambient colours, point lights and shadow
    Unlit, ///< its own colour only
    Sky,   ///< drawn behind everything: a gradient with the sun in it
    Water  ///< like Lit, with small waves and the sky's reflection
};
void Describe(TypeBuilder<Lighting>& type);

/// How a surface mixes with what lies behind it.
enum class Blending
{
    Opaque,
    Cutout, ///< opaque, with holes where the texture is
    Alpha,  ///< by its opacity
    Add     ///< brightens what lies behind
};
void Describe(TypeBuilder<Blending>& type);

/// Places in the order of drawing.
struct RenderQueue
{
    static constexpr int background = 1000;
    static constexpr int geometry = 2000;
    static constexpr int cutout = 2450;
    static constexpr int transparent = 3000;
    static constexpr int overlay = 4000;
};

/// How surfaces are drawn. Materials name a shader and set its properties.
class Shader final : public Asset
{
public:
    /// A shader by name, as "Transparent/Diffuse". The engine brings its own; others stand in
    /// content/Shaders. A missing one gives one logged error and a stand-in that nobody overlooks.
    static Ref<Shader> Find(std::string_view name);

    /// With the place in the order of drawing that its blending needs.
    explicit Shader(Lighting newLighting = Lighting::Lit, Blending newBlending = Blending::Opaque);

    Lighting lighting;
    Blending blending;
    bool isTwoSided = false;
    bool writesDepth = true;
    bool testsDepth = true;
    int renderQueue = RenderQueue::geometry;

    /// Its textures hold letters beside pictures, see SpriteShape::Corner::ink; the second texture
    /// coordinates tell which is which.
    bool hasLetters = false;

    /// The properties it knows, with the values that hold where a material sets none.
    Properties properties;

    static void Describe(TypeBuilder<Shader>& type);
};

} // namespace engine
