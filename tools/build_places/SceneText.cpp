/*
 * Writes values and scene objects as JSON text. An object keeps its members and components until
 * ToText, but a child becomes text as it is added, so later changes to that child do not reach its
 * parent. Members are appended without a look at earlier ones: calling At twice would write the
 * position twice.
 */
#include "tools/build_places/SceneText.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

using namespace engine;

// So -0.0004 rounds to -0 and comes out as 0, and 1.23456 becomes 1.235.
std::string ToJson(float value)
{
    // Millimetres are enough, and adding 0 makes one of the two zeros.
    return ToExactText(static_cast<float>(Round(static_cast<double>(value), 3)) + 0.0f);
}

std::string ToJson(bool value)
{
    return value ? "true" : "false";
}

std::string ToJson(const Vector2& value)
{
    return ToJson(std::vector<float>{value.x, value.y});
}

std::string ToJson(const Vector3& value)
{
    return ToJson(std::vector<float>{value.x, value.y, value.z});
}

std::string ToJson(std::string_view text)
{
    // Backslashes go first, or those added before quotes would be doubled.
    return "\"" + Replace(Replace(text, "\\", "\\\\"), "\"", "\\\"") + "\"";
}

std::string ToJson(const JsonObject& object)
{
    return "{" + object.Members() + "}";
}

SceneText& SceneText::OnLayer(std::string_view layer)
{
    members.Set("layer", layer);
    return *this;
}

SceneText& SceneText::At(const Vector3& position, float heading, float size)
{
    return At(position, Vector3{0.0f, heading, 0.0f}, size);
}

SceneText& SceneText::At(const Vector3& position, const Vector3& angles, float size)
{
    members.Set("position", position);
    if (angles != Vector3::Zero())
    {
        members.Set("rotation", angles);
    }
    if (size != 1.0f)
    {
        members.Set("scale", Vector3::One() * size);
    }
    return *this;
}

SceneText& SceneText::AddComponent(std::string_view type, const JsonObject& fields)
{
    // A copy, so that a caller can use the same fields for several components, as Template does
    // with its mesh.
    JsonObject component = fields;
    components.push_back(component.Set("type", type));
    return *this;
}

SceneText& SceneText::AddChild(const SceneText& child)
{
    children += children.empty() ? "\n" : ",\n";
    children += child.ToText();
    return *this;
}

std::string SceneText::ToText() const
{
    // The constructor has set a name, so the commas below have something before them.
    std::string text = "{" + members.Members();
    if (!components.empty())
    {
        text += ", \"components\": " + ToJson(components);
    }
    if (!children.empty())
    {
        text += ", \"children\": [" + children + "]";
    }
    return text + "}";
}
