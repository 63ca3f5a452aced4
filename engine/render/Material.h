#pragma once

#include "engine/files/Resources.h"
#include "engine/render/Properties.h"
#include "engine/render/Shader.h"

#include <string_view>

namespace engine
{

/// How things of one kind look: a shader with its colours, numbers and textures. Materials are
/// assets: a change shows on everything that shares them.
class Material final : public Asset, public Properties
{
public:
    explicit Material(Ref<engine::Shader> newShader);
    explicit Material(std::string_view shaderName = "Standard");

    /// What things look like that bring only their own colours, such as lines and smoke.
    static Ref<Material> Plain();

    Ref<engine::Shader> Shader() const { return shader; }
    void SetShader(Ref<engine::Shader> newShader) { shader = newShader; }

    /// Whether the shader knows the property.
    bool HasProperty(PropertyId id) const;

    /// The values that hold, be they the material's own or the shader's.
    engine::Colour Colour(PropertyId id) const;
    float Float(PropertyId id) const { return Value(id).value.x; }
    int Int(PropertyId id) const { return static_cast<int>(Float(id)); }
    Vector4 Vector(PropertyId id) const { return Value(id).value; }
    Ref<engine::Texture> Texture(PropertyId id) const { return Value(id).texture; }
    Vector2 TextureOffset(PropertyId id) const;
    Vector2 TextureScale(PropertyId id) const;

    static const PropertyId colourId;      ///< "_Color"
    static const PropertyId mainTextureId; ///< "_MainTex"

    /// The same for these two.
    engine::Colour Colour() const;
    void SetColour(const engine::Colour& colour);
    using Properties::SetColour;
    Ref<engine::Texture> MainTexture() const;
    void SetMainTexture(Ref<engine::Texture> texture);

    /// When it is drawn: lower numbers first; from transparent on, far things before near ones.
    int RenderQueue() const;

    /// -1 goes back to the shader's own.
    void SetRenderQueue(int queue) { renderQueue = queue; }

    /// Made for one renderer, and gone with it.
    bool isOwnCopy = false;

private:
    const Entry& Value(PropertyId id) const;

    Ref<engine::Shader> shader;
    int renderQueue = -1;
};

} // namespace engine
