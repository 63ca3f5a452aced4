#include "game/app/ResourcesDataManager.h"

engine::Bytes ResourcesDataManager::ReadDataFile(const std::string& path) const
{
    const engine::Ref<BinaryDataObject> asset = engine::Resources::Load<BinaryDataObject>(path);
    return asset != nullptr ? asset->data : engine::Bytes();
}
