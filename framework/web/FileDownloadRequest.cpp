/*
 * Downloads one address into a file and tells listeners about progress and outcome. StartDownload
 * sends the request, then WatchProgress keeps posting itself to the main thread until OnDone or
 * FailRequest marks the request as completed. Both outcomes end with Executed, after Succeded or
 * Failed. The object must already be held by a shared_ptr when the download starts, because the
 * callbacks keep it alive through shared_from_this.
 */
#include "framework/web/FileDownloadRequest.h"

#include "engine/core/MainThreadQueue.h"
#include "engine/files/Files.h"
#include "engine/net/HttpClient.h"
#include "engine/scene/World.h"
#include "framework/log/Log.h"

namespace Stavix::Web
{
namespace
{

std::string FileNameOf(const std::string& url)
{
    // "files/a.zip" gives "a.zip". Without a slash, npos + 1 wraps to 0 and the whole text is the
    // name.
    return url.substr(url.rfind('/') + 1);
}

} // namespace

FileDownloadRequest::FileDownloadRequest(std::string newFileUrl, std::string newDestinationPath,
                                         int newTimeout)
    : fileUrl(std::move(newFileUrl)),
      destinationPath(std::move(newDestinationPath)),
      timeout(newTimeout >= 1 ? newTimeout : defaultTimeout)
{
}

FileDownloadRequest::FileDownloadRequest(std::string newFileUrl,
                                         std::string_view newDestinationPath,
                                         TargetDirectory targetDirectory, int newTimeout)
    : FileDownloadRequest(std::move(newFileUrl),
                          FileUtility::GetGlobalPathToFile(newDestinationPath, targetDirectory),
                          newTimeout)
{
}

FileDownloadRequest::FileDownloadRequest(const std::string& newFileUrl,
                                         TargetDirectory targetDirectory, int newTimeout)
    : FileDownloadRequest(newFileUrl, FileNameOf(newFileUrl), targetDirectory, newTimeout)
{
}

void FileDownloadRequest::StartDownload()
{
    // This failure is raised before StartDownload returns, so listeners must be attached earlier.
    // No transfer exists in that case.
    if (!overwriteIfExists && engine::FileExists(destinationPath))
    {
        return FailRequest("Destination target file (" + destinationPath +
                               ") exists. Set OverwriteIfExists to true, if you want to enable "
                               "file overwrites.",
                           FileDownloaderStatusCode::FileAlreadyExist);
    }
    engine::HttpRequest request = engine::HttpRequest::Get(fileUrl);
    request.saveTo = destinationPath;
    // 2500 becomes 2.5 seconds. The limit applies to connecting and to idle time separately, not
    // to the download as a whole.
    request.connectTimeout = request.idleTimeout = static_cast<float>(timeout) / 1000; // s
    transfer = engine::World::Current().Outside().http->Send(std::move(request));
    transfer->WhenDone([self = shared_from_this()] { self->OnDone(); });
    // Comes after transfer is set, since ReportProgress reads it. If the request is already
    // completed, this does nothing.
    WatchProgress();
}

void FileDownloadRequest::WatchProgress()
{
    if (!isCompleted)
    {
        ReportProgress();
        engine::PostToMainThread([self = shared_from_this()] { self->WatchProgress(); });
    }
}

void FileDownloadRequest::ReportProgress()
{
    // Listeners are called only when the value has changed, however often this runs.
    if (transfer->Progress() != progress)
    {
        progress = transfer->Progress();
        DownloadProgressChanged();
        DownloadProgressChangedTo(progress);
    }
}

void FileDownloadRequest::CancelDownload()
{
    if (transfer != nullptr)
    {
        // Completion is not marked here; OnDone does that when the transfer ends as Aborted.
        transfer->Abort();
    }
}

void FileDownloadRequest::OnDone()
{
    using Status = FileDownloaderStatusCode;
    const engine::HttpAnswer& answer = transfer->Answer();
    switch (answer.failure)
    {
    case engine::HttpFailure::None:
        // Reports the final progress before Succeded, because WatchProgress stops once isCompleted
        // is set.
        ReportProgress();
        isCompleted = true;
        Succeded();
        Executed();
        return;
    case engine::HttpFailure::Timeout:
        // The dereference relies on GetMessage having a text for Timeout.
        return FailRequest(std::string(*Status::GetMessage(Status::Timeout)), Status::Timeout);
    case engine::HttpFailure::Aborted:
        return FailRequest("Request has been cancelled.", Status::WebRequestCanceled);
    case engine::HttpFailure::DiskFull:
        Log::Error("Can't start download, because disk is full");
        return FailRequest("There is no space on the disk to download the file",
                           Status::NoSpaceOnDisk);
    case engine::HttpFailure::File:
        return FailRequest("Unhandled IO exception during file download.\n" + answer.error + " ",
                           Status::FileSaveFailed);
    default:
        return FailRequest(answer.error, Status::AnalyzeHttpStatusCode(answer.status));
    }
}

void FileDownloadRequest::FailRequest(std::string errorMessage, int failureCode)
{
    error = std::move(errorMessage);
    // A failed request never carries Success, even if the status analysis yields it; it becomes
    // UnknownError.
    statusCode = failureCode != FileDownloaderStatusCode::Success
                     ? failureCode
                     : FileDownloaderStatusCode::UnknownError;
    // Error, code and completion are set before the events, so that their listeners can read them.
    isCompleted = true;
    Failed();
    Executed();
}

std::optional<std::string> FileDownloadRequest::GetResponseHeader(std::string_view name) const
{
    // There is no transfer before the start, or when an existing file stopped the download; the
    // answer is then none.
    return transfer != nullptr ? transfer->Header(name) : std::nullopt;
}

} // namespace Stavix::Web
