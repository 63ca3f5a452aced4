/*
 * Fills an asset from a JSON file whose "type" entry must give the full or short name of the
 * class; otherwise the asset stays untouched.
 */
#include "engine/scene/DataAsset.h"

#include "engine/core/TypeBuilder.h"

namespace engine
{

bool ReadDataAsset(const std::string& file, const Type& type, void* asset)
{
    const JsonValue json = ReadJsonFile(file);
    const std::string& name = json.At("type").Text();
    if (name != type.FullName() && name != type.Name())
    {
        return false;
    }
    const ValueReader reader;
    for (const JsonMember& member : json.Object())
    {
        // The class name is no member of the asset.
        if (member.name != "type")
        {
            reader.ReadMember(member, type, asset);
        }
    }
    return true;
}

} // namespace engine
