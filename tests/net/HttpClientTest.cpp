/*
 * Runs the HTTP client against a server on the same machine and checks answers, failures, aborts,
 * saving to files and file addresses. The requested path selects the server's behaviour in
 * AnswerByPath, and Ask sends a request and waits until it has ended, so tests can read the
 * transfer directly. The scripted client at the end needs no server: its answers come from a table
 * and arrive when the main thread queue is drained.
 */
#include "engine/core/MainThreadQueue.h"
#include "engine/files/Files.h"
#include "tests/support/LoopbackServer.h"
#include "tests/support/PatientHttpClient.h"
#include "tests/support/ScriptedHttpClient.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// The length is given because the data contains zero bytes, at which a plain C string would end.
// The same 26 is announced as Content-Length by /packed.
const std::string packed(
    "\x1f\x8b\x08\x00\x00\x00\x00\x00\x02\x03\x2b\x48\x4c\xce\x4e\x4d\x01\x00\x10"
    "\xb4\xf6\x21\x06\x00\x00\x00",
    26);

/// Each path is a server with its own manners.
void AnswerByPath(const std::string& request, const LoopbackServer::Connection& connection)
{
    const auto asksFor = [&](const char* path) {
        // The spaces on both sides make the whole path match, as in "GET /echo HTTP/1.1". A longer
        // path or one with a query falls through to the 404 answer.
        return request.find(std::string(" ") + path + " ") != std::string::npos;
    };
    if (asksFor("/echo"))
    {
        // The body is the request itself, so a test can read from the answer exactly what the
        // client sent.
        connection.Send("HTTP/1.1 200 OK\r\nX-Kind: echo\r\nContent-Length: " +
                        std::to_string(request.size()) + "\r\n\r\n" + request);
    }
    else if (asksFor("/moved"))
    {
        connection.Send("HTTP/1.1 302 Found\r\nX-Old: 1\r\nLocation: /echo\r\n"
                        "Content-Length: 0\r\n\r\n");
    }
    else if (asksFor("/loop"))
    {
        connection.Send("HTTP/1.1 302 Found\r\nLocation: /loop\r\nContent-Length: 0\r\n\r\n");
    }
    else if (asksFor("/to-file"))
    {
        // A redirect must not lead from the network to a local file; the client has to end with a
        // network failure instead.
        connection.Send("HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\n"
                        "Content-Length: 0\r\n\r\n");
    }
    else if (asksFor("/packed"))
    {
        connection.Send("HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 26\r\n\r\n" +
                        packed);
    }
    else if (asksFor("/cut"))
    {
        // Nine bytes come where 100 were promised, and then the connection ends.
        connection.Send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly this");
    }
    else if (asksFor("/empty"))
    {
        connection.Send("HTTP/1.1 204 No Content\r\n\r\n");
    }
    else if (asksFor("/silent"))
    {
        connection.Send("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nonly this");
        // Holding the connection open is what sets this apart from /cut: the client sees no end
        // and has to give up by its idle timeout.
        connection.WaitForEnd();
    }
    else if (asksFor("/nonsense"))
    {
        // There is no status line, so this cannot be read as an HTTP answer.
        connection.Send("\r\n\r\nwhat?");
    }
    else
    {
        connection.Send("HTTP/1.1 404 Not Found\r\nContent-Length: 5\r\n\r\nsorry");
    }
}

class Http : public testing::Test
{
protected:
    // The returned transfer has already ended, well or badly. Requests sent earlier through the
    // same client are waited for too.
    std::shared_ptr<HttpTransfer> Ask(HttpRequest request)
    {
        const auto transfer = client.Send(std::move(request));
        client.WaitForAnswers();
        return transfer;
    }

    // Members are destroyed in reverse order, so the client goes first while the server it may
    // still be connected to exists.
    LoopbackServer server{AnswerByPath};
    PatientHttpClient client;
};

} // namespace

