/*
 * Carries out HTTP requests with libcurl on one thread of its own. Send wraps a request in an
 * HttpTransfer and puts it in the worker's waiting list. The thread makes a Job of it, whose easy
 * handle is driven by the multi handle while libcurl's callbacks fill in the answer. Results go
 * back through PostToMainThread, those of file addresses and refused settings included. The mutex
 * guards the waiting list alone; jobs and their handles stay with the thread until it is joined.
 */
#include "engine/net/CurlHttpClient.h"

#include "engine/core/Encoding.h"
#include "engine/core/MainThreadQueue.h"
#include "engine/core/Text.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <list>
#include <mutex>
#include <stdexcept>
#include <thread>

namespace engine
{
namespace
{

using Clock = std::chrono::steady_clock;

constexpr long mostRedirects = 10;
constexpr int firstErrorStatus = 400;

long Milliseconds(float seconds)
{
    // At least 1, because libcurl takes 0 as its default or as no limit: 2.5 seconds give 2500,
    // 0.0004 give 1.
    return std::max(1L, static_cast<long>(seconds * 1000));
}

/// People write addresses with blanks and letters that do not belong there.
std::string EscapeForeignLetters(std::string_view url)
{
    std::string safe;
    for (const char& c : url)
    {
        // A percent sign is not foreign, so "%20" in an address is not escaped a second time.
        const bool isForeign = c <= ' ' || c == 0x7F; // letters beyond ASCII are negative
        safe += isForeign ? EscapeUrl({&c, 1}) : std::string(1, c);
    }
    return safe;
}

template <class Type, void (*Free)(Type*)>
struct Freer
{
    void operator()(Type* thing) const { Free(thing); }
};

/// One request and what has come back for it so far.
class Job
{
public:
    explicit Job(std::shared_ptr<HttpTransfer> itsTransfer)
        : transfer(std::move(itsTransfer)),
          easy(curl_easy_init())
    {
        const HttpRequest& request = transfer->Request();
        // libcurl copies strings like this one, so the temporary may go. The request body, the
        // header list and the form are not copied and must outlive the handle's use.
        Set(CURLOPT_URL, EscapeForeignLetters(request.url).c_str());
        // File addresses are answered in StartWaiting without libcurl. The second setting also
        // keeps a redirect from leading to another scheme.
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, mostRedirects);
        // Keeps libcurl from using signals for its timeouts, which do not go with several threads.
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_CONNECTTIMEOUT_MS, Milliseconds(request.connectTimeout));
        // Zero or less sets no limit on the whole request; the idle limit in IsStalled still
        // holds.
        if (request.totalTimeout > 0)
        {
            Set(CURLOPT_TIMEOUT_MS, Milliseconds(request.totalTimeout));
        }
        Set(CURLOPT_ERRORBUFFER, errorText);
        Set(CURLOPT_PRIVATE, this);
        if (request.acceptsCompressed)
        {
            // libcurl unpacks the body itself, so TakeBody receives and counts unpacked bytes.
            Set(CURLOPT_ACCEPT_ENCODING, "gzip, deflate");
        }
        SetBody(request);
        SetHeaders(request);

