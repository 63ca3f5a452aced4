#pragma once

#include "engine/core/Event.h"
#include "engine/render/Texture.h"
#include "sdk/config/AbstractManager.h"
#include "sdk/config/storage/PMResourcesInfo.h"

#include <deque>
#include <map>
#include <memory>
#include <string>

/// Keeps the pictures of promotions by tag: downloads them one at a time, in the background or on
/// demand, stores them on the device, and holds those in memory that somebody uses.
class PMNewResourceManager final : public AbstractManager
{
public:
    static void Describe(engine::TypeBuilder<PMNewResourceManager>& type);

    /// Made at first use.
    static PMNewResourceManager& Instance() { return Initialize<PMNewResourceManager>(); }

    /// The answers to `LoadResource`, for everybody.
    static inline engine::Event<engine::Ref<engine::Texture>, const std::string& /*tag*/>
        ResourceLoadedEvent;
    static inline engine::Event<const std::string& /*tag*/> FailToLoadResourceEvent;

    // --- Registering; refused for a tag that is in use, or that can name no file

    void AddResourceFromVantor(PMNResourceType type, const std::string& tag,
                               const std::string& resourcePath);

    /// False when it was refused.
    bool AddResourceFromInternet(PMNResourceType type, const std::string& tag,
                                 const std::string& url, bool reloadIfExist);

    /// Stores a picture that exists already.
    void AddResourceAsObject(const std::string& tag, const engine::Texture& texture);
    void DeleteResource(const std::string& tag);
    bool IsReourceExist(const std::string& tag) const { return info.resources.Contains(tag); }

    // --- Using; each load that has not failed needs a release, also one that is under way

    /// Loads what is on the device, and downloads what is not: before everything that nobody waits
    /// for, and after or before earlier demands.
    void LoadResource(const std::string& tag, bool useFIFO = true);

    /// Null unless it is at hand; no event follows.
    engine::Ref<engine::Texture> TryGetLoadedResource(const std::string& tag);
    void ReleaseResource(const std::string& tag);
    bool IsResourceLoaded(const std::string& tag) const { return held.contains(tag); }

    bool ChacheOnlyOnDemand() const { return info.cacheOnlyOnDemand; }
    void SetChacheOnlyOnDemand(bool on);

    void OnCreate() override;
    void OnFrame() override;

private:
    struct Held
    {
        engine::Ref<engine::Texture> texture;
        std::unique_ptr<engine::Texture> owned; ///< null for what lives elsewhere
        int holders = 0;
    };
    struct Waiting
    {
        std::string tag;
        int tryCount = 0;
    };

    /// False, with a line in the log, when the tag must not be registered now.
    bool CanRegister(const std::string& tag) const;
    void Register(const std::string& tag, PMResource resource);
    void Forget(const std::string& tag);
    void SerializeInfo();
    void KeepInMemory(const std::string& tag, const engine::Texture& texture,
                      const std::string& reason);
    std::string FileOf(const std::string& tag) const; ///< throws a FileError for an unsafe tag
    void DeleteFileOf(const std::string& tag) const;

    void HoldForDemands(const std::string& tag, std::unique_ptr<engine::Texture> texture);
    engine::Routine LoadTextureFromFile(std::string tag);
    void FailDemands(const std::string& tag);

    // --- Downloads
    void Enqueue(Waiting waiting); ///< behind all with as few failures
    void Demand(const std::string& tag, bool useFIFO);
    void RemoveFromQueue(const std::string& tag);
    void DownloadNextResource();
    void GoOnDownloading();
    engine::Routine DownloadResource(Waiting waiting, std::string url);
    void TakeDownload(const std::string& tag, std::unique_ptr<engine::Texture> texture,
                      const std::string& keepError);

    PMResourcesInfo info;
    bool isCatalogueOutdated = false; ///< on the device
    std::map<std::string, Held> held;

    /// Pictures that could not be written to the device.
    std::map<std::string, std::unique_ptr<engine::Texture>> resourcesLoadedInMemory;

    std::deque<Waiting> cachingQueue;   ///< the next one first
    std::map<std::string, int> demands; ///< how many wait for a picture
    std::string downloadingResource;    ///< tag; empty: nothing is on its way
    double nextTry = 0;                 ///< s since the start, of what has failed before
};
