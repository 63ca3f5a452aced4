#include "framework/assets/AssetRequest.h"

#include "framework/assets/AssetsRequestStatusCode.h"
#include "framework/log/Log.h"

namespace Stavix::Assets
{
namespace
{

template <class Request>
void Call(const std::function<void(Request& request)>& callback, Request& request)
{
    if (callback)
    {
        callback(request);
    }
}

} // namespace

void AssetRequest::BeginDownload(std::shared_ptr<AssetFileDownloadRequest> newDownload)
{
    fileDownloadRequest = std::move(newDownload);
    state = AssetRequestState::Downloading;
}

void AssetRequest::SetProgress(float newProgress)
{
    progress = newProgress;
    OnProgressUpdated();
}

void AssetRequest::Succeed()
{
    if (!isDone)
    {
        Log::Info("Asset request has been completed.");
        Finish(true);
    }
}

void AssetRequest::Fail(std::string newError, int newStatusCode)
{
    if (isDone)
    {
        return;
    }
    if (newError.empty())
    {
        error = "Unknown texture request error.";
        statusCode = AssetsRequestStatusCode::UnknownError;
        Log::Error("Asset request finished with an unknown error.");
    }
    else
    {
        error = std::move(newError);
        statusCode = newStatusCode;
        Log::ErrorFormat("Asset request finished with an error: \"{0}\".", error);
    }
    Finish(false);
}

void AssetRequest::Finish(bool success)
{
    isSuccessful = success;
    SetProgress(1);
    isDone = true;
    state = AssetRequestState::Idle;
    OnFinished();
}

void AssetRequest::CancelDownload()
{
    if (state != AssetRequestState::Downloading)
    {
        Log::Warning("Cannot cancel request which is currently not downloading file.");
        return;
    }
    // The request ends first, for the download's own report comes too late then.
    const auto kept = shared_from_this();
    const std::shared_ptr<AssetFileDownloadRequest> download = fileDownloadRequest;
    error = *AssetsRequestStatusCode::GetMessage(AssetsRequestStatusCode::ClientClosedRequest);
    statusCode = AssetsRequestStatusCode::ClientClosedRequest;
    Finish(false);
    download->CancelDownload();
}

void TextureRequest::OnProgressUpdated()
{
    Call(callbacks.progressUpdated, *this);
    ProgressUpdated(*this);
}

void TextureRequest::OnFinished()
{
    Call(callbacks.finished, *this);
    Finished(*this);
}

void BundleRequest::OnProgressUpdated()
{
    Call(callbacks.progressUpdated, *this);
    ProgressUpdated(*this);
}

void BundleRequest::OnFinished()
{
    Call(callbacks.finished, *this);
    Finished(*this);
}

} // namespace Stavix::Assets
