#include "tools/build_places/SceneText.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

using namespace engine;

std::string ToJson(float value)
{
    // Millimetres are enough, and adding 0 makes one of the two zeros.
    return ToExactText(static_cast<float>(Round(static_cast<double>(value), 3)) + 0.0f);
}

std::string ToJson(const Vector3& value)
{
    return "[" + ToJson(value.x) + ", " + ToJson(value.y) + ", " + ToJson(value.z) + "]";
}

std::string ToJson(std::string_view text)
{
    return "\"" + Replace(Replace(text, "\\", "\\\\"), "\"", "\\\"") + "\"";
}

SceneText& SceneText::At(const Vector3& position, float heading, float size)
{
    Set("position", ToJson(position));
    if (heading != 0.0f)
    {
        Set("rotation", ToJson(Vector3{0.0f, heading, 0.0f}));
    }
    if (size != 1.0f)
    {
        Set("scale", ToJson(Vector3::One() * size));
    }
    return *this;
}

SceneText& SceneText::AddComponent(std::string_view type, std::string_view fields)
{
    components.push_back("{\"type\": " + ToJson(type) + (fields.empty() ? "" : ", ") +
                         std::string(fields) + "}");
    return *this;
}

SceneText& SceneText::AddChild(const SceneText& child)
{
    children.push_back(child.ToText());
    return *this;
}

std::string SceneText::ToText() const
{
    std::vector<std::string> parts;
    for (const auto& [name, json] : members)
    {
        parts.push_back(ToJson(name) + ": " + json);
    }
    if (!components.empty())
    {
        parts.push_back("\"components\": [" + Join(components, ", ") + "]");
    }
    if (!children.empty())
    {
        parts.push_back("\"children\": [\n" + Join(children, ",\n") + "]");
    }
    return "{" + Join(parts, ", ") + "}";
}
