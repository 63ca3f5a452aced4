#include "engine/files/Resources.h"

#include "engine/core/Log.h"
#include "engine/core/OnePerWorld.h"
#include "engine/files/Files.h"

#include <algorithm>
#include <map>
#include <unordered_map>

namespace engine
{

namespace
{

struct Kind
{
    std::vector<std::string> extensions;
    Resources::Reader reader;
    std::vector<std::unique_ptr<Asset>> assets;
    Asset* standIn = nullptr;

    Asset* Keep(std::unique_ptr<Asset> asset)
    {
        // Growing the vector moves the owning pointers but not the assets, so the raw pointer
        // handed out here stays valid. Null is not stored.
        return asset != nullptr ? assets.emplace_back(std::move(asset)).get() : nullptr;
    }
};

std::unique_ptr<Asset> ReadText(const std::string& file)
{
    return std::make_unique<TextAsset>(ReadTextFile(file));
}

/// Assets live as long as the process, since statics and settings refer to them.
std::map<std::type_index, Kind>& Kinds()
{
    // The map is allocated and not deleted, so destructors of statics can still use assets at
    // exit. Its entries keep their addresses when kinds are added.
    static auto* kinds = [] {
        auto* made = new std::map<std::type_index, Kind>;
        Kind& text = (*made)[typeid(TextAsset)];
        text.extensions = {".txt", ".xml", ".json", ".csv"};
        text.reader = &ReadText;
        return made;
    }();
    return *kinds;
}

/// Where one game looks, and what it has found there.
struct Library
{
    std::vector<std::string> folders;
    std::map<std::type_index, std::unordered_map<std::string, Asset*>>
        loaded; ///< by path; null for what is missing
};

Library& Current()
{
    return OnePerWorld([] { return new Library; });
}

} // namespace

Asset::~Asset() = default;

void Resources::SetFolders(std::vector<std::string> folders)
{
    Current().folders = std::move(folders);
}

const std::vector<std::string>& Resources::Folders()
{
    return Current().folders;
}

std::optional<std::string> Resources::FindFile(std::string_view path,
                                               const std::vector<std::string>& extensions)
{
    // An error ends the whole search: folders after the one that threw are not tried.
    try
    {
        for (const std::string& folder : Current().folders)
        {
            const std::string file = PathInside(folder, path);
            // The folder counts before the extension: for .txt and .xml, an .xml in the first
            // folder wins over a .txt in the second.
            for (const std::string& extension : extensions)
            {
                if (FileExists(file + extension))
                {
                    return file + extension;
                }
            }
        }
    }
    catch (const FileError& error)
    {
        LogError(error.what());
    }
    return std::nullopt;
}

Asset* Resources::Load(std::type_index kind, std::string_view path)
{
    const auto known = Kinds().find(kind);
    if (known == Kinds().end())
    {
        return nullptr;
    }
    const std::string key(path);
    auto& loaded = Current().loaded[kind];
    if (const auto found = loaded.find(key); found != loaded.end())
    {
        return found->second;
    }
    Asset* asset = nullptr;
    if (const std::optional<std::string> file = FindFile(path, known->second.extensions))
    {
        try
        {
            asset = known->second.Keep(known->second.reader(*file));
        }
        catch (const std::exception& error)
        {
            LogError("cannot load " + *file + ": " + error.what());
            asset = known->second.standIn;
        }
    }
    // "Audio/Music/menu" has its last slash at 11, so the name is "menu". Without a slash, npos +
    // 1 wraps to 0 and the whole path is the name.
    if (asset != nullptr && asset->Name().empty())
    {
        asset->SetName(key.substr(key.find_last_of('/') + 1));
    }
    // Looked up afresh, so it does not matter if the reader loaded other resources and the table
    // grew meanwhile.
    return loaded[key] = asset;
}

std::vector<std::string> Resources::List(std::type_index kind, std::string_view folder)
{
    std::vector<std::string> paths;
    const auto known = Kinds().find(kind);
    if (known == Kinds().end())
    {
        return paths;
    }
    for (const std::string& searched : Current().folders)
    {
        const std::string place = PathInside(searched, folder);
        if (!FolderExists(place))
        {
            continue;
        }
        for (const std::string& file : ListFiles(place))
        {
            for (const std::string& extension : known->second.extensions)
            {
                if (file.ends_with(extension))
                {
                    paths.push_back(std::string(folder) + "/" +
                                    file.substr(0, file.size() - extension.size()));
                    break;
                }
            }
        }
    }
    // Unique removes only neighbours that are equal, so sorting must come first. A path found in
    // two folders, or with two extensions, is then listed once.
    std::sort(paths.begin(), paths.end());
    paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
    return paths;
}

void Resources::AddReader(std::type_index kind, std::vector<std::string> extensions, Reader reader)
{
    Kind& entry = Kinds()[kind];
    entry.extensions = std::move(extensions);
    entry.reader = std::move(reader);
}

Asset* Resources::Provide(std::type_index kind, std::string_view path, std::unique_ptr<Asset> asset)
{
    // An asset replaced here is still owned by its kind, so older references to it hold. Null
    // makes the path count as missing.
    return Current().loaded[kind][std::string(path)] = Kinds()[kind].Keep(std::move(asset));
}

Asset* Resources::StandIn(std::type_index kind)
{
    return Kinds()[kind].standIn;
}

void Resources::SetStandIn(std::type_index kind, std::unique_ptr<Asset> asset)
{
    Kind& entry = Kinds()[kind];
    entry.standIn = entry.Keep(std::move(asset));
}

} // namespace engine
