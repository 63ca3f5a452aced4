/*
 * Keeps a catalogue of resources by tag, downloads pictures into a folder one at a time, and hands
 * out textures while counting who holds them. A web resource is registered and queued, and becomes
 * a file entry once its download succeeds. LoadResource answers at once if the texture is at hand;
 * otherwise it counts a demand, which turns into a holder when the texture arrives or ends in a
 * failure event. ReleaseResource gives back either one, so each successful request needs one
 * release. Changes to the catalogue only set a flag, and the next frame writes them in the
 * background.
 */
#include "sdk/config/storage/PMNewResourceManager.h"

#include "engine/core/Background.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Resources.h"
#include "engine/net/HttpClient.h"
#include "engine/scene/World.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/storage/PictureDownload.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

using namespace engine;

namespace
{

constexpr const char* catalogueName = "resourcesInfo";
constexpr double waitAfterFailure = 30; ///< s, and as long again with each further one
constexpr int longestWait = 10;         ///< times as long

std::string CacheFolder()
{
    return Folders::Current().persistent + "/PMResources";
}

std::string CatalogueFile()
{
    return CacheFolder() + "/" + catalogueName;
}

void Note(const std::string& tag, const char* message)
{
    ZQLogger::Info("PMNewResourcesManager RESOURCE ", tag, message);
}

} // namespace

void PMNewResourceManager::Describe(TypeBuilder<PMNewResourceManager>& type)
{
    type.Base<AbstractManager>();
}

void PMNewResourceManager::OnCreate()
{
    if (!FileExists(CatalogueFile()))
    {
        return;
    }
    try
    {
        // The assignment happens only after the whole catalogue has been read, so an error leaves
        // the info as it was.
        info = PMResourcesInfo::Deserialize(CatalogueFile());
    }
    catch (const std::exception& error)
    {
        LogInfo(std::string("Exception during deserialize and load ") + error.what());
        info.cacheOnlyOnDemand = false;
    }
    for (const auto& [tag, resource] : info.resources)
    {
        // The queue itself is not stored but rebuilt from the entries that are still web
        // addresses; finished downloads have become files. Earlier failures are forgotten, as each
        // starts with a count of 0.
        if (resource.place == PMNResourcePlace::url)
        {
            Enqueue({tag, 0});
        }
    }
    GoOnDownloading();
}

void PMNewResourceManager::OnFrame()
{
    if (isCatalogueOutdated)
    {
        SerializeInfo(); // once for all that a list has registered
    }
    // This is the path for pictures that nobody has asked for yet, and for those that wait after a
    // failure. Demanded ones are started by LoadResource without regard to the wait.
    const bool isDue = !info.cacheOnlyOnDemand && downloadingResource.empty() &&
                       !cachingQueue.empty() && Time::Real() >= nextTry;
    if (!isDue)
    {
        return;
    }
    // Set before the parameter is asked for, so while downloads are switched off it is looked up
    // every 30 s and not in each frame. A download that ends sets its own time.
    nextTry = Time::Real() + waitAfterFailure;
    // Only the word FALSE, in capitals or not, stops the automatic downloads; other texts leave
    // them on.
    if (ToUpper(PluginManager::GetRemoteParameter("PMNRM_AUTOMATIC_CACHE")) != "FALSE")
    {
        DownloadNextResource();
    }
}

void PMNewResourceManager::SetChacheOnlyOnDemand(bool on)
{
    info.cacheOnlyOnDemand = on;
    // Switching the restriction off can start a waiting download at once; switching it on does not
    // stop one that is running.
    GoOnDownloading();
}

// --- Registering

std::string PMNewResourceManager::FileOf(const std::string& tag) const
{
    return PathInside(CacheFolder(), tag);
}

