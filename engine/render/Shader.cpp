#include "engine/render/Shader.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Texture.h"

#include <map>

namespace engine
{

namespace
{

using ShaderTable = std::map<std::string, std::unique_ptr<Shader>, std::less<>>;

// A shader already in the table under this name is destroyed by the assignment, so references to
// it end there. The returned reference stays good while the table grows, because the shader lives
// on the heap behind its pointer.
Shader& Add(ShaderTable& table, const std::string& name, Lighting lighting, Blending blending)
{
    auto shader = std::make_unique<Shader>(lighting, blending);
    shader->SetName(name);
    shader->properties.SetColour("_Color", Colour::White());
    shader->properties.SetTexture("_MainTex", nullptr);
    return *(table[name] = std::move(shader));
}

/// The shaders that need no file.
ShaderTable& OwnShaders()
{
    // The table is not deleted, so its shaders can still be used while other static objects are
    // destroyed at the end of the program.
    static auto* shaders = [] {
        auto* table = new ShaderTable;
        Add(*table, "Standard", Lighting::Lit, Blending::Opaque).properties.SetInt("_Mode", 0);
        Add(*table, "Cutout", Lighting::Lit, Blending::Cutout).isTwoSided = true;
        Add(*table, "Transparent/Diffuse", Lighting::Lit, Blending::Alpha);
        Add(*table, "Unlit", Lighting::Unlit, Blending::Opaque);
        for (const auto& [name, blending] : {std::pair("Unlit/Transparent", Blending::Alpha),
                                             std::pair("Unlit/Additive", Blending::Add)})
        {
            Shader& shader = Add(*table, name, Lighting::Unlit, blending);
            shader.isTwoSided = true;
            shader.properties.SetColour("_TintColor", Colour::White());
        }
        Shader& sprite = Add(*table, "Sprite", Lighting::Unlit, Blending::Alpha);
        sprite.isTwoSided = true;
        sprite.hasLetters = true;
        sprite.properties.SetTexture("_AlphaTex", nullptr);
        sprite.properties.SetInt("_HasAlphaChannel", 1);
        Add(*table, "2D/UnlitAlpha Opacity", Lighting::Unlit, Blending::Alpha).isTwoSided = true;
        Shader& lines = Add(*table, "Hidden/Internal-Colored", Lighting::Unlit, Blending::Alpha);
        lines.isTwoSided = true;
        lines.testsDepth = false;
        // Takes the place of the 3000 that the constructor chose for Alpha.
        lines.renderQueue = RenderQueue::overlay;
        Add(*table, "Lamp", Lighting::Unlit, Blending::Opaque)
            .properties.SetFloat("_Intensity", 1.0f);
        Add(*table, "Water", Lighting::Water, Blending::Opaque);
        Shader& sky = Add(*table, "Sky", Lighting::Sky, Blending::Opaque);
        sky.properties.SetColour("_Tint", Colour::White());
        sky.properties.SetFloat("_Exposure", 1.0f);
        return table;
    }();
    return *shaders;
}

/// Pink, and always bright.
Ref<Shader> StandIn(std::string_view name)
{
    Shader& shader = Add(OwnShaders(), std::string(name), Lighting::Unlit, Blending::Opaque);
    shader.properties.SetColour("_Color", {1.0f, 0.0f, 1.0f, 1.0f});
    return &shader;
}

} // namespace

void Describe(TypeBuilder<Lighting>& type)
{
    type.Value("Lit", Lighting::Lit)
        .Value("Unlit", Lighting::Unlit)
        .Value("Sky", Lighting::Sky)
        .Value("Water", Lighting::Water);
}

void Describe(TypeBuilder<Blending>& type)
{
    type.Value("Opaque", Blending::Opaque)
        .Value("Cutout", Blending::Cutout)
        .Value("Alpha", Blending::Alpha)
        .Value("Add", Blending::Add);
}

void Shader::Describe(TypeBuilder<Shader>& type)
{
    type.Field("lighting", &Shader::lighting)
        .Field("blending", &Shader::blending)
        .Field("isTwoSided", &Shader::isTwoSided)
        .Field("writesDepth", &Shader::writesDepth)
        .Field("testsDepth", &Shader::testsDepth)
        .Field("renderQueue", &Shader::renderQueue);
}

Shader::Shader(Lighting newLighting, Blending newBlending)
    : lighting(newLighting),
      blending(newBlending)
{
    // Surfaces that let the background through must not hide what is drawn after them, so they
    // write no depth and come at 3000. Cutout still writes depth and only moves to 2450; Opaque
    // keeps the defaults. A later change of the blending leaves both fields as they are.
    if (blending == Blending::Alpha || blending == Blending::Add)
    {
        writesDepth = false;
        renderQueue = RenderQueue::transparent;
    }
    else if (blending == Blending::Cutout)
    {
        renderQueue = RenderQueue::cutout;
    }
}

Ref<Shader> Shader::Find(std::string_view name)
{
    if (const Ref<Shader> file = Resources::Load<Shader>("Shaders/" + std::string(name)))
    {
        return file;
    }
    const auto own = OwnShaders().find(name);
    if (own != OwnShaders().end())
    {
        return own->second.get();
    }
    LogError("there is no shader \"" + std::string(name) + "\"");
    return StandIn(name);
}

} // namespace engine
