#pragma once

#include "engine/core/Event.h"
#include "framework/utility/FileUtility.h"
#include "framework/web/FileDownloaderStatusCode.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{
class HttpTransfer;
}

namespace Stavix::Web
{

/// Loads one address into one file, which is either the old one or complete. The request lives
/// until it has ended, whoever lets go of it before: make it with std::make_shared.
class FileDownloadRequest : public engine::Referable,
                            public std::enable_shared_from_this<FileDownloadRequest>
{
public:
    static constexpr int defaultTimeout = 60000;

    /// @param newTimeout without any data, ms; below 1 for the default
    FileDownloadRequest(std::string newFileUrl, std::string newDestinationPath,
                        int newTimeout = defaultTimeout);
    FileDownloadRequest(std::string newFileUrl, std::string_view newDestinationPath,
                        TargetDirectory targetDirectory, int newTimeout = defaultTimeout);

    /// The file is named as the last part of the address.
    FileDownloadRequest(const std::string& newFileUrl, TargetDirectory targetDirectory,
                        int newTimeout = defaultTimeout);

    void StartDownload();

    /// Ends it at once, as a failure.
    void CancelDownload();

    const std::string& FileUrl() const { return fileUrl; }
    const std::string& DestinationPath() const { return destinationPath; }

    float DownloadProgress() const { return progress; } ///< 0 to 1
    bool Completed() const { return isCompleted; }      ///< well or not

    /// A FileDownloaderStatusCode; it and the error only say something once it has ended.
    int StatusCode() const { return statusCode; }
    const std::string& Error() const { return error; }
    std::optional<std::string> GetResponseHeader(std::string_view name) const;

    bool overwriteIfExists = false;

    engine::Event<> DownloadProgressChanged;
    engine::Event<float> DownloadProgressChangedTo;
    engine::Event<> Succeded;
    engine::Event<> Failed;
    engine::Event<> Executed; ///< after either of them

private:
    void WatchProgress();
    void ReportProgress();
    void OnDone();
    void FailRequest(std::string errorMessage, int failureCode);

    std::string fileUrl;
    std::string destinationPath;
    int timeout;
    std::shared_ptr<engine::HttpTransfer> transfer; ///< null until it has started

    float progress = 0;
    bool isCompleted = false;
    int statusCode = FileDownloaderStatusCode::Success;
    std::string error;
};

} // namespace Stavix::Web