bool PMNewResourceManager::CanRegister(const std::string& tag) const
{
    // Registering drops the old file or the texture in memory, so a tag with holders is refused,
    // unless it is the one being downloaded now.
    if (held.contains(tag) && tag != downloadingResource)
    {
        Note(tag, " IS IN USE, ADDING RESOURCE IMPOSSIBLE");
        return false;
    }
    // The catalogue lies in the same folder as the pictures, so a tag equal to its name would
    // overwrite it.
    try
    {
        // Tags come from outside. They are lines of the catalogue and names of files.
        if (!tag.empty() && tag.find_first_of("\r\n") == std::string::npos &&
            FileOf(tag) != CatalogueFile())
        {
            return true;
        }
    }
    catch (const FileError&)
    {
        // it leads out of the folder
    }
    Note(tag, " HAS A TAG THAT CAN NAME NO FILE");
    return false;
}

void PMNewResourceManager::Register(const std::string& tag, PMResource resource)
{
    // Removes the old file and queue entry before the new entry takes the tag. Demands are left
    // alone, so those who wait go on waiting for the new resource.
    Forget(tag);
    info.resources.Set(tag, std::move(resource));
    isCatalogueOutdated = true;
}

void PMNewResourceManager::SerializeInfo()
{
    // Cleared before the write starts, so a change that comes while it runs leads to another
    // write.
    isCatalogueOutdated = false;
    // The background work gets its own copy of the catalogue, because the game may change the
    // original meanwhile.
    RunInBackground([catalogue = info, file = CatalogueFile()] {
        try
        {
            catalogue.Serialize(file);
        }
        catch (const FileError& error)
        {
            LogWarning(std::string("ERROR WHILE RESOURCES SERIALIZATION ") + error.what());
        }
    });
}

void PMNewResourceManager::AddResourceFromVantor(PMNResourceType type, const std::string& tag,
                                                 const std::string& resourcePath)
{
    if (CanRegister(tag))
    {
        Register(tag, {type, PMNResourcePlace::vantor_resource, resourcePath});
    }
}

bool PMNewResourceManager::AddResourceFromInternet(PMNResourceType type, const std::string& tag,
                                                   const std::string& url, bool reloadIfExist)
{
    if (!CanRegister(tag))
    {
        return false;
    }
    const PMResource* known = info.resources.Find(tag);
    // The same address again must not be registered anew: that would cost the entry its place in
    // the queue and its count of failures.
    if (known != nullptr && known->place == PMNResourcePlace::url && known->path == url)
    {
        GoOnDownloading(); // it waits for its turn, or is on its way
        return true;
    }
    // The entry alone is no proof. A picture that could not be loaded has had its file deleted
    // while its entry stayed, and registering it again must then download it.
    const bool isPresent = known != nullptr && known->place == PMNResourcePlace::normal_file &&
                           (resourcesLoadedInMemory.contains(tag) || FileExists(FileOf(tag)));
    if (isPresent && !reloadIfExist)
    {
        Note(tag, " IS EXIST AND NO NEED TO DOWNLOAD HIM AGAIN");
        return true;
    }
    // Checked only after the cases above, so a resource that is already here is confirmed whatever
    // the address looks like. A line break would split a line of the catalogue.
    if (!StringUtils::IsWebAddress(url) || url.find_first_of("\r\n") != std::string::npos)
    {
        Note(tag, " HAS NO WEB ADDRESS");
        return false;
    }
    Register(tag, {type, PMNResourcePlace::url, url});
    Enqueue({tag, 0});
    GoOnDownloading();
    return true;
}

void PMNewResourceManager::AddResourceAsObject(const std::string& tag, const Texture& texture)
{
    if (!CanRegister(tag))
    {
        return;
    }
    // Has to come before the file is written: Register deletes the file of an earlier entry with
    // this tag, which would be the new one.
    Register(tag, {PMNResourceType::texture, PMNResourcePlace::normal_file, "/" + tag});
    try
    {
        WriteFile(FileOf(tag), texture.ToPng());
    }
    catch (const FileError& error)
    {
        KeepInMemory(tag, texture, error.what());
    }
}

