/*
 * Finds asset files by configured name or by URL and takes them from the first place that has a
 * good enough version. Named files are sought in the copy shipped with the program, then in the
 * cache, then on the server; temporary ones skip the shipped copy. A downloaded file goes to its
 * cache path, and an asset is then loaded from there. Running downloads of named files stand in a
 * map by cache path, which prevents a second one for the same file and lets callers follow or
 * cancel the first. OnInitialize has to come first, because lookups read the config node it
 * fetches.
 */
#include "framework/assets/AssetsService.h"

#include "engine/core/DateTime.h"
#include "engine/core/TypeBuilder.h"
#include "framework/assets/AssetsRequestStatusCode.h"
#include "framework/assets/AssetsResourcesLoader.h"
#include "framework/assets/AssetsUtility.h"
#include "framework/assets/Cache.h"
#include "framework/config/Config.h"
#include "framework/core/Core.h"
#include "framework/host/TesselHostService.h"
#include "framework/log/Log.h"
#include "framework/utility/FileUtility.h"

#include <algorithm>
#include <set>
#include <stdexcept>

namespace Stavix::Assets
{
namespace
{

// The pointer leads into the given vector, so it holds only while that vector is unchanged. With
// duplicate identifiers the first one wins.
template <class Item>
const Item* FindNamed(const std::vector<Item>& items, std::string_view identifier)
{
    const auto found = std::find_if(items.begin(), items.end(), [&](const Item& item) {
        return item.identifier == identifier;
    });
    return found != items.end() ? &*found : nullptr;
}

/// Whether the copy that comes with the program will do.
bool IsShippedCopyUpToDate(const AssetsResourceVariant& variant)
{
    // All three must hold, and the disk is asked last. With version 3 shipped and 2 required the
    // copy will do; with 1 shipped and 2 required it will not, even if the file exists.
    return !variant.streamingAssetsPath.empty() &&
           variant.versionInStreamingAssets >= variant.requiredVersion &&
           FileUtility::FileExists(variant.streamingAssetsPath, TargetDirectory::StreamingAssets);
}

template <class Request>
void LoadFromCache(const std::shared_ptr<Request>& request, const std::string& cachePath)
{
    // Marks the file as used, which restarts the retention time that ClearCache measures for
    // temporary files.
    Cache::MarkAccessed(cachePath);
    // The request type picks the loader overload: a texture request has ended when this returns, a
    // bundle request ends later.
    AssetsResourcesLoader::LoadResourceFromFile(request, Cache::GetStoredFilePath(cachePath),
                                                TargetDirectory::PersistentDataPath);
}

/// @param atEnd called when the download has ended, however it did
template <class Request>
void DownloadThenLoad(const std::shared_ptr<Request>& request,
                      const std::shared_ptr<AssetFileDownloadRequest>& download,
                      const std::function<void()>& atEnd)
{
    // The request is tied to its download before the start, so no progress or ending can reach it
    // earlier than that.
    request->BeginDownload(download);
    download->StartDownload({[request](float progress) { request->SetProgress(progress); },
                             [request, atEnd](AssetFileDownloadRequest& done) {
                                 // This goes first because loading may run the caller's callbacks
                                 // at once, and they may ask for the same variant again. It must
                                 // no longer be listed as downloading by then.
                                 atEnd();
                                 LoadFromCache(request, done.CachePath());
                             },
                             [request, atEnd](AssetFileDownloadRequest& done) {
                                 atEnd();
                                 request->Fail(done.Error(), done.StatusCode());
                             }});
}

/// Answers a wish for a download without one.
void Answer(const DownloadCallbacks& callbacks, AssetFileDownloadRequest& download,
            AssetsRequestStatusCode::Value statusCode)
{
    // Finalize comes first, as the choice of callback below and the callback itself read the
    // outcome from the download.
    download.Finalize(statusCode);
    if (callbacks.progress)
    {
        callbacks.progress(1);
    }
    if (const auto& callback = download.IsSuccessful() ? callbacks.succeeded : callbacks.failed)
    {
        callback(download);
    }
}

} // namespace

void AssetsService::Describe(engine::TypeBuilder<AssetsService>& type)
{
    type.Base<CoreService>().Implements<IAssetsService>().With(
        RequiredServices{{&engine::TypeOf<ITesselHostService>}});
}

void AssetsService::OnInitialize()
{
    // The config must be there before ClearCache, which reads the resources and the retention time
    // from it.
    configNode = Core::Config().GetConfigNode<AssetsConfigNode>();
    // Default variants added before this point are dropped, so they have to be added after
    // initialization.
    defaultVariants.clear();
    ClearCache();
}

void AssetsService::OnDeinitialize()
{
    defaultVariants.clear();
    // Goes through a copy, because cancelling ends the download and its failure callback erases
    // the entry from downloads. Erasing from the map being walked would break the loop. The copy
    // also keeps each request alive meanwhile.
    for (const auto& [path, request] : std::map(downloads))
    {
        request->CancelDownload();
    }
    // Let go last, so that callbacks run by the cancelling can still look up names.
    configNode = nullptr;
}

void AssetsService::AddDefaultVariant(std::string variant)
{
    // Duplicates change nothing, as SelectVariant only searches this list, and the order of adding
    // carries no weight there.
    defaultVariants.push_back(std::move(variant));
}

// --- Finding

AssetsService::Variant AssetsService::FindVariant(const AssetName& name) const
{
    // Throws std::invalid_argument for an unknown resource and, through SelectVariant, for a
    // variant that does not fit. The public methods that take a name look it up before they start
    // anything, so a bad name leaves nothing half done.
    const AssetsResource* resource = FindNamed(configNode->resources, name.resource);
    if (resource == nullptr)
    {
        throw std::invalid_argument("Could not find resource named \"" + name.resource +
                                    "\" in Assets config.");
    }
    return Locate(*resource, SelectVariant(*resource, name));
}

AssetsService::Variant AssetsService::Locate(const AssetsResource& resource,
                                             const AssetsResourceVariant& settings)
{
    // The cache path is made from the identifiers alone, so a new server address or server path in
    // the config does not change where the file is stored.
    return {&resource, &settings,
            AssetsUtility::GetVariantCachePath(resource.identifier, settings.identifier)};
}

const AssetsResourceVariant& AssetsService::SelectVariant(const AssetsResource& resource,
                                                          const AssetName& name) const
{
    // A variant asked for by name is sought only among the listed ones. The default one is not
    // compared, so naming a variant of a resource that lists none throws.
    if (name.variant)
    {
        const AssetsResourceVariant* const named = FindNamed(resource.variants, *name.variant);
        if (named == nullptr)
        {
            throw std::invalid_argument("Variant with identifier \"" + *name.variant +
                                        "\" does not exist in \"" + resource.identifier +
                                        "\" resource.");
        }
        return *named;
    }
    if (resource.variants.empty())
    {
        return resource.defaultVariant;
    }
    // The order in the config decides, not that of defaultVariants: for a resource with variants
    // sd and hd and the defaults hd, sd, the result is sd.
    const auto selected =
        std::find_if(resource.variants.begin(), resource.variants.end(), [&](const auto& variant) {
            return std::find(defaultVariants.begin(), defaultVariants.end(), variant.identifier) !=
                   defaultVariants.end();
        });
    if (selected == resource.variants.end())
    {
        throw std::invalid_argument(
            "Resource with identifier \"" + resource.identifier +
            "\" contains at least one variant. None from default variants were found. Use "
            "GetVariant with variantName instead.");
    }
    return *selected;
}

std::string AssetsService::Variant::Description() const
{
    const std::string& variant = settings->identifier;
    return "\"" + resource->identifier + "\"" +
           (variant.empty() ? "" : " variant \"" + variant + "\"");
}

std::string AssetsService::Variant::LegacyCachePath() const
{
    // The older place follows the server path, while cachePath follows the identifiers.
    return AssetsUtility::GetFilePathInCache(settings->serverRelativePath);
}

std::string AssetsService::UrlOf(const Variant& variant) const
{
    // A custom address replaces the usual server as a whole; the relative path is joined to
    // whichever was taken.
    const std::string& custom = variant.settings->customServerConfig.url;
    return AssetsUtility::CombineUri(custom.empty() ? configNode->serverConfig.url : custom,
                                     variant.settings->serverRelativePath);
}

void AssetsService::MoveFromLegacyPath(const Variant& variant)
{
    const std::string legacyPath = variant.LegacyCachePath();
    // Equal paths leave nothing to move, and an empty server path names no old file. An outdated
    // copy stays where it is, since moving it would not spare the download.
    if (legacyPath != variant.cachePath && !variant.settings->serverRelativePath.empty() &&
        Cache::IsCachedVersionUpToDate(legacyPath, variant.settings->requiredVersion))
    {
        Log::InfoFormat("Moving resource {0} to the new path...", variant.Description());
        Cache::MoveFile(legacyPath, variant.cachePath);
    }
}

// --- Named files

std::shared_ptr<TextureRequest> AssetsService::LoadTexture(
    const AssetName& name, RequestCallbacks<TextureRequest> callbacks)
{
    // A bad name throws before a request exists. A texture found on disk is loaded within this
    // call, so the callbacks can run before the caller holds the request.
    const Variant variant = FindVariant(name);
    const auto request = std::make_shared<TextureRequest>(std::move(callbacks));
    Load(request, variant);
    return request;
}

std::shared_ptr<BundleRequest> AssetsService::LoadBundle(const AssetName& name,
                                                         RequestCallbacks<BundleRequest> callbacks)
{
    const Variant variant = FindVariant(name);
    const auto request = std::make_shared<BundleRequest>(std::move(callbacks));
    // The match in memory is by resourceName, not by identifier. When there is one, the request
    // ends inside this call, so only the callbacks passed in hear of it; events joined afterwards
    // come too late.
    request->bundle = AssetBundle::FindLoaded(variant.settings->resourceName);
    if (request->bundle != nullptr)
    {
        Log::InfoFormat("Loading asset bundle \"{0}\" from memory...", request->bundle->Name());
        request->Succeed();
    }
    else
    {
        Load(request, variant);
    }
    return request;
}

template <class Request>
void AssetsService::Load(const std::shared_ptr<Request>& request, const Variant& variant)
{
    const AssetsResourceVariant& settings = *variant.settings;
    // A shipped copy that will do wins even when the cache holds a newer one.
    if (IsShippedCopyUpToDate(settings))
    {
        // Only a warning: with version 3 shipped and 2 required the copy is still loaded.
        if (settings.versionInStreamingAssets > settings.requiredVersion)
        {
            Log::WarningFormat("Resource {0} version in streaming assets is higher than required. "
                               "It can cause unexpected error in future updates.",
                               variant.Description());
        }
        Log::InfoFormat("Loading resource {0} from streaming assets...", variant.Description());
        return AssetsResourcesLoader::LoadResourceFromFile(request, settings.streamingAssetsPath,
                                                           TargetDirectory::StreamingAssets);
    }

    // Has to come before the cache check, which looks only under the present path. Otherwise a
    // usable older file would be downloaded again.
    MoveFromLegacyPath(variant);
    if (Cache::IsCachedVersionUpToDate(variant.cachePath, settings.requiredVersion))
    {
        Log::InfoFormat("Loading resource {0} from local cache...", variant.Description());
        return LoadFromCache(request, variant.cachePath);
    }

    // A second request for the same cache path fails at once instead of joining the first. Callers
    // who want to share the running one get it from GetCurrentDownloadRequest.
    if (downloads.contains(variant.cachePath))
    {
        return request->Fail("Another request is already downloading the resource variant. Check "
                             "if any request is downloading the variant before starting the "
                             "download. ",
                             AssetsRequestStatusCode::AlreadyDownloading);
    }
    Log::InfoFormat("Downloading resource {0} from remote server...", variant.Description());
    const auto download = std::make_shared<AssetFileDownloadRequest>(
        UrlOf(variant), variant.cachePath, settings.requiredVersion, configNode->timeout);
    // Entered before the start, so that the ending finds the entry to erase. If it were added
    // afterwards, a download that ended during the start would leave its entry behind and block
    // later ones for that path.
    downloads[variant.cachePath] = request;
    // The path is copied because the variant belongs to the caller's stack and is gone when a
    // later ending comes.
    DownloadThenLoad(request, download,
                     [self = engine::Ref<AssetsService>(this), path = variant.cachePath] {
                         self->downloads.erase(path);
                     });
}

void AssetsService::DownloadResource(const AssetName& name, DownloadCallbacks callbacks)
{
    const Variant variant = FindVariant(name);
    // Built even if no download follows, because Answer hands this object to the callbacks to
    // carry the outcome.
    const auto download = std::make_shared<AssetFileDownloadRequest>(
        UrlOf(variant), variant.cachePath, variant.settings->requiredVersion, configNode->timeout);
    // The old place matters only when the shipped copy will not do, since the cache then decides
    // what IsResourceUpToDate says next.
    if (!IsShippedCopyUpToDate(*variant.settings))
    {
        MoveFromLegacyPath(variant);
    }
    if (IsResourceUpToDate(name))
    {
        return Answer(callbacks, *download, AssetsRequestStatusCode::Success);
    }
    if (downloads.contains(variant.cachePath))
    {
        return Answer(callbacks, *download, AssetsRequestStatusCode::AlreadyDownloading);
    }

    Log::InfoFormat("Downloading resource {0} from remote server...", variant.Description());
    // A plain request with no asset to load. It stands in downloads so that others can follow or
    // cancel this download.
    const auto request = std::make_shared<AssetRequest>();
    downloads[variant.cachePath] = request;
    request->BeginDownload(download);
    const auto forget = [self = engine::Ref<AssetsService>(this), path = variant.cachePath] {
        self->downloads.erase(path);
    };
    download->StartDownload({[request, heard = callbacks.progress](float progress) {
                                 // The request is updated before the caller is told, so a callback
                                 // that looks at the request sees the new value.
                                 request->SetProgress(progress);
                                 if (heard)
                                 {
                                     heard(progress);
                                 }
                             },
                             [=, heard = callbacks.succeeded](AssetFileDownloadRequest& done) {
                                 // The entry goes first and the request ends next, so the caller's
                                 // callback can ask for the same resource again without meeting
                                 // AlreadyDownloading.
                                 forget();
                                 request->Succeed();
                                 if (heard)
                                 {
                                     heard(done);
                                 }
                             },
                             [=, heard = callbacks.failed](AssetFileDownloadRequest& done) {
                                 // A cancelled download ends this way too, which is why
                                 // CancelDownload does not touch the map itself.
                                 forget();
                                 request->Fail(done.Error(), done.StatusCode());
                                 if (heard)
                                 {
                                     heard(done);
                                 }
                             }});
}

std::shared_ptr<AssetRequest> AssetsService::GetCurrentDownloadRequest(const AssetName& name) const
{
    // The result may be a texture, bundle or plain request, depending on the call that began the
    // download. Temporary files are not listed here.
    const auto found = downloads.find(FindVariant(name).cachePath);
    return found != downloads.end() ? found->second : nullptr;
}

void AssetsService::CancelDownload(const AssetName& name)
{
    // The shared pointer held here keeps the request alive while its ending erases the one in the
    // map.
    if (const std::shared_ptr<AssetRequest> request = GetCurrentDownloadRequest(name))
    {
        request->CancelDownload();
    }
    else
    {
        Log::WarningFormat(
            "There is no asset download request being active for the resource: {0}{1}.",
            name.resource, name.variant ? " with variant " + *name.variant : "");
    }
}

bool AssetsService::IsResourceUpToDate(const AssetName& name) const
{
    const Variant variant = FindVariant(name);
    // Looks only at the present cache path, so a copy still in the old place does not count until
    // Load or DownloadResource has moved it.
    return IsShippedCopyUpToDate(*variant.settings) ||
           Cache::IsCachedVersionUpToDate(variant.cachePath, variant.settings->requiredVersion);
}

std::string AssetsService::GetCachedResourcePath(const AssetName& name) const
{
    // Only builds the path: it does not check that a file lies there, and it leaves the shipped
    // copy out of account.
    return FileUtility::GetGlobalPathToFile(Cache::GetStoredFilePath(FindVariant(name).cachePath),
                                            TargetDirectory::PersistentDataPath);
}

void AssetsService::DeleteCachedResource(const AssetName& name)
{
    // A shipped copy remains, so the resource may still count as up to date afterwards.
    Cache::DeleteFile(FindVariant(name).cachePath, true);
}

// --- Temporary files

std::shared_ptr<TextureRequest> AssetsService::LoadTemporaryTexture(
    const std::string& url, std::uint32_t version, RequestCallbacks<TextureRequest> callbacks,
    const TextureLoadArgs& loadArgs)
{
    const auto request = std::make_shared<TextureRequest>(std::move(callbacks), loadArgs);
    LoadTemporary(request, url, version);
    return request;
}

std::shared_ptr<BundleRequest> AssetsService::LoadTemporaryBundle(
    const std::string& url, std::uint32_t version, RequestCallbacks<BundleRequest> callbacks)
{
    const auto request = std::make_shared<BundleRequest>(std::move(callbacks));
    LoadTemporary(request, url, version);
    return request;
}

template <class Request>
void AssetsService::LoadTemporary(const std::shared_ptr<Request>& request, const std::string& url,
                                  std::uint32_t version)
{
    // The URL alone gives the cache path, so another version of the same URL goes to the same
    // place.
    const std::string cachePath = AssetsUtility::GetTemporaryCachePathForUrl(url);
    if (Cache::IsCachedVersionUpToDate(cachePath, version))
    {
        Log::InfoFormat("Will load resource '{0}' from local cache under path '{1}'.", url,
                        cachePath);
        return LoadFromCache(request, cachePath);
    }
    Log::InfoFormat("Will download resource '{0}' from remote server.", url);
    const auto download =
        std::make_shared<AssetFileDownloadRequest>(url, cachePath, version, configNode->timeout);
    // Not entered in downloads, so there is no entry to erase at the end. It is cancelled through
    // the request, not by name.
    DownloadThenLoad(request, download, [] {});
}

void AssetsService::DownloadTemporaryResource(const std::string& url, std::uint32_t version,
                                              DownloadCallbacks callbacks)
{
    const auto download = std::make_shared<AssetFileDownloadRequest>(
        url, AssetsUtility::GetTemporaryCachePathForUrl(url), version, configNode->timeout);
    // An empty address is turned away before the cache is asked, and the caller hears of it by the
    // failed callback, not by an exception.
    if (url.empty())
    {
        Log::ErrorFormat("Invalid url `{0}`.", url);
        return Answer(callbacks, *download, AssetsRequestStatusCode::BadWebRequest);
    }
    if (IsTemporaryResourceUpToDate(url, version))
    {
        return Answer(callbacks, *download, AssetsRequestStatusCode::Success);
    }
    Log::InfoFormat("Downloading resource \"{0}\" from remote server...", url);
    // The callbacks go straight to the download, with no request in between to follow or cancel.
    download->StartDownload(std::move(callbacks));
}

bool AssetsService::IsTemporaryResourceUpToDate(const std::string& url, std::uint32_t version) const
{
    return Cache::IsCachedVersionUpToDate(AssetsUtility::GetTemporaryCachePathForUrl(url), version);
}

std::optional<std::string> AssetsService::GetCachedTemporaryResourcePath(
    const std::string& url) const
{
    const std::string cachePath = AssetsUtility::GetTemporaryCachePathForUrl(url);
    // A missing file gives nullopt here, unlike for named files. The version of a file that exists
    // is not compared.
    if (!Cache::ContainsFile(cachePath))
    {
        return std::nullopt;
    }
    return FileUtility::GetGlobalPathToFile(Cache::GetStoredFilePath(cachePath),
                                            TargetDirectory::PersistentDataPath);
}

void AssetsService::DeleteTemporaryResource(const std::string& url)
{
    Cache::DeleteFile(AssetsUtility::GetTemporaryCachePathForUrl(url), true);
}

// --- Cleaning up

void AssetsService::ClearCache()
{
    for (const std::string_view folder :
         {AssetsUtility::namedFolder, AssetsUtility::temporaryFolder})
    {
        Cache::DeleteStrays(folder);
    }
    // Holds both places of each configured variant, whatever its version, so that the loop below
    // removes only files the config no longer knows.
    std::set<std::string> known;
    for (const AssetsResource& resource : configNode->resources)
    {
        // The default variant counts only for a resource that lists no others.
        for (const AssetsResourceVariant& settings : resource.AllVariants())
        {
            const Variant variant = Locate(resource, settings);
            known.insert(variant.cachePath);
            known.insert(variant.LegacyCachePath()); // moves when it is wanted
        }
    }
    for (const std::string& path : Cache::GetFilesInDirectory(AssetsUtility::namedFolder))
    {
        if (!known.contains(path))
        {
            Log::InfoFormat("Removed undefined assets resource from the cache: {0}", path);
            Cache::DeleteFile(path, true);
        }
    }

    const engine::TimeSpan retention =
        engine::TimeSpan::FromDays(configNode->temporaryResourcesRetention);
    for (const std::string& path : Cache::GetFilesInDirectory(AssetsUtility::temporaryFolder))
    {
        // With a retention of 7 days, a file last used 8 days ago goes and one used exactly 7 days
        // ago stays. ContainsFile is asked first, so a path the cache does not hold as a file goes
        // without its access time being read.
        if (!Cache::ContainsFile(path) ||
            engine::DateTime::UtcNow() - Cache::GetLastAccessTimeToFile(path) > retention)
        {
            Log::InfoFormat("Removed unused assets temporary file from the cache: {0}", path);
            Cache::DeleteFile(path, false);
        }
    }
}

} // namespace Stavix::Assets

namespace Stavix
{

void IAssetsService::Describe(engine::TypeBuilder<IAssetsService>& type)
{
    type.With(ServiceTypeKey{"servicesFacade/servicesConfig/assetsServiceType",
                             "Stavix.Assets.AssetsService"})
        .With(ServiceInitializationConfiguration{true});
}

} // namespace Stavix
