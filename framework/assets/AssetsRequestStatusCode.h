#pragma once

#include <optional>
#include <string_view>

namespace Stavix::Assets
{

/// How a request for an asset ended.
struct AssetsRequestStatusCode
{
    enum Value : int
    {
        Success = 0,
        UnknownError = 1,
        ResourceSaveFailed = 100,
        NoSpaceOnDisk = 101,
        ResourceLoadFailed = 200,
        BadWebRequest = 400,
        WebRequestCanceled = 401,
        AlreadyDownloading = 402,
        ClientClosedRequest = 499,
        ServerError = 500
    };

    /// None for a number that is not listed.
    static std::optional<std::string_view> GetMessage(int statusCode);

    /// What the status of a file download means for the asset.
    static Value AnalyzeFileDownloaderStatusCode(int fileDownloaderStatusCode);
};

} // namespace Stavix::Assets