        Set(CURLOPT_WRITEFUNCTION, &TakeBody);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_HEADERFUNCTION, &TakeHeader);
        Set(CURLOPT_HEADERDATA, this);
        Set(CURLOPT_XFERINFOFUNCTION, &TakeProgress);
        Set(CURLOPT_XFERINFODATA, this);
        // libcurl calls TakeProgress only when this is off; without those calls lastActivity would
        // stand still and each longer request would look stalled.
        Set(CURLOPT_NOPROGRESS, 0L);
    }

    // libcurl holds pointers to this job and its errorText, so a job must stay at one address.
    Job(const Job&) = delete;
    Job& operator=(const Job&) = delete;

    CURL* Handle() const { return easy.get(); }

    bool IsAborted() const { return transfer->IsAborted(); }

    bool IsStalled() const
    {
        // The clock starts when the job is made, so time spent connecting counts as idle too.
        return Clock::now() - lastActivity >
               std::chrono::milliseconds(Milliseconds(transfer->Request().idleTimeout));
    }

    void FinishStalled() { Report({HttpFailure::Timeout, "Request timed out"}); }

    void Finish(CURLcode result)
    {
        long status = 0;
        curl_easy_getinfo(easy.get(), CURLINFO_RESPONSE_CODE, &status);
        // Stays 0 when no response has come, for instance when the connection failed.
        answer.status = static_cast<int>(status);
        if (result != CURLE_OK)
        {
            const bool isTimeout = result == CURLE_OPERATION_TIMEDOUT;
            answer.failure = isTimeout ? HttpFailure::Timeout : HttpFailure::Network;
            answer.error = errorText[0] ? errorText : curl_easy_strerror(result);
            answer.body.clear(); // half an answer is none
        }
        else if (answer.status >= firstErrorStatus)
        {
            answer.failure = HttpFailure::Status;
            // The body is kept here, unlike after a failed transfer. Trim removes the blank left
            // over when the server sends no reason: "404 " becomes "404".
            answer.error = Trim(std::to_string(answer.status) + " " + statusText);
        }
        else
        {
            TakeContent(transfer->Request(), answer);
        }
        // The answer is moved away, so the job is of no further use and FinishDone drops it next.
        Report(std::move(answer));
    }

