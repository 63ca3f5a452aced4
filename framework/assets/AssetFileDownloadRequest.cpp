#include "framework/assets/AssetFileDownloadRequest.h"

#include "framework/assets/AssetsRequestStatusCode.h"
#include "framework/assets/Cache.h"
#include "framework/log/Log.h"

#include <utility>

namespace Stavix::Assets
{
namespace
{

/// Two downloads of one address do not get into each other's way.
std::string NewArrivalPath(const std::string& cachePath)
{
    static int count = 0;
    return cachePath + "." + std::to_string(++count) + ".download";
}

std::string ExtensionOf(std::string_view mimeType)
{
    constexpr std::pair<std::string_view, std::string_view> extensions[] = {
        {"video/mp4", ".mp4"}, {"text/html", ".html"}, {"image/png", ".png"},
        {"image/gif", ".gif"}, {"image/jpg", ".jpg"},  {"image/jpeg", ".jpg"},
    };
    for (const auto& [known, extension] : extensions)
    {
        if (known == mimeType)
        {
            return std::string(extension);
        }
    }
    return {};
}

} // namespace

AssetFileDownloadRequest::AssetFileDownloadRequest(const std::string& url, std::string newCachePath,
                                                   std::uint32_t newVersion, int timeout)
    : cachePath(std::move(newCachePath)),
      arrivalPath(NewArrivalPath(cachePath)),
      version(newVersion),
      fileDownload(std::make_shared<Web::FileDownloadRequest>(url, std::string_view(arrivalPath),
                                                              Cache::directory, timeout))
{
    fileDownload->overwriteIfExists = true;
}

std::string AssetFileDownloadRequest::DestinationPath() const
{
    return FileUtility::GetGlobalPathToFile(Cache::GetStoredFilePath(cachePath), Cache::directory);
}

void AssetFileDownloadRequest::StartDownload(DownloadCallbacks newCallbacks)
{
    if (isDone || isStarted)
    {
        Log::Error(isDone ? "The download process has already been finalized."
                          : "The download process has already been started");
        return;
    }
    isStarted = true;
    self = shared_from_this();
    callbacks = std::move(newCallbacks);
    fileDownload->DownloadProgressChangedTo.Add(this, &AssetFileDownloadRequest::OnProgress);
    fileDownload->Succeded.Add(this, &AssetFileDownloadRequest::OnSucceeded);
    fileDownload->Failed.Add(this, &AssetFileDownloadRequest::OnFailed);
    fileDownload->StartDownload();
}

void AssetFileDownloadRequest::CancelDownload()
{
    fileDownload->CancelDownload();
}

void AssetFileDownloadRequest::OnProgress(float progress)
{
    if (callbacks.progress)
    {
        callbacks.progress(progress);
    }
}

void AssetFileDownloadRequest::OnSucceeded()
{
    const std::string mimeType = fileDownload->GetResponseHeader("Content-Type").value_or("");
    if (Cache::StoreFile(arrivalPath, cachePath, {version, mimeType, ExtensionOf(mimeType)}))
    {
        return Finish(AssetsRequestStatusCode::Success, "");
    }
    Log::ErrorFormat("Could not create meta file for asset '{0}' in version '{1}'. The file might "
                     "be corrupted.",
                     cachePath, version);
    constexpr int failure = AssetsRequestStatusCode::ResourceSaveFailed;
    Finish(failure, std::string(*AssetsRequestStatusCode::GetMessage(failure)));
}

void AssetFileDownloadRequest::OnFailed()
{
    Finish(AssetsRequestStatusCode::AnalyzeFileDownloaderStatusCode(fileDownload->StatusCode()),
           fileDownload->Error());
}

void AssetFileDownloadRequest::Finalize(int newStatusCode)
{
    isDone = true;
    statusCode = newStatusCode;
    isSuccessful = statusCode == AssetsRequestStatusCode::Success;
    error = isSuccessful ? "" : AssetsRequestStatusCode::GetMessage(statusCode).value_or("");
}

void AssetFileDownloadRequest::Finish(int newStatusCode, std::string newError)
{
    Finalize(newStatusCode);
    error = std::move(newError);
    if (!isSuccessful)
    {
        Cache::DiscardFile(arrivalPath);
    }
    const auto kept = std::exchange(self, nullptr);
    const DownloadCallbacks heard = std::exchange(callbacks, {});
    if (const auto& callback = isSuccessful ? heard.succeeded : heard.failed)
    {
        callback(*this);
    }
}

} // namespace Stavix::Assets
