#pragma once

#include "engine/core/Vector.h"

#include <string>
#include <string_view>
#include <utility>
#include <vector>

/// A value of a scene file, written as text.
std::string ToJson(float value);
std::string ToJson(const engine::Vector3& value);
std::string ToJson(std::string_view text);

/// An object of a scene file. What isn't set isn't written.
class SceneText
{
public:
    explicit SceneText(std::string_view newName) { Set("name", ToJson(newName)); }

    /// Sets a member whose value is JSON already.
    SceneText& Set(std::string_view member, std::string json)
    {
        members.emplace_back(member, std::move(json));
        return *this;
    }

    SceneText& At(const engine::Vector3& position, float heading = 0.0f, float size = 1.0f);

    /// @param fields JSON members, "\"mesh\": \"Meshes/Tree\""
    SceneText& AddComponent(std::string_view type, std::string_view fields = "");

    SceneText& AddChild(const SceneText& child);

    std::string ToText() const;

private:
    std::vector<std::pair<std::string, std::string>> members;
    std::vector<std::string> components;
    std::vector<std::string> children;
};
