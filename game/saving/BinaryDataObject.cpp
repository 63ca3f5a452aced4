/*
 * Makes files ending in .document or .xml load as assets that keep the file's bytes as read, still
 * undecoded.
 */
#include "game/saving/BinaryDataObject.h"

#include "engine/files/Files.h"

void BinaryDataObject::AddReader()
{
    engine::Resources::AddReader<BinaryDataObject>(
        {".document", ".xml"}, [](const std::string& file) {
            auto asset = std::make_unique<BinaryDataObject>();
            asset->data = engine::ReadFile(file);
            return asset;
        });
}
