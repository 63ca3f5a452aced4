/*
 * Looks up each request in a table of prepared replies and finishes its transfer from the main
 * thread's queue, never within Send itself. Send records the request, picks a reply, a file's
 * content or a network failure, and passes it to FinishLater, which posts itself again until both
 * the frames and the seconds have passed. Table keys have no scheme, so Answer and NextReply must
 * both strip it.
 */
#include "tests/support/ScriptedHttpClient.h"

#include "engine/core/MainThreadQueue.h"

using namespace engine;

namespace
{

std::string WithoutScheme(const std::string& url)
{
    const size_t end = url.find("://");
    return end == std::string::npos ? url : url.substr(end + 3);
}

HttpAnswer AnswerOf(const ScriptedHttpClient::Reply& reply)
{
    HttpAnswer answer;
    answer.status = reply.status;
    answer.headers = reply.headers;
    answer.body = reply.body;
    // From 400 on the answer counts as failed, but it keeps its body and headers for the caller to
    // read.
    if (reply.status >= 400)
    {
        answer.failure = HttpFailure::Status;
        answer.error = std::to_string(reply.status);
    }
    return answer;
}

/// Calls itself once a frame until the answer is due.
void FinishLater(const std::shared_ptr<HttpTransfer>& transfer, const HttpAnswer& answer,
                 int frames, const std::function<bool()>& isDue)
{
    PostToMainThread([=] {
        // With 3 frames the first two runs only post the next one and the third answers. The clock
        // is not asked before the frames are used up.
        if (frames > 1 || !isDue())
        {
            FinishLater(transfer, answer, frames - 1, isDue);
            return;
        }
        HttpAnswer saved = answer;
        TakeContent(transfer->Request(), saved);
        transfer->Finish(saved);
    });
}

} // namespace

ScriptedHttpClient::ScriptedHttpClient(std::function<double()> itsClock)
    : clock(std::move(itsClock))
{
}

void ScriptedHttpClient::Answer(const std::string& address, Reply reply)
{
    replies[WithoutScheme(address)].push_back(std::move(reply));
}

std::shared_ptr<HttpTransfer> ScriptedHttpClient::Send(HttpRequest request)
{
    // Recorded before the silent case returns, so a test can see requests that are never answered.
    requests.push_back(request);
    auto transfer = std::make_shared<HttpTransfer>(std::move(request));
    if (isSilent)
    {
        return transfer;
    }
    // The request was moved into the transfer, so its address has to be read from there.
    const std::string& url = transfer->Url();
    std::function<bool()> isDue = [] { return true; };
    if (IsFileUrl(url))
    {
        FinishLater(transfer, ReadFileUrl(url), 1, isDue);
    }
    else if (const std::optional<Reply> reply = NextReply(url))
    {
        if (reply->seconds > 0)
        {
            // The end is fixed at sending: a reply of 2 seconds sent at 5 is due once the clock
            // shows 7.
            isDue = [time = clock, end = clock() + reply->seconds] { return time() >= end; };
        }
        FinishLater(transfer, AnswerOf(*reply), reply->frames, isDue);
    }
    else
    {
        FinishLater(transfer, {HttpFailure::Network, "Could not resolve host"}, 1, isDue);
    }
    return transfer;
}

std::optional<ScriptedHttpClient::Reply> ScriptedHttpClient::NextReply(const std::string& url)
{
    const std::string address = WithoutScheme(url);
    // The full address goes first, so a reply given for one query wins over the one for the bare
    // address. After that "a.b/c?x=1" is looked for as "a.b/c".
    auto found = replies.find(address);
    if (found == replies.end())
    {
        found = replies.find(address.substr(0, address.find('?')));
    }
    if (found == replies.end())
    {
        return std::nullopt;
    }
    std::deque<Reply>& left = found->second;
    const Reply reply = left.front();
    // The last reply is kept for later requests. It also means that a queue in the table is never
    // empty, so front() is valid.
    if (left.size() > 1)
    {
        left.pop_front();
    }
    return reply;
}
