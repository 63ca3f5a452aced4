#pragma once

#include "engine/core/Vector.h"

#include <string>
#include <string_view>
#include <vector>

class JsonObject;

// Values as they stand in a scene file.
std::string ToJson(float value);
std::string ToJson(bool value);
std::string ToJson(const engine::Vector2& value);
std::string ToJson(const engine::Vector3& value);
std::string ToJson(std::string_view text);
std::string ToJson(const JsonObject& object);

/// Else a text would count as a flag.
inline std::string ToJson(const char* text)
{
    return ToJson(std::string_view(text));
}

template <class T>
std::string ToJson(const std::vector<T>& list)
{
    std::string text = "[";
    for (const T& value : list)
    {
        text += text.size() > 1 ? ", " : "";
        text += ToJson(value);
    }
    return text + "]";
}

/// Members and their values, in order.
class JsonObject
{
public:
    template <class T>
    JsonObject& Set(std::string_view name, const T& value)
    {
        text += text.empty() ? "" : ", ";
        text += ToJson(name);
        text += ": ";
        text += ToJson(value);
        return *this;
    }

    const std::string& Members() const { return text; }

private:
    std::string text;
};

/// An object of a scene file.
class SceneText
{
public:
    explicit SceneText(std::string_view name) { members.Set("name", name); }

    /// A copy of a template.
    SceneText(std::string_view name, std::string_view path) : SceneText(name)
    {
        members.Set("template", path);
    }

    SceneText& OnLayer(std::string_view layer);

    /// Where it stands; other values than the usual ones are written.
    SceneText& At(const engine::Vector3& position, float heading = 0.0f, float size = 1.0f);
    SceneText& At(const engine::Vector3& position, const engine::Vector3& angles, float size);

    SceneText& AddComponent(std::string_view type, const JsonObject& fields = {});
    SceneText& AddChild(const SceneText& child);

    std::string ToText() const;

private:
    JsonObject members;
    std::vector<JsonObject> components;
    std::string children;
};
