#pragma once

#include <optional>
#include <string_view>

namespace Stavix::Web
{

/// How a download ended.
struct FileDownloaderStatusCode
{
    enum Value : int
    {
        Success = 0,
        UnknownError = 1,
        Timeout = 2,
        FileSaveFailed = 100,
        NoSpaceOnDisk = 101,
        FileAlreadyExist = 102,
        BadWebRequest = 400,
        WebRequestCanceled = 401,
        ServerError = 500
    };

    /// None for a number that is not listed.
    static std::optional<std::string_view> GetMessage(int statusCode);

    /// What an HTTP status means for a download.
    static Value AnalyzeHttpStatusCode(int httpStatusCode);
};

} // namespace Stavix::Web
