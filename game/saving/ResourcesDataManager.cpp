/*
 * Loads a document as a BinaryDataObject resource and copies out its bytes, or gives empty bytes
 * without one.
 */
#include "game/saving/ResourcesDataManager.h"

#include "game/saving/BinaryDataObject.h"

engine::Bytes ResourcesDataManager::ReadDataFile(const std::string& path) const
{
    const engine::Ref<BinaryDataObject> asset = engine::Resources::Load<BinaryDataObject>(path);
    return asset != nullptr ? asset->data : engine::Bytes();
}
