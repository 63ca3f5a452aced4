#pragma once

#include "engine/core/Type.h"
#include "engine/files/Resources.h"
#include "engine/scene/ValueReader.h"

#include <memory>
#include <string>

namespace engine
{

/// Reads a settings file into an asset; false when the file is meant for another class.
bool ReadDataAsset(const std::string& file, const Type& type, void* asset);

/// Lets resources of a described class derived from Asset be written by hand, as
/// "PATH.asset.json": {"type": "LevelHintAsset", "levelHints": [...]}.
template <class T>
void AddDataAssetReader()
{
    Resources::AddReader<T>({".asset.json"}, [](const std::string& file) -> std::unique_ptr<Asset> {
        auto asset = std::make_unique<T>();
        return ReadDataAsset(file, TypeOf<T>(), asset.get()) ? std::move(asset) : nullptr;
    });
}

} // namespace engine
