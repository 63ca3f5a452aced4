#pragma once

#include "engine/core/Bytes.h"

#include <atomic>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine
{

using HttpFields = std::vector<std::pair<std::string, std::string>>; ///< names with their values

/// What to ask a server, or a file behind a file:// address, for.
struct HttpRequest
{
    /// One field or file of a multipart form.
    struct Part
    {
        std::string name;
        std::string content;
        std::string fileName;    ///< empty for a plain field
        std::string contentType; ///< empty for the usual one
    };

    std::string url;
    std::string method; ///< empty for GET, or POST when there is something to send
    HttpFields headers;
    std::string body;
    std::vector<Part> parts;               ///< sent in place of the body when there are any
    std::string saveTo;                    ///< a file for the answer, written once it is complete
    bool needsContent = false;             ///< an answer without any is a failure; so with a file
    bool acceptsCompressed = true;         ///< gzip and deflate, unpacked on arrival
    float connectTimeout = 15;             ///< s
    float idleTimeout = 30;                ///< s without any data
    float totalTimeout = 0;                ///< s for everything; 0: as long as data comes
    std::size_t largestAnswer = 256 << 20; ///< bytes; more is a failure

    static HttpRequest Get(std::string url);
    static HttpRequest PostForm(std::string url, const HttpFields& fields);
};

enum class HttpFailure
{
    None,
    Network, ///< no connection, a broken one or a wrong certificate
    Timeout,
    Aborted,
    Status, ///< an error of the server, 400 or above; where content is wanted, none came
    DiskFull,
    File, ///< the file could not be read or written
};

struct HttpAnswer
{
    HttpFailure failure = HttpFailure::None;
    std::string error; ///< empty when all went well
    int status = 0;    ///< 200 is fine; 0 when no server answered
    HttpFields headers;
    std::string body;
};

/// A request under way. It is for the main thread and ends between two frames, always: with an
/// answer or with an error.
class HttpTransfer
{
public:
    explicit HttpTransfer(HttpRequest request);

    const HttpRequest& Request() const;
    const std::string& Url() const;

    bool IsDone() const;
    float Progress() const; ///< of the answer, from 0 to 1

    /// What came back; empty until it is done.
    const HttpAnswer& Answer() const;
    const std::string& Error() const;
    const std::string& Text() const;
    ByteView Bytes() const;
    std::optional<std::string> Header(std::string_view name) const; ///< in any letter case

    /// Ends it at once, with an error.
    void Abort();

    /// Calls this when it is done, at once if it is already.
    void WhenDone(std::function<void()> handler);

    /// For clients only: what comes after the end is ignored.
    void Finish(HttpAnswer result);
    void SetProgress(float part); ///< from any thread
    bool IsAborted() const;       ///< from any thread

private:
    const HttpRequest request;
    HttpAnswer answer;
    bool isDone = false;
    std::vector<std::function<void()>> handlers;
    std::atomic<float> progress = 0;
    std::atomic<bool> isAborted = false;
};

class HttpClient
{
public:
    virtual ~HttpClient() = default;

    virtual std::shared_ptr<HttpTransfer> Send(HttpRequest request) = 0;
};

bool IsFileUrl(std::string_view url);

/// For clients: answers a file:// address; a query after the path is ignored.
HttpAnswer ReadFileUrl(std::string_view url);

/// For clients: checks that a good answer brings the content that the request needs, and moves it
/// to the file that the request names, if any.
void TakeContent(const HttpRequest& request, HttpAnswer& answer);

} // namespace engine
