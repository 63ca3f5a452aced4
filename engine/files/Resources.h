#pragma once

#include "engine/core/Ref.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

namespace engine
{

/// Something that ships with the game and is loaded by path: a text, a texture, a sound, a settings
/// record. Assets live as long as the process and are compared by identity.
class Asset : public Referable
{
public:
    ~Asset() override;

    const std::string& Name() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }

private:
    std::string name;
};

/// The game's resources, by path without extension ("Audio/Music/menu"). A missing resource, or one
/// of another kind, is null.
class Resources
{
public:
    template <class T>
    static Ref<T> Load(std::string_view path)
    {
        return Ref<T>(static_cast<T*>(Load(typeid(T), path)));
    }

    /// All resources of a kind in a folder, by name.
    template <class T>
    static std::vector<Ref<T>> LoadFolder(std::string_view folder)
    {
        std::vector<Ref<T>> result;
        for (const std::string& path : List(typeid(T), folder))
        {
            result.push_back(Load<T>(path));
        }
        return result;
    }

    /// Makes an asset out of a file; throws what is wrong with it.
    using Reader = std::function<std::unique_ptr<Asset>(const std::string& file)>;

    /// Says which files hold assets of a kind.
    template <class T>
    static void AddReader(std::vector<std::string> extensions, Reader reader)
    {
        AddReader(typeid(T), std::move(extensions), std::move(reader));
    }

    /// Puts an asset where a resource of that path would be; for tests and for what is made at run
    /// time.
    template <class T>
    static Ref<T> Provide(std::string_view path, std::unique_ptr<T> asset)
    {
        return Ref<T>(static_cast<T*>(Provide(typeid(T), path, std::move(asset))));
    }

    /// What a damaged asset of this kind is replaced by, and a missing one where a scene names it;
    /// null unless one was set.
    template <class T>
    static Ref<T> StandIn()
    {
        return Ref<T>(static_cast<T*>(StandIn(typeid(T))));
    }

    template <class T>
    static void SetStandIn(std::unique_ptr<T> asset)
    {
        SetStandIn(typeid(T), std::move(asset));
    }

    /// The folders that are searched, the first match wins.
    static void SetFolders(std::vector<std::string> folders);
    static const std::vector<std::string>& Folders();

    /// The file of a resource with one of the given extensions; none when there is no such file, or
    /// when the path would leave the resource folders.
    static std::optional<std::string> FindFile(std::string_view path,
                                               const std::vector<std::string>& extensions);

private:
    static Asset* Load(std::type_index kind, std::string_view path);
    static std::vector<std::string> List(std::type_index kind, std::string_view folder);
    static void AddReader(std::type_index kind, std::vector<std::string> extensions, Reader reader);
    static Asset* Provide(std::type_index kind, std::string_view path,
                          std::unique_ptr<Asset> asset);
    static Asset* StandIn(std::type_index kind);
    static void SetStandIn(std::type_index kind, std::unique_ptr<Asset> asset);
};

/// A text file among the resources.
class TextAsset final : public Asset
{
public:
    explicit TextAsset(std::string newText) : text(std::move(newText)) {}

    const std::string& Text() const { return text; }

private:
    std::string text;
};

} // namespace engine
