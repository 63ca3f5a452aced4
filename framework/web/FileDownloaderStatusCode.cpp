/*
 * Translates between the numbers a download ends with: a status code into an English message, and
 * an HTTP status into a status code.
 */
#include "framework/web/FileDownloaderStatusCode.h"

namespace Stavix::Web
{

std::optional<std::string_view> FileDownloaderStatusCode::GetMessage(int statusCode)
{
    switch (statusCode)
    {
    case Success:
        return "File has been successfully downloaded.";
    case UnknownError:
        return "Unknown file downloading error.";
    case Timeout:
        return "Request timed out.";
    case FileSaveFailed:
        return "Unknown error while saving file on disk.";
    case NoSpaceOnDisk:
        return "Not enough space on disk to save file.";
    case FileAlreadyExist:
        return "Destination target file exists. Set OverwriteIfExists to true, if you want to "
               "enable file overwrites";
    case BadWebRequest:
        return "Invalid web request.";
    case WebRequestCanceled:
        return "Web request has been cancelled.";
    case ServerError:
        return "Unknown server error.";
    // The code arrives as a plain int, so a number outside the enum, such as 7, ends up here.
    default:
        return std::nullopt;
    }
}

FileDownloaderStatusCode::Value FileDownloaderStatusCode::AnalyzeHttpStatusCode(int httpStatusCode)
{
    // The division keeps only the first digit of a three-digit status: 204 gives 2, Success, and
    // 503 gives 5, ServerError. The rest, such as 302, 404 or 0, becomes BadWebRequest.
    const int hundreds = httpStatusCode / 100;
    return hundreds == 2 ? Success : hundreds == 5 ? ServerError : BadWebRequest;
}

} // namespace Stavix::Web