private:
    template <class Value>
    void Set(CURLoption option, Value value)
    {
        if (curl_easy_setopt(easy.get(), option, value) != CURLE_OK)
        {
            // Thrown out of the constructor and caught in StartWaiting, which reports it as the
            // transfer's failure.
            throw std::invalid_argument("The HTTP library refuses a setting");
        }
    }

    void SetBody(const HttpRequest& request)
    {
        // Parts win over a body when a request has both.
        if (!request.parts.empty())
        {
            form.reset(curl_mime_init(easy.get()));
            for (const HttpRequest::Part& part : request.parts)
            {
                curl_mimepart* field = curl_mime_addpart(form.get());
                curl_mime_name(field, part.name.c_str());
                curl_mime_data(field, part.content.data(), part.content.size());
                curl_mime_filename(field, part.fileName.empty() ? nullptr : part.fileName.c_str());
                curl_mime_type(field,
                               part.contentType.empty() ? nullptr : part.contentType.c_str());
            }
            Set(CURLOPT_MIMEPOST, form.get());
        }
        else if (!request.body.empty() || request.method == "POST")
        {
            // Without the size, libcurl would measure the body up to its first zero byte. An empty
            // POST comes through here too, as these options are what makes it a POST.
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
            Set(CURLOPT_POSTFIELDS, request.body.data()); // lives in the transfer
        }
        if (request.method == "HEAD")
        {
            // Set as a custom request, HEAD would leave libcurl waiting for a body that does not
            // come.
            Set(CURLOPT_NOBODY, 1L);
        }
        else if (!request.method.empty() && request.method != "GET" && request.method != "POST")
        {
            // Replaces only the word that is sent: a PUT with a body is set up like a POST above
            // and goes out as PUT.
            Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
        }
    }

    void SetHeaders(const HttpRequest& request)
    {
        headers.reset(curl_slist_append(nullptr, "Expect:")); // send a large body without asking
        for (const auto& [name, value] : request.headers)
        {
            // libcurl reads "Name:" with nothing after it as a wish to leave the header out;
            // "Name;" sends it with an empty value.
            const std::string line = name + (value.empty() ? ";" : ": " + value);
            // A line break would end this header and start another one within the value.
            if (line.find_first_of("\r\n") != std::string::npos)
            {
                throw std::invalid_argument("The header " + Trim(name) + " has a line break");
            }
            // The result can be ignored: the list has an entry already, so its head stays the
            // same.
            curl_slist_append(headers.get(), line.c_str());
        }
        Set(CURLOPT_HTTPHEADER, headers.get());
    }

    static size_t TakeBody(const char* data, size_t, size_t size, void* user)
    {
        Job& job = *static_cast<Job*>(user);
        // Returning less than size makes libcurl end the transfer with an error, which Finish
        // reports as Network. With a limit of 100 and 60 bytes stored, 40 more are taken and 41
        // are not.
        if (job.answer.body.size() + size > job.transfer->Request().largestAnswer)
        {
            return 0;
        }
        job.answer.body.append(data, size);
        return size;
    }

    static size_t TakeHeader(const char* data, size_t, size_t size, void* user)
    {
        Job& job = *static_cast<Job*>(user);
        const std::string line = Trim(std::string_view(data, size));
        if (line.starts_with("HTTP/"))
        {
            // "HTTP/1.1 404 Not Found" begins the answer, or the next one after a redirect.
            const std::vector<std::string> words = Split(line, " ");
            // In the example the words take 8 and 3 characters and the blanks 2, so the text
            // starts at 13. "HTTP/2 200" has no third word and gives an empty text.
            job.statusText =
                words.size() > 2 ? line.substr(words[0].size() + words[1].size() + 2) : "";
            job.answer.headers.clear();
        }
        const size_t colon = line.find(':');
        // Only the first colon separates, so a value may contain more of them. The empty line that
        // ends the headers has none and is skipped.
        if (colon != std::string::npos)
        {
            job.answer.headers.emplace_back(line.substr(0, colon), Trim(line.substr(colon + 1)));
        }
        return size;
    }

    static int TakeProgress(void* user, curl_off_t size, curl_off_t received, curl_off_t,
                            curl_off_t sent)
    {
        Job& job = *static_cast<Job*>(user);
        // libcurl also calls this when nothing moves, so only a changed sum counts as activity.
        if (received + sent != job.moved)
        {
            job.moved = received + sent;
            job.lastActivity = Clock::now();
        }
        // The size is 0 as long as libcurl does not know it; progress then stays as it was.
        if (size > 0)
        {
            job.transfer->SetProgress(static_cast<float>(received) / static_cast<float>(size));
        }
        return 0;
    }

    void Report(HttpAnswer result)
    {
        // The task shares ownership of the transfer, since the job may be gone before it runs.
        PostToMainThread([itsTransfer = transfer, result = std::move(result)]() mutable {
            itsTransfer->Finish(std::move(result));
        });
    }

    std::shared_ptr<HttpTransfer> transfer;
    std::unique_ptr<curl_slist, Freer<curl_slist, curl_slist_free_all>> headers;
    std::unique_ptr<curl_mime, Freer<curl_mime, curl_mime_free>> form;
    // Members are destroyed in reverse order, so the handle is cleaned up before the form and
    // headers it points to.
    std::unique_ptr<CURL, Freer<CURL, curl_easy_cleanup>> easy; ///< after what it uses

    HttpAnswer answer;
    std::string statusText;
    char errorText[CURL_ERROR_SIZE] = "";
    curl_off_t moved = 0; ///< bytes in both directions
    Clock::time_point lastActivity = Clock::now();
};

} // namespace

class CurlHttpClient::Worker
{
public:
    Worker() : multi(curl_multi_init()), thread([this] { Run(); }) {}

    ~Worker()
    {
        // The flag must be set before the wake-up, or the thread could go back to waiting. Only
        // after the join may the jobs be touched from here, and handles leave the multi handle
        // before either is cleaned up.
        isStopping = true;
        curl_multi_wakeup(multi);
        thread.join();
        for (const std::unique_ptr<Job>& job : jobs)
        {
            curl_multi_remove_handle(multi, job->Handle());
        }
        jobs.clear();
        curl_multi_cleanup(multi);
    }

    Worker(const Worker&) = delete;
    Worker& operator=(const Worker&) = delete;

