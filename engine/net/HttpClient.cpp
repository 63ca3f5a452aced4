/*
 * Builds requests, keeps the state of a transfer and does the file work that clients share. A
 * transfer starts undone. Finish stores the answer, marks it done and runs the handlers that
 * WhenDone has collected, and Abort takes the same path with an error of its own. The answer and
 * the handlers have no lock and so belong to one thread, while progress and the abort flag are
 * atomic. TakeContent can turn a good answer into a failure, so it has to run before that answer
 * goes to Finish.
 */
#include "engine/net/HttpClient.h"

#include "engine/core/Encoding.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"

#include <algorithm>

namespace engine
{
namespace
{

constexpr std::string_view fileScheme = "file://";

} // namespace

HttpRequest HttpRequest::Get(std::string url)
{
    HttpRequest request;
    request.url = std::move(url);
    return request;
}

HttpRequest HttpRequest::PostForm(std::string url, const HttpFields& fields)
{
    HttpRequest request = Get(std::move(url));
    request.method = "POST";
    request.headers = {{"Content-Type", "application/x-www-form-urlencoded"}};
    for (const auto& [name, value] : fields)
    {
        // The body is still empty at the first field, so two fields give a=1&b=2 without a leading
        // separator.
        request.body += request.body.empty() ? "" : "&";
        request.body += EscapeUrl(name) + "=" + EscapeUrl(value);
    }
    return request;
}

HttpTransfer::HttpTransfer(HttpRequest asked) : request(std::move(asked)) {}

const HttpRequest& HttpTransfer::Request() const
{
    return request;
}

const std::string& HttpTransfer::Url() const
{
    return request.url;
}

bool HttpTransfer::IsDone() const
{
    return isDone;
}

float HttpTransfer::Progress() const
{
    return progress;
}

const HttpAnswer& HttpTransfer::Answer() const
{
    return answer;
}

const std::string& HttpTransfer::Error() const
{
    return answer.error;
}

const std::string& HttpTransfer::Text() const
{
    return answer.body;
}

ByteView HttpTransfer::Bytes() const
{
    return AsBytes(answer.body);
}

std::optional<std::string> HttpTransfer::Header(std::string_view name) const
{
    for (const auto& [headerName, value] : answer.headers)
    {
        if (EqualIgnoringCase(headerName, name))
        {
            return value;
        }
    }
    return std::nullopt;
}

void HttpTransfer::Abort()
{
    // Set before Finish, so that handlers already see IsAborted as true.
    isAborted = true;
    Finish({HttpFailure::Aborted, "Request aborted"});
}

void HttpTransfer::WhenDone(std::function<void()> handler)
{
    if (isDone)
    {
        handler();
    }
    else
    {
        handlers.push_back(std::move(handler));
    }
}

void HttpTransfer::Finish(HttpAnswer result)
{
    // The first result wins: an answer that arrives after Abort is dropped, and no handler runs
    // twice.
    if (isDone)
    {
        return;
    }
    answer = std::move(result);
    isDone = true;
    if (answer.failure == HttpFailure::None)
    {
        progress = 1;
    }
    // The list is moved out first, so what the handlers hold is released after the loop, even a
    // pointer to this transfer.
    for (const std::function<void()>& handler : std::exchange(handlers, {}))
    {
        handler();
    }
}

void HttpTransfer::SetProgress(float part)
{
    progress = std::clamp(part, 0.0f, 1.0f);
}

bool HttpTransfer::IsAborted() const
{
    return isAborted;
}

bool IsFileUrl(std::string_view url)
{
    return url.starts_with(fileScheme);
}

HttpAnswer ReadFileUrl(std::string_view url)
{
    const std::string_view address = url.substr(fileScheme.size());
    const std::string path(address.substr(0, address.find('?')));
    HttpAnswer answer;
    try
    {
        // The path is tried as written first, so a file with a percent sign in its name is found.
        answer.body = ReadTextFile(FileExists(path) ? path : UnescapeUrl(path));
        answer.status = 200;
    }
    catch (const FileError& error)
    {
        answer.failure = HttpFailure::File;
        answer.error = error.what();
    }
    return answer;
}

void TakeContent(const HttpRequest& request, HttpAnswer& answer)
{
    constexpr int noContent = 204;
    const bool isSaved = !request.saveTo.empty();
    if (answer.failure != HttpFailure::None || (!isSaved && !request.needsContent))
    {
        return;
    }
    if (answer.status < 200 || answer.status >= 300 || answer.status == noContent)
    {
        answer.failure = HttpFailure::Status;
        answer.error = std::to_string(answer.status) + " brings no content";
        return;
    }
    if (!isSaved)
    {
        return;
    }
    try
    {
        WriteFile(request.saveTo, answer.body);
    }
    catch (const FileError& error)
    {
        const bool isFull = error.reason == FileError::Reason::DiskFull;
        answer.failure = isFull ? HttpFailure::DiskFull : HttpFailure::File;
        answer.error = error.what();
    }
    // Cleared after a failed write too; the status stays as it was, so failure has to be checked.
    answer.body.clear();
}

} // namespace engine