TEST_F(Http, SendsWhatIsAskedAndBringsTheAnswer)
{
    HttpRequest request = HttpRequest::PostForm(server.Url("/echo"), {{"a", "1 & 2"}, {"b", ""}});
    request.headers.emplace_back("Authorization", "token");
    const auto posted = Ask(request);
    EXPECT_EQ(posted->Error(), "");
    EXPECT_EQ(posted->Answer().status, 200);
    EXPECT_EQ(posted->Header("x-kind"), "echo");
    EXPECT_EQ(posted->Header("absent"), std::nullopt);
    EXPECT_EQ(posted->Progress(), 1.0f);
    EXPECT_TRUE(posted->Text().starts_with("POST /echo HTTP/1.1\r\n"));
    EXPECT_NE(posted->Text().find("Authorization: token\r\n"), std::string::npos);
    // The form body follows the blank line: the space becomes %20, the ampersand %26, and the
    // empty value still sends its name as "b=".
    EXPECT_TRUE(posted->Text().ends_with("\r\n\r\na=1%20%26%202&b="));

    request = HttpRequest::Get(server.Url("/echo"));
    // Parts turn the request into a multipart form. The file content holds a zero byte, so its
    // length of 3 is passed along to keep the y behind it.
    request.parts = {{"action", "upload"}, {"file", std::string("x\0y", 3), "run.bin"}};
    const auto form = Ask(request);
    EXPECT_NE(form->Text().find("name=\"file\"; filename=\"run.bin\""), std::string::npos);
    // Nine bytes are sought: four for the blank line, three for the content and two for the line
    // end after it.
    EXPECT_NE(form->Text().find(std::string("\r\n\r\nx\0y\r\n", 9)), std::string::npos);

    const auto moved = Ask(HttpRequest::Get(server.Url("/moved")));
    EXPECT_TRUE(moved->Text().starts_with("GET /echo"));
    // Headers of the redirecting answer must not mix with those of the final one.
    EXPECT_EQ(moved->Header("X-Old"), std::nullopt);
    EXPECT_EQ(Ask(HttpRequest::Get(server.Url("/packed")))->Text(), "packed");
}

TEST_F(Http, EveryFailureEndsTheRequestWithAnError)
{
    // Apart from the failing answers of the server, the table covers a port where nothing is
    // expected to listen, a scheme the client does not take and an empty address.
    const std::pair<std::string, HttpFailure> cases[] = {
        {server.Url("/absent"), HttpFailure::Status},
        {server.Url("/cut"), HttpFailure::Network},
        {server.Url("/loop"), HttpFailure::Network},
        {server.Url("/to-file"), HttpFailure::Network},
        {server.Url("/nonsense"), HttpFailure::Network},
        {server.Url("/silent"), HttpFailure::Timeout},
        {"http://127.0.0.1:1/", HttpFailure::Network},
        {"ftp://127.0.0.1/", HttpFailure::Network},
        {"", HttpFailure::Network},
    };
    for (const auto& [url, failure] : cases)
    {
        HttpRequest request = HttpRequest::Get(url);
        // The silent server is given up after 0.3 seconds. The others keep a long limit, so that a
        // slow machine does not turn their failure into a timeout.
        request.idleTimeout = failure == HttpFailure::Timeout ? 0.3f : 60.0f;
        const auto transfer = Ask(request);
        EXPECT_EQ(transfer->Answer().failure, failure) << url;
        EXPECT_NE(transfer->Error(), "") << url;
        // A complete answer with a bad status keeps its body. After any other failure the text is
        // empty, even for /cut and /silent, where "only this" had arrived.
        EXPECT_EQ(transfer->Text(), failure == HttpFailure::Status ? "sorry" : "") << url;
    }
    EXPECT_EQ(Ask(HttpRequest::Get(server.Url("/absent")))->Error(), "404 Not Found");

    HttpRequest smuggling = HttpRequest::Get(server.Url("/echo"));
    // The line break would end X-Name and begin a second header, so the request has to end with an
    // error.
    smuggling.headers = {{"X-Name", "a\r\nX-Other: b"}};
    EXPECT_NE(Ask(smuggling)->Error(), "");
}

