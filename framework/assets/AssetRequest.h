#pragma once

#include "engine/core/Event.h"
#include "framework/assets/AssetBundle.h"
#include "framework/assets/AssetFileDownloadRequest.h"

#include <functional>
#include <memory>
#include <string>

namespace engine
{
class Texture;
}

namespace Stavix::Assets
{

enum class AssetRequestState
{
    Idle,
    Downloading,
    Loading
};

/// Something wanted from the assets service, and what has become of it. By itself it stands for a
/// file that is only downloaded.
class AssetRequest : public engine::Referable, public std::enable_shared_from_this<AssetRequest>
{
public:
    AssetRequestState State() const { return state; }
    bool IsDone() const { return isDone; }
    bool IsSuccessful() const { return isSuccessful; }
    const std::string& Error() const { return error; }
    int StatusCode() const { return statusCode; } ///< an AssetsRequestStatusCode
    float Progress() const { return progress; }   ///< 0 to 1, of download and loading each

    /// Ends a download at once, as a failure; what is being loaded from the disk cannot be stopped.
    void CancelDownload();

    // --- For the assets service

    /// The download that it waits for.
    void BeginDownload(std::shared_ptr<AssetFileDownloadRequest> newDownload);
    void BeginLoading() { state = AssetRequestState::Loading; }
    void SetProgress(float newProgress);

    /// What comes after the end is ignored.
    void Succeed();
    void Fail(std::string newError, int newStatusCode);

protected:
    virtual void OnProgressUpdated() {}
    virtual void OnFinished() {}

private:
    void Finish(bool success);

    std::shared_ptr<AssetFileDownloadRequest> fileDownloadRequest;
    AssetRequestState state = AssetRequestState::Idle;
    bool isDone = false;
    bool isSuccessful = false;
    std::string error;
    int statusCode = 0;
    float progress = 0;
};

/// Who hears of a request from its start; either may be empty. Others can join by its events.
template <class Request>
struct RequestCallbacks
{
    std::function<void(Request& request)> finished;
    std::function<void(Request& request)> progressUpdated;
};

/// What a caller would like of a texture. The renderer here keeps all pictures as plain pixels, and
/// sees to mip levels and colour space itself.
struct TextureLoadArgs
{
    static constexpr int defaultFormat = 72;
    static constexpr int allMipLevels = -1;

    int format = defaultFormat;
    int mipCount = allMipLevels;
    bool linear = false;
};

/// A picture on its way.
class TextureRequest final : public AssetRequest
{
public:
    explicit TextureRequest(RequestCallbacks<TextureRequest> newCallbacks = {},
                            const TextureLoadArgs& newTextureLoadArgs = {})
        : textureLoadArgs(newTextureLoadArgs),
          callbacks(std::move(newCallbacks))
    {
    }

    engine::Event<TextureRequest&> ProgressUpdated;
    engine::Event<TextureRequest&> Finished;

    std::shared_ptr<engine::Texture> loadedTexture; ///< null until it has ended well
    const TextureLoadArgs textureLoadArgs;

protected:
    void OnProgressUpdated() override;
    void OnFinished() override;

private:
    RequestCallbacks<TextureRequest> callbacks;
};

/// A bundle on its way.
class BundleRequest final : public AssetRequest
{
public:
    explicit BundleRequest(RequestCallbacks<BundleRequest> newCallbacks = {})
        : callbacks(std::move(newCallbacks))
    {
    }

    engine::Event<BundleRequest&> ProgressUpdated;
    engine::Event<BundleRequest&> Finished;

    std::shared_ptr<AssetBundle> bundle; ///< null until it has ended well

protected:
    void OnProgressUpdated() override;
    void OnFinished() override;

private:
    RequestCallbacks<BundleRequest> callbacks;
};

} // namespace Stavix::Assets
