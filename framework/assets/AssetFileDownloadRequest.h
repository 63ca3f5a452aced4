#pragma once

#include "framework/web/FileDownloadRequest.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace Stavix::Assets
{

class AssetFileDownloadRequest;

/// Who hears of a download; any of them may be empty.
struct DownloadCallbacks
{
    std::function<void(float progress)> progress; ///< 0 to 1
    std::function<void(AssetFileDownloadRequest& download)> succeeded;
    std::function<void(AssetFileDownloadRequest& download)> failed;
};

/// The download of one file into the cache. The file that is there before stays until the new one
/// is complete. It lives until it has ended, whoever lets go of it before: make it with
/// std::make_shared.
class AssetFileDownloadRequest : public engine::Referable,
                                 public std::enable_shared_from_this<AssetFileDownloadRequest>
{
public:
    /// @param newCachePath see Cache
    /// @param timeout without any data, ms
    AssetFileDownloadRequest(const std::string& url, std::string newCachePath,
                             std::uint32_t newVersion, int timeout);

    /// Once only.
    void StartDownload(DownloadCallbacks newCallbacks = {});
    void CancelDownload();

    /// Ends a download that is never started.
    /// @param newStatusCode why; an AssetsRequestStatusCode
    void Finalize(int newStatusCode);

    bool IsDone() const { return isDone; }
    bool IsSuccessful() const { return isSuccessful; }
    int StatusCode() const { return statusCode; } ///< an AssetsRequestStatusCode
    const std::string& Error() const { return error; }

    const std::string& FileUrl() const { return fileDownload->FileUrl(); }
    const std::string& CachePath() const { return cachePath; }

    /// The file itself, with its extension.
    std::string DestinationPath() const;

private:
    void OnProgress(float progress);
    void OnSucceeded();
    void OnFailed();
    void Finish(int newStatusCode, std::string newError);

    std::string cachePath;
    std::string arrivalPath; ///< where the file waits until it is complete and its kind is known
    std::uint32_t version;
    std::shared_ptr<Web::FileDownloadRequest> fileDownload;
    DownloadCallbacks callbacks;
    std::shared_ptr<AssetFileDownloadRequest> self; ///< while it is under way

    bool isStarted = false;
    bool isDone = false;
    bool isSuccessful = false;
    int statusCode = 0;
    std::string error;
};

} // namespace Stavix::Assets