void PMNewResourceManager::KeepInMemory(const std::string& tag, const Texture& texture,
                                        const std::string& reason)
{
    LogError("Exception saving texture! " + reason);
    Note(tag, " CAN'T BE SAVED on disk! Keeping in MEMORY.");
    // The caller keeps its own texture, so a copy is stored. The size of 1 by 1 is only a start,
    // as SetPixels brings the real one.
    auto copy = std::make_unique<Texture>(1, 1);
    copy->SetPixels(texture.Width(), texture.Height(), texture.Pixels());
    resourcesLoadedInMemory[tag] = std::move(copy);
}

void PMNewResourceManager::DeleteResource(const std::string& tag)
{
    if (!IsReourceExist(tag) || held.contains(tag))
    {
        Note(tag, " IS IN USE OR NOT EXIST, DELETING RESOURCE IMPOSSIBLE");
        return;
    }
    Forget(tag);
    isCatalogueOutdated = true;
    // The demands would never be met now, so those who wait are told. A download still running
    // finds no entry when it ends.
    FailDemands(tag);
}

void PMNewResourceManager::Forget(const std::string& tag)
{
    const PMResource* known = info.resources.Find(tag);
    if (known == nullptr)
    {
        return;
    }
    // The texture in memory is erased in any case. A file is deleted only if there was none, since
    // a texture is kept in memory just when its file could not be written.
    if (resourcesLoadedInMemory.erase(tag) == 0 && known->place == PMNResourcePlace::normal_file)
    {
        DeleteFileOf(tag);
    }
    RemoveFromQueue(tag);
    // Last, because the pointer to the entry is used above.
    info.resources.Remove(tag);
}

void PMNewResourceManager::DeleteFileOf(const std::string& tag) const
{
    try
    {
        Delete(FileOf(tag));
    }
    catch (const FileError& error)
    {
        LogWarning(error.what());
    }
}

// --- Using

void PMNewResourceManager::HoldForDemands(const std::string& tag, std::unique_ptr<Texture> texture)
{
    // Takes the count out of the map in one step. With no count left, everyone has released the
    // tag while it was loading, and the texture is freed on return.
    const auto demand = demands.extract(tag);
    if (demand.empty())
    {
        return; // nobody wants it any more
    }
    Held& entry = held[tag];
    // If the tag is held already, the holders' texture stays and the new one is dropped, so all
    // share the same one.
    if (entry.texture == nullptr)
    {
        entry.texture = texture.get();
        entry.owned = std::move(texture);
    }
    // Each demand becomes one holder: with 1 holder and 3 demands there are 4 afterwards, and the
    // texture stays until the fourth release.
    entry.holders += demand.mapped();
    // Raised once for the tag, however many have asked for it.
    ResourceLoadedEvent(entry.texture, tag);
}

void PMNewResourceManager::LoadResource(const std::string& tag, bool useFIFO)
{
    const PMResource* resource = info.resources.Find(tag);
    if (resource == nullptr)
    {
        Note(tag, " IS UNKNOWN");
        FailToLoadResourceEvent(tag);
    }
    else if (held.contains(tag) || resourcesLoadedInMemory.contains(tag) ||
             resource->place == PMNResourcePlace::vantor_resource)
    {
        // Success has already counted the caller as a holder, so no demand is left open on this
        // path.
        if (const Ref<Texture> texture = TryGetLoadedResource(tag))
        {
            ResourceLoadedEvent(texture, tag);
        }
        else
        {
            FailToLoadResourceEvent(tag);
        }
    }
    else if (resource->type != PMNResourceType::texture)
    {
        Note(tag, " HAS A TYPE THAT CANNOT BE LOADED");
        FailToLoadResourceEvent(tag);
    }
    else if (resource->place == PMNResourcePlace::normal_file)
    {
        // Only the first demand starts the reading; later ones just raise the count. Three calls
        // give one reading, one event and three holders.
        if (++demands[tag] == 1)
        {
            StartRoutine(LoadTextureFromFile(tag));
        }
    }
    else
    {
        Demand(tag, useFIFO);
        // Called directly, so a demanded picture neither waits for its next try nor heeds the
        // restriction to demand. If another download is running, this does nothing and the
        // picture's turn comes afterwards.
        DownloadNextResource();
    }
}

