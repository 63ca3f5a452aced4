#pragma once

#include "engine/core/Event.h"
#include "engine/render/Texture.h"
#include "sdk/config/AbstractManager.h"

#include <map>
#include <memory>
#include <string>

/// The pools of `PMResourcesManager`.
enum class PMResourceType
{
    bubbles = 0,
    resources = 1,
};

/// Holds pictures by tag, in memory only. Applications still use it; the SDK itself has
/// `PMNewResourceManager`.
class PMResourcesManager final : public AbstractManager
{
public:
    static void Describe(engine::TypeBuilder<PMResourcesManager>& type);

    /// Made at first use.
    static PMResourcesManager& Instance() { return Initialize<PMResourcesManager>(); }

    using ResourceLoaded = engine::Event<PMResourceType, const std::string& /*tag*/>;
    static inline ResourceLoaded PMResorcesLoadedEvent;
    static inline ResourceLoaded FailToLoadUrlPMResourceEvent;
    static inline ResourceLoaded
        FailToLoadPMResourceEvent; ///< no such resource ships with the game

    /// Null when the pool has none.
    engine::Ref<engine::Texture> GetResource(PMResourceType type, const std::string& tag) const;
    bool HaveResource(PMResourceType type, const std::string& tag) const
    {
        return GetResource(type, tag) != nullptr;
    }

    void ClearResource(PMResourceType type, const std::string& tag);
    void ClearResources(PMResourceType type);
    void ClearResources();

    /// Fill a tag, unless it is filled already; an event follows.
    void TryLoadResourceFromUrl(PMResourceType type, const std::string& tag,
                                const std::string& url);
    void TryLoadResourceFromPath(PMResourceType type, const std::string& tag,
                                 const std::string& path);

private:
    struct Entry
    {
        engine::Ref<engine::Texture> texture;
        std::unique_ptr<engine::Texture> owned; ///< null for what ships with the game
    };

    engine::Routine LoadResource(PMResourceType type, std::string tag, std::string url);

    std::map<PMResourceType, std::map<std::string, Entry>> pools;
};
