/*
 * Builds materials and shaders from JSON files. Both readers first look up what the constructor
 * needs, then walk through the members of the file. ReadProperties takes the lists of colours,
 * numbers and textures for either of them and returns false for anything else, which its caller
 * then has to deal with. A material refuses such leftovers, while a shader passes them on to its
 * type description.
 */
#include "engine/render/MaterialReader.h"

#include "engine/core/TypeBuilder.h"
#include "engine/files/Json.h"
#include "engine/files/Palette.h"
#include "engine/render/Material.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"
#include "engine/scene/ValueReader.h"

namespace engine
{

namespace
{

/// Takes over a property list, if the member is one.
bool ReadProperties(const JsonMember& member, Properties& properties)
{
    if (member.name == "colours")
    {
        for (const JsonMember& colour : member.value.Object())
        {
            properties.SetColour(colour.name, Palette::Read(colour.value));
        }
        return true;
    }
    if (member.name == "numbers")
    {
        for (const JsonMember& number : member.value.Object())
        {
            properties.SetFloat(number.name, static_cast<float>(number.value.Number()));
        }
        return true;
    }
    if (member.name == "textures")
    {
        const ValueReader reader;
        for (const JsonMember& path : member.value.Object())
        {
            Ref<Texture> texture;
            // The reader works by type: it is told to expect a texture reference and fills in the
            // variable behind the pointer.
            reader.Read(path.value, TypeOf<Ref<Texture>>(), &texture);
            properties.SetTexture(path.name, texture);
        }
        return true;
    }
    return false;
}

} // namespace

std::unique_ptr<Material> ReadMaterial(const std::string& file)
{
    const JsonValue json = ReadJsonFile(file);
    const JsonValue* shader = json.Find("shader");
    // The shader is looked up before the walk, so its place in the file does not matter. Without
    // one the material uses "Standard".
    auto material = std::make_unique<Material>(shader != nullptr ? shader->Text() : "Standard");
    for (const JsonMember& member : json.Object())
    {
        if (member.name == "renderQueue")
        {
            material->SetRenderQueue(member.value.Int());
        }
        else if (member.name != "shader" && !ReadProperties(member, *material))
        {
            // Stops at unknown names, so a misspelt member is reported instead of being ignored.
            // "shader" gets past because it has been used above.
            throw member.value.Error("a material has no \"" + member.name + "\"");
        }
    }
    return material;
}

std::unique_ptr<Shader> ReadShader(const std::string& file)
{
    const JsonValue json = ReadJsonFile(file);
    const ValueReader reader;
    // The constructor wants the blending, so it is read ahead of the other members; without one
    // the shader is opaque.
    Blending blending = Blending::Opaque;
    if (const JsonValue* value = json.Find("blending"))
    {
        reader.Read(*value, TypeOf<Blending>(), &blending);
    }
    auto shader = std::make_unique<Shader>(Lighting::Lit, blending);
    for (const JsonMember& member : json.Object())
    {
        if (!ReadProperties(member, shader->properties))
        {
            // Unlike in ReadMaterial no name is left out, so "blending" comes through here a
            // second time with the same value.
            reader.ReadMember(member, TypeOf<Shader>(), shader.get());
        }
    }
    return shader;
}

} // namespace engine
