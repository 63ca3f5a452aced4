#pragma once

#include "framework/assets/AssetRequest.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace engine
{
template <class T>
class TypeBuilder;
}

namespace Stavix::Assets
{

/// Says which file is meant: "map", or {"map", "large"} for a certain variant. Without one it is
/// the resource's only variant, or the first that is among the service's default ones.
struct AssetName
{
    AssetName(const char* newResource) : resource(newResource) {}
    AssetName(std::string newResource) : resource(std::move(newResource)) {}
    AssetName(std::string newResource, std::string newVariant)
        : resource(std::move(newResource)),
          variant(std::move(newVariant))
    {
    }

    std::string resource;
    std::optional<std::string> variant;
};

} // namespace Stavix::Assets

namespace Stavix
{

/// Files that are downloaded when they are wanted, and kept. Named ones stand in the configuration
/// and stay for as long as they do; temporary ones are known by their address, and go when they
/// have not been used for some days.
///
/// Names that are not in the configuration are errors; what fails later stands in the request.
class IAssetsService
{
public:
    using AssetName = Assets::AssetName;
    using AssetRequest = Assets::AssetRequest;
    using BundleRequest = Assets::BundleRequest;
    using DownloadCallbacks = Assets::DownloadCallbacks;
    using TextureLoadArgs = Assets::TextureLoadArgs;
    using TextureRequest = Assets::TextureRequest;
    template <class Request>
    using RequestCallbacks = Assets::RequestCallbacks<Request>;

    static void Describe(engine::TypeBuilder<IAssetsService>& type);
    virtual ~IAssetsService() = default;

    /// Variants to choose where none is named.
    virtual void AddDefaultVariant(std::string variant) = 0;
    virtual const std::vector<std::string>& GetDefaultVariants() const = 0;

    // --- Named files

    virtual std::shared_ptr<TextureRequest> LoadTexture(
        const AssetName& name, RequestCallbacks<TextureRequest> callbacks = {}) = 0;
    virtual std::shared_ptr<BundleRequest> LoadBundle(
        const AssetName& name, RequestCallbacks<BundleRequest> callbacks = {}) = 0;

    /// Only brings the file into the cache.
    virtual void DownloadResource(const AssetName& name, DownloadCallbacks callbacks = {}) = 0;

    /// Null when it is not being downloaded.
    virtual std::shared_ptr<AssetRequest> GetCurrentDownloadRequest(
        const AssetName& name) const = 0;
    bool IsDownloadingResource(const AssetName& name) const
    {
        return GetCurrentDownloadRequest(name) != nullptr;
    }
    virtual void CancelDownload(const AssetName& name) = 0;

    /// Whether it can be loaded without a download.
    virtual bool IsResourceUpToDate(const AssetName& name) const = 0;

    virtual std::string GetCachedResourcePath(const AssetName& name) const = 0;
    virtual void DeleteCachedResource(const AssetName& name) = 0;

    // Bundles are files like all others.
    bool IsBundleUpToDate(const AssetName& name) const { return IsResourceUpToDate(name); }
    void DownloadBundle(const AssetName& name, DownloadCallbacks callbacks = {})
    {
        DownloadResource(name, std::move(callbacks));
    }
    void DeleteCachedBundle(const AssetName& name) { DeleteCachedResource(name); }

    // --- Temporary files

    virtual std::shared_ptr<TextureRequest> LoadTemporaryTexture(
        const std::string& url, std::uint32_t version,
        RequestCallbacks<TextureRequest> callbacks = {}, const TextureLoadArgs& loadArgs = {}) = 0;
    virtual std::shared_ptr<BundleRequest> LoadTemporaryBundle(
        const std::string& url, std::uint32_t version,
        RequestCallbacks<BundleRequest> callbacks = {}) = 0;
    virtual void DownloadTemporaryResource(const std::string& url, std::uint32_t version,
                                           DownloadCallbacks callbacks = {}) = 0;

    virtual bool IsTemporaryResourceUpToDate(const std::string& url,
                                             std::uint32_t version) const = 0;

    /// None when it is not in the cache.
    virtual std::optional<std::string> GetCachedTemporaryResourcePath(
        const std::string& url) const = 0;
    virtual void DeleteTemporaryResource(const std::string& url) = 0;
};

} // namespace Stavix