    void Add(std::shared_ptr<HttpTransfer> transfer)
    {
        {
            const std::lock_guard lock(mutex);
            waiting.push_back(std::move(transfer));
        }
        // A wake-up sent while the thread is not waiting makes its next curl_multi_poll return at
        // once, so none is lost.
        curl_multi_wakeup(multi);
    }

private:
    void Run()
    {
        constexpr int longestWait = 50; // ms, to notice aborted and stalled requests
        constexpr int idleWait = 60'000;
        while (!isStopping)
        {
            StartWaiting();
            int running = 0;
            curl_multi_perform(multi, &running);
            FinishDone();
            DropStalled();
            // With no jobs the thread can sleep for long, as Add and the destructor wake it.
            curl_multi_poll(multi, nullptr, 0, jobs.empty() ? idleWait : longestWait, nullptr);
        }
    }

    void StartWaiting()
    {
        std::vector<std::shared_ptr<HttpTransfer>> fresh;
        {
            const std::lock_guard lock(mutex);
            // Swapping keeps the lock short: Add need not wait while files are read and jobs set
            // up.
            fresh.swap(waiting);
        }
        for (const std::shared_ptr<HttpTransfer>& transfer : fresh)
        {
            if (IsFileUrl(transfer->Url()))
            {
                HttpAnswer answer = ReadFileUrl(transfer->Url());
                TakeContent(transfer->Request(), answer);
                PostToMainThread(
                    [transfer, answer = std::move(answer)] { transfer->Finish(answer); });
                continue;
            }
            try
            {
                // When the constructor throws, nothing has been added to jobs yet, so no half-made
                // job is left behind.
                jobs.push_back(std::make_unique<Job>(transfer));
                curl_multi_add_handle(multi, jobs.back()->Handle());
            }
            catch (const std::invalid_argument& error)
            {
                PostToMainThread([transfer, reason = std::string(error.what())] {
                    transfer->Finish({HttpFailure::Network, reason});
                });
            }
        }
    }

    void FinishDone()
    {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(multi, &left))
        {
            Job* done = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &done);
            // Drop removes the handle, after which the message is no longer valid, so its result
            // is read first.
            done->Finish(message->data.result);
            Drop([done](const Job& job) { return &job == done; });
        }
    }

    void DropStalled()
    {
        Drop([](Job& job) {
            const bool isStalled = job.IsStalled();
            if (isStalled)
            {
                job.FinishStalled();
            }
            // An aborted job goes without a report unless it has stalled as well.
            return isStalled || job.IsAborted();
        });
    }

    template <class Condition>
    void Drop(Condition condition)
    {
        std::erase_if(jobs, [&](const std::unique_ptr<Job>& job) {
            const bool isDropped = condition(*job);
            if (isDropped)
            {
                // Erasing the job cleans up its easy handle, which libcurl wants out of the multi
                // handle by then.
                curl_multi_remove_handle(multi, job->Handle());
            }
            return isDropped;
        });
    }

    CURLM* multi;
    std::mutex mutex;
    std::vector<std::shared_ptr<HttpTransfer>> waiting; ///< sent, not yet taken by the thread
    std::list<std::unique_ptr<Job>> jobs;
    std::atomic<bool> isStopping = false;
    std::thread thread; ///< the last member: it uses the others
};

CurlHttpClient::CurlHttpClient()
{
    // Runs once in the process, before the first worker starts. The result is kept, so after a
    // failure later clients throw too.
    static const CURLcode isReady = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (isReady != CURLE_OK)
    {
        throw std::runtime_error("The HTTP library cannot start");
    }
    worker = std::make_unique<Worker>();
}

CurlHttpClient::~CurlHttpClient() = default;

std::shared_ptr<HttpTransfer> CurlHttpClient::Send(HttpRequest request)
{
    // The caller and the worker share the transfer, which is returned before the request has been
    // carried out.
    auto transfer = std::make_shared<HttpTransfer>(std::move(request));
    worker->Add(transfer);
    return transfer;
}

} // namespace engine