Ref<Texture> PMNewResourceManager::TryGetLoadedResource(const std::string& tag)
{
    const PMResource* resource = info.resources.Find(tag);
    if (resource == nullptr)
    {
        return nullptr;
    }
    const auto present = held.find(tag);
    if (present != held.end())
    {
        // A returned texture counts as a hold, so the caller owes a ReleaseResource for it, but
        // not for a null.
        ++present->second.holders;
        return present->second.texture;
    }
    // Stays null for a picture that lies in a file or has yet to be downloaded: this method does
    // not wait, and such a picture must come through LoadResource.
    Ref<Texture> texture;
    if (const auto inMemory = resourcesLoadedInMemory.find(tag);
        inMemory != resourcesLoadedInMemory.end())
    {
        texture = inMemory->second.get();
    }
    else if (resource->place == PMNResourcePlace::vantor_resource)
    {
        texture = Resources::Load<Texture>(resource->path);
    }
    if (texture != nullptr)
    {
        // No owner is noted, because the texture belongs to the store in memory or to the engine's
        // resources. The last release then drops only the entry, not the texture.
        held[tag] = {texture, nullptr, 1};
    }
    return texture;
}

void PMNewResourceManager::ReleaseResource(const std::string& tag)
{
    if (const auto present = held.find(tag); present != held.end())
    {
        // With the last holder goes the entry, and with it a texture that it owns. The next
        // request for a file reads it again.
        if (--present->second.holders < 1)
        {
            held.erase(present);
        }
    }
    else if (const auto demand = demands.find(tag); demand != demands.end())
    {
        // The texture has not arrived yet, so the release withdraws a demand. When none is left,
        // HoldForDemands finds nobody to serve.
        if (--demand->second < 1)
        {
            demands.erase(demand);
        }
    }
}

// The tag is taken by value because the routine goes on after its caller has returned, when a
// reference might point to nothing.
Routine PMNewResourceManager::LoadTextureFromFile(std::string tag)
{
    const auto loading = PictureLoading::Start({.file = FileOf(tag)});
    co_await loading;
    std::unique_ptr<Texture> texture = loading->Take();
    if (texture != nullptr)
    {
        HoldForDemands(tag, std::move(texture));
        co_return;
    }
    LogWarning("The picture " + tag + " cannot be loaded: " + loading->Error());
    DeleteFileOf(tag); // whoever registers it again gets a sound one
    FailDemands(tag);
}

void PMNewResourceManager::FailDemands(const std::string& tag)
{
    // The demands are erased before the event, so a handler that asks for the tag again starts a
    // new count.
    if (demands.erase(tag) > 0)
    {
        FailToLoadResourceEvent(tag);
    }
}

// --- Downloads

void PMNewResourceManager::Enqueue(Waiting waiting)
{
    const PMResource* resource = info.resources.Find(waiting.tag);
    if (resource == nullptr || resource->type != PMNResourceType::texture)
    {
        Note(waiting.tag, " HAVE TYPE NOT SUPPORTED TO DOWNLOAD");
        return;
    }
    // The queue is ordered by the number of failures, and equals keep the order of their arrival.
    // With counts 0, 0 and 2 waiting, a new 1 goes before the 2 and a new 0 becomes the third.
    const auto place =
        std::ranges::upper_bound(cachingQueue, waiting.tryCount, {}, &Waiting::tryCount);
    cachingQueue.insert(place, std::move(waiting));
}

void PMNewResourceManager::RemoveFromQueue(const std::string& tag)
{
    std::erase_if(cachingQueue, [&tag](const Waiting& waiting) { return waiting.tag == tag; });
}

