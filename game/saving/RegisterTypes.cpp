/*
 * Registers two preference enums and StorageWarning under one module name.
 */
#include "game/saving/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/saving/BinaryDataObject.h"
#include "game/saving/PrefNames.h"
#include "game/saving/PrefNamesInt.h"
#include "game/saving/StorageWarning.h"

void RegisterSavingTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    types.Add<PrefNames>(module);
    types.Add<PrefNamesInt>(module);
    types.Add<StorageWarning>(module);

    // Documents are assets, found by file extension, so they need a reader here instead of a type
    // entry.
    BinaryDataObject::AddReader();
}
