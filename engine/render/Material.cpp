/*
 * Answers what value a material has for a property: its own if it has set one, else the shader's
 * default, else an empty entry. The typed getters go through Value for this, except TextureScale,
 * which needs another fallback.
 */
#include "engine/render/Material.h"

#include "engine/render/Texture.h"

namespace engine
{

const PropertyId Material::colourId("_Color");
const PropertyId Material::mainTextureId("_MainTex");

Material::Material(Ref<engine::Shader> newShader) : shader(newShader) {}

Material::Material(std::string_view shaderName) : shader(engine::Shader::Find(shaderName)) {}

Ref<Material> Material::Plain()
{
    static auto* material = new Material("Unlit/Transparent");
    return material;
}

bool Material::HasProperty(PropertyId id) const
{
    // Asks the shader alone; a value set on the material does not make the property known.
    return shader != nullptr && shader->properties.Find(id) != nullptr;
}

const Properties::Entry& Material::Value(PropertyId id) const
{
    // Static because a reference to it is returned. It carries the colour's id whatever was asked
    // for.
    static const Entry unknown{colourId, {}, {}};
    const Entry* entry = Find(id);
    if (entry == nullptr && shader != nullptr)
    {
        entry = shader->properties.Find(id);
    }
    return entry != nullptr ? *entry : unknown;
}

engine::Colour Material::Colour(PropertyId id) const
{
    const Vector4& value = Value(id).value;
    return {value.x, value.y, value.z, value.w};
}

Vector2 Material::TextureOffset(PropertyId id) const
{
    // A placement keeps the scale in x and y and the offset in z and w.
    const Vector4 placement = Vector(id.Placement());
    return {placement.z, placement.w};
}

Vector2 Material::TextureScale(PropertyId id) const
{
    // Looks only at the material's own placement. Without one the scale is 1, so the texture keeps
    // its size.
    const Entry* placement = Find(id.Placement());
    return placement != nullptr ? Vector2{placement->value.x, placement->value.y}
                                : Vector2{1.0f, 1.0f};
}

engine::Colour Material::Colour() const
{
    return Colour(colourId);
}

void Material::SetColour(const engine::Colour& colour)
{
    SetColour(colourId, colour);
}

Ref<engine::Texture> Material::MainTexture() const
{
    return Texture(mainTextureId);
}

void Material::SetMainTexture(Ref<engine::Texture> texture)
{
    SetTexture(mainTextureId, texture);
}

int Material::RenderQueue() const
{
    // 0 is a valid queue of the material's own; only negative numbers fall through to the
    // shader's, or to geometry without a shader.
    if (renderQueue >= 0)
    {
        return renderQueue;
    }
    return shader != nullptr ? shader->renderQueue : engine::RenderQueue::geometry;
}

} // namespace engine