void PMNewResourceManager::Demand(const std::string& tag, bool useFIFO)
{
    ++demands[tag];
    if (tag == downloadingResource)
    {
        // The running download serves this demand too, since the demands are counted only when it
        // ends.
        return; // it is on its way
    }
    // Comes before the place is searched: a tag may stand in the queue only once, and erasing
    // would make the found place invalid.
    RemoveFromQueue(tag);
    // If A and B are demanded and C is not, a new D gives A, B, D, C with useFIFO and D, A, B, C
    // without it. Either way it passes those that nobody waits for.
    const auto place = useFIFO ? std::ranges::find_if(cachingQueue,
                                                      [this](const Waiting& waiting) {
                                                          return !demands.contains(waiting.tag);
                                                      })
                               : cachingQueue.begin();
    cachingQueue.insert(place, {tag, 0});
}

void PMNewResourceManager::GoOnDownloading()
{
    // What has failed before waits for its time, which `OnFrame` counts.
    const bool isWanted =
        !cachingQueue.empty() && (demands.contains(cachingQueue.front().tag) ||
                                  (!info.cacheOnlyOnDemand && cachingQueue.front().tryCount == 0));
    if (isWanted)
    {
        DownloadNextResource();
    }
}

void PMNewResourceManager::DownloadNextResource()
{
    // A tag in downloadingResource means that a download is running; this test is what limits them
    // to one at a time.
    if (!cachingQueue.empty() && downloadingResource.empty())
    {
        const Waiting next = cachingQueue.front();
        cachingQueue.pop_front();
        // Set before the routine starts, so nothing that happens from here on can start a second
        // download.
        downloadingResource = next.tag;
        // The entry must exist here. Forget takes a tag out of the queue and the catalogue
        // together, which keeps this so.
        StartRoutine(DownloadResource(next, info.resources.At(next.tag).path));
    }
}

// Tag and address are copies, as the catalogue entry may change or vanish during the download. The
// old address is also needed at the end to notice that.
Routine PMNewResourceManager::DownloadResource(Waiting waiting, std::string url)
{
    Note(waiting.tag, " START DOWNLOAD");
    const auto download = PictureDownload::Start(url, {.keepIn = FileOf(waiting.tag)});
    co_await download;
    std::unique_ptr<Texture> texture = download->Take();
    // Freed before any event is raised below, so a handler that demands another picture can start
    // its download at once.
    downloadingResource.clear();

    // It may have been deleted, or registered anew with another address, in the meantime.
    const PMResource* resource = info.resources.Find(waiting.tag);
    // The address tells whether the entry is still the one that was started: a picture from an
    // address that has since been replaced is not taken.
    const bool isWanted = resource != nullptr && resource->path == url;
    if (isWanted && texture != nullptr)
    {
        nextTry = 0; // the server works: what has failed before need not wait
        TakeDownload(waiting.tag, std::move(texture), download->KeepError());
    }
    else if (isWanted)
    {
        // The wait grows with the failures in a row: 30 s after the first, 60 s after the second,
        // and from the tenth on 300 s.
        nextTry = Time::Real() + waitAfterFailure * std::min(waiting.tryCount + 1, longestWait);
        // Queued again before the demands fail, so a handler that asks anew finds the entry, and
        // Demand moves it forward with its count back at 0.
        Enqueue({waiting.tag, waiting.tryCount + 1});
        FailDemands(waiting.tag);
    }
    else if (resource != nullptr && demands.contains(waiting.tag))
    {
        RemoveFromQueue(waiting.tag);
        cachingQueue.push_front({waiting.tag, 0}); // from its new address, for the same people
    }
    GoOnDownloading();
}

void PMNewResourceManager::TakeDownload(const std::string& tag, std::unique_ptr<Texture> texture,
                                        const std::string& keepError)
{
    info.resources.Remove(tag); // the latest stands last
    // As a file entry it is not queued again at the next start.
    info.resources.Set(tag, {PMNResourceType::texture, PMNResourcePlace::normal_file, "/" + tag});
    isCatalogueOutdated = true;
    if (!keepError.empty())
    {
        // The picture arrived but could not be written to disk. The copy is made here because the
        // next step gives the texture away.
        KeepInMemory(tag, *texture, keepError);
    }
    // If nobody waits, the texture is freed here, and a later LoadResource gets the picture from
    // where it was kept.
    HoldForDemands(tag, std::move(texture));
}