TEST_F(Http, AnAbortedRequestEndsAtOnceAndOnlyOnce)
{
    const auto transfer = client.Send(HttpRequest::Get(server.Url("/silent")));
    int ends = 0;
    transfer->WhenDone([&] { ++ends; });
    transfer->Abort();
    // The failure is there as soon as Abort returns, without waiting for answers.
    EXPECT_EQ(transfer->Answer().failure, HttpFailure::Aborted);
    // Another request is run to its end before counting, which gives a second, late call of
    // WhenDone the chance to show up.
    EXPECT_EQ(Ask(HttpRequest::Get(server.Url("/packed")))->Text(), "packed");
    EXPECT_EQ(ends, 1);
}

TEST_F(Http, SavesOnlyWholeAnswers)
{
    const TemporaryFolder folder;
    HttpRequest request = HttpRequest::Get(server.Url("/packed"));
    // The folder "new" does not exist yet and has to be created on saving.
    request.saveTo = folder / "new/file";
    EXPECT_EQ(Ask(request)->Error(), "");
    EXPECT_EQ(ReadTextFile(request.saveTo), "packed");

    // A broken answer and one without a body both count as errors when saving, and the file from
    // the earlier success must keep its content.
    for (const char* path : {"/cut", "/empty"})
    {
        request.url = server.Url(path);
        EXPECT_NE(Ask(request)->Error(), "") << path;
        EXPECT_EQ(ReadTextFile(request.saveTo), "packed");
    }

    request.url = server.Url("/packed");
    // "new/file" is a file by now, so no folder of that name can be made and the saving fails.
    request.saveTo = folder / "new/file/below";
    EXPECT_EQ(Ask(request)->Answer().failure, HttpFailure::File);
}

TEST_F(Http, ReadsFilesWhateverQueryFollows)
{
    const TemporaryFolder folder;
    WriteFile(folder / "my list.csv", "a,b");
    // The query is not part of the file name, and a space may be written plainly or as %20.
    EXPECT_EQ(Ask(HttpRequest::Get("file://" + folder / "my list.csv?lang=EN"))->Text(), "a,b");
    EXPECT_EQ(Ask(HttpRequest::Get("file://" + folder / "my%20list.csv"))->Text(), "a,b");
    EXPECT_EQ(Ask(HttpRequest::Get("file:///absent"))->Answer().failure, HttpFailure::File);
}

TEST(ScriptedHttpClient, AnswersFromItsTableAfterTheTimeGiven)
{
    double now = 0;
    // The client reads the time from this variable, so the test moves the clock by assigning to
    // it.
    ScriptedHttpClient client([&] { return now; });
    // Two answers for one address are used up in the order they were given: the first request gets
    // "first", the next "second".
    client.Answer("http://host/list", {"first"});
    client.Answer("http://host/list", {.body = "second", .frames = 2});
    client.Answer("host/slow", {.body = "slow", .seconds = 1.5});

    // The table entry says http and has no query, yet it matches: neither the scheme nor the query
    // counts in the lookup.
    const auto first = client.Send(HttpRequest::Get("https://host/list?lang=EN"));
    const auto second = client.Send(HttpRequest::Get("http://host/list"));
    const auto slow = client.Send(HttpRequest::Get("http://host/slow"));
    const auto unknown = client.Send(HttpRequest::Get("http://other/"));
    EXPECT_FALSE(first->IsDone());
    DrainMainThreadQueue();
    EXPECT_EQ(first->Text(), "first");
    EXPECT_NE(unknown->Error(), "");
    EXPECT_FALSE(second->IsDone());
    // The second drain is the second frame for "second", and the clock has reached the 1.5 seconds
    // of "slow", so both are due.
    now = 1.5;
    DrainMainThreadQueue();
    EXPECT_EQ(second->Text(), "second");
    EXPECT_EQ(slow->Text(), "slow");
}
