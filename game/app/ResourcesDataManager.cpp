/*
 * Fetches the raw bytes of a stored asset by path; a path that yields no asset gives an empty
 * result.
 */
#include "game/app/ResourcesDataManager.h"

#include "game/app/BinaryDataObject.h"

engine::Bytes ResourcesDataManager::ReadDataFile(const std::string& path) const
{
    const engine::Ref<BinaryDataObject> asset = engine::Resources::Load<BinaryDataObject>(path);
    return asset != nullptr ? asset->data : engine::Bytes();
}
