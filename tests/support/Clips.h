#pragma once

#include "engine/files/Json.h"
#include "engine/files/Resources.h"

#include <memory>
#include <string>
#include <string_view>

/// Makes an animation clip or a state machine out of the JSON of its file, as a resource of that
/// path.
template <class T>
engine::Ref<T> ProvideJson(const std::string& path, std::string_view json)
{
    std::unique_ptr<T> asset = T::Read(engine::ParseJson(json, path));
    asset->SetName(path.substr(path.find_last_of('/') + 1));
    return engine::Resources::Provide<T>(path, std::move(asset));
}
