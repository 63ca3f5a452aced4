/*
 * Fills pools of textures by tag, from the game's resources or from the web, and reports the
 * outcome through static events. A path is loaded within the call, so its event comes before the
 * call returns; an address that is not yet held starts a routine that answers later. Entries from
 * the web own their texture, so clearing one destroys the picture, while entries from a path
 * merely refer to theirs.
 */
#include "sdk/config/storage/PMResourcesManager.h"

#include "engine/core/Log.h"
#include "engine/files/Resources.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/storage/PictureDownload.h"
#include "sdk/core/PluginManager.h"

using namespace engine;

void PMResourcesManager::Describe(TypeBuilder<PMResourcesManager>& type)
{
    type.Base<AbstractManager>();
}

Ref<Texture> PMResourcesManager::GetResource(PMResourceType type, const std::string& tag) const
{
    const auto pool = pools.find(type);
    if (pool == pools.end())
    {
        return nullptr;
    }
    const auto entry = pool->second.find(tag);
    return entry != pool->second.end() ? entry->second.texture : nullptr;
}

void PMResourcesManager::ClearResource(PMResourceType type, const std::string& tag)
{
    // A pool that does not exist yet is created empty here, which GetResource treats like a
    // missing one.
    pools[type].erase(tag);
}

void PMResourcesManager::ClearResources(PMResourceType type)
{
    pools.erase(type);
}

void PMResourcesManager::ClearResources()
{
    pools.clear();
}

void PMResourcesManager::TryLoadResourceFromPath(PMResourceType type, const std::string& tag,
                                                 const std::string& path)
{
    if (!HaveResource(type, tag))
    {
        const Ref<Texture> texture = Resources::Load<Texture>(path);
        if (texture == nullptr)
        {
            FailToLoadPMResourceEvent(type, tag);
            return;
        }
        pools[type][tag] = {texture, nullptr};
    }
    // This is also reached when the tag was filled before, so the caller gets its event either
    // way.
    PMResorcesLoadedEvent(type, tag);
}

void PMResourcesManager::TryLoadResourceFromUrl(PMResourceType type, const std::string& tag,
                                                const std::string& url)
{
    if (HaveResource(type, tag))
    {
        PMResorcesLoadedEvent(type, tag);
        return;
    }
    StartRoutine(LoadResource(type, tag, url));
}

// Tag and address are taken by value because the routine goes on after its caller has returned.
Routine PMResourcesManager::LoadResource(PMResourceType type, std::string tag, std::string url)
{
    ZQLogger::Info("DOwnload icon=", url);
    const auto download = PictureDownload::Start(url, {});
    co_await download;
    std::unique_ptr<Texture> texture = download->Take();
    if (texture == nullptr)
    {
        LogWarning("WARNING PMResourcesManager : problem with connections");
        FailToLoadUrlPMResourceEvent(type, tag);
    }
    else if (!HaveResource(type, tag)) // another download may have been faster
    {
        // The reference is taken first, as the move leaves the pointer empty. A slower download
        // for the same tag never gets here: its picture is dropped without an event.
        const Ref<Texture> loaded = texture.get();
        pools[type][tag] = {loaded, std::move(texture)};
        PMResorcesLoadedEvent(type, tag);
    }
}
