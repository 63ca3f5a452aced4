/*
 * Declares the service that gives out named and temporary assets from the program's own copy, the
 * cache or the server. Calls that take an AssetName pass through FindVariant, whose result carries
 * the settings and the cache path that the later steps use. Calls that take a URL need no entry in
 * the config's resources. The config node, the default variants and the map of running downloads
 * are the state that the methods share.
 */
#pragma once

#include "framework/assets/AssetsConfig.h"
#include "framework/assets/IAssetsService.h"
#include "framework/core/CoreService.h"

#include <map>

namespace Stavix::Assets
{

class AssetsService final : public CoreService, public IAssetsService
{
public:
    static void Describe(engine::TypeBuilder<AssetsService>& type);

    void AddDefaultVariant(std::string variant) override;
    const std::vector<std::string>& GetDefaultVariants() const override { return defaultVariants; }

    std::shared_ptr<TextureRequest> LoadTexture(
        const AssetName& name, RequestCallbacks<TextureRequest> callbacks) override;
    std::shared_ptr<BundleRequest> LoadBundle(const AssetName& name,
                                              RequestCallbacks<BundleRequest> callbacks) override;
    void DownloadResource(const AssetName& name, DownloadCallbacks callbacks) override;
    std::shared_ptr<AssetRequest> GetCurrentDownloadRequest(const AssetName& name) const override;
    void CancelDownload(const AssetName& name) override;
    bool IsResourceUpToDate(const AssetName& name) const override;
    std::string GetCachedResourcePath(const AssetName& name) const override;
    void DeleteCachedResource(const AssetName& name) override;

    std::shared_ptr<TextureRequest> LoadTemporaryTexture(const std::string& url,
                                                         std::uint32_t version,
                                                         RequestCallbacks<TextureRequest> callbacks,
                                                         const TextureLoadArgs& loadArgs) override;
    std::shared_ptr<BundleRequest> LoadTemporaryBundle(
        const std::string& url, std::uint32_t version,
        RequestCallbacks<BundleRequest> callbacks) override;
    void DownloadTemporaryResource(const std::string& url, std::uint32_t version,
                                   DownloadCallbacks callbacks) override;
    bool IsTemporaryResourceUpToDate(const std::string& url, std::uint32_t version) const override;
    std::optional<std::string> GetCachedTemporaryResourcePath(
        const std::string& url) const override;
    void DeleteTemporaryResource(const std::string& url) override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    /// A variant that was found, with the places where it may lie.
    struct Variant
    {
        std::string Description() const; ///< for the log
        std::string LegacyCachePath() const;

        // Points into configNode, as settings does, so a Variant is for use within one call and
        // must not outlast the config.
        const AssetsResource* resource;
        const AssetsResourceVariant* settings;
        // Serves as the key in downloads too.
        std::string cachePath;
    };

    Variant FindVariant(const AssetName& name) const;
    static Variant Locate(const AssetsResource& resource, const AssetsResourceVariant& settings);
    // The result refers to a member or element of the resource passed in. Throws when no variant
    // fits.
    const AssetsResourceVariant& SelectVariant(const AssetsResource& resource,
                                               const AssetName& name) const;
    std::string UrlOf(const Variant& variant) const;

    // Defined in the .cpp file, as LoadTemporary is, so calls for a new request type have to be
    // made from there.
    template <class Request>
    void Load(const std::shared_ptr<Request>& request, const Variant& variant);
    template <class Request>
    void LoadTemporary(const std::shared_ptr<Request>& request, const std::string& url,
                       std::uint32_t version);

    /// Files lay elsewhere once: brings one to its present place, if it is of use.
    static void MoveFromLegacyPath(const Variant& variant);

    // Reads configNode, so it can run only once that is set.
    void ClearCache();

    // Set by OnInitialize and let go by OnDeinitialize; name lookups and new downloads need it in
    // between.
    std::shared_ptr<AssetsConfigNode> configNode;
    // Identifiers that SelectVariant accepts when the caller names no variant.
    std::vector<std::string> defaultVariants;
    // An entry lasts from just before a named download starts until it ends, and is erased before
    // the caller's callbacks hear of the end.
    std::map<std::string, std::shared_ptr<AssetRequest>> downloads; ///< by cache path
};

} // namespace Stavix::Assets
