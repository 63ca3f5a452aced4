/*
 * Answers HTTP requests from a table of documents, or spoils the answer in a way chosen by the
 * current mood. The test fills the table and sets the mood from its own thread, while Answer runs
 * on the connection threads of the loopback server. A mutex therefore guards the documents and the
 * request counts, and the mood is atomic. Each request is counted before the mood is looked at, so
 * spoilt answers count too.
 */
#include "tests/support/LyingServer.h"

#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "tests/support/BuiltContent.h"

#include <algorithm>
#include <chrono>
#include <filesystem>

using Connection = LoopbackServer::Connection;

namespace
{

std::string Head(const std::string& status, const std::string& kind, std::size_t length)
{
    return "HTTP/1.1 " + status + "\r\nContent-Type: " + kind +
           "\r\nContent-Length: " + std::to_string(length) + "\r\n\r\n";
}

std::string Whole(const std::string& body, const std::string& kind = "application/octet-stream")
{
    return Head("200 OK", kind, body.size()) + body;
}

/// Something that a reader of this kind of file understands, and that says nothing it looks for.
std::string OfAnotherKind(const std::string& path)
{
    if (path.ends_with(".json"))
    {
        return R"({"status": "ok", "campaigns": 7, "applications": {"a": [null]}})";
    }
    if (path.ends_with(".png"))
    {
        return "<svg xmlns='http://www.w3.org/2000/svg'/>";
    }
    if (path.ends_with(".csv"))
    {
        return "name,age\nAnn,31\n,,,,,,,,,,\n";
    }
    return "<html><head><title>Welcome</title></head><body><p>Hello</p></body></html>";
}

void SendSlowly(const Connection& connection, const std::string& answer)
{
    constexpr std::size_t pieces = 40;
    // The added 1 keeps the step above zero for short answers: 100 bytes go out 3 at a time, in 34
    // sends with 5 ms after each.
    const std::size_t length = answer.size() / pieces + 1;
    for (std::size_t start = 0; start < answer.size(); start += length)
    {
        if (!connection.Send(answer.substr(start, length)))
        {
            return;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
}

} // namespace

std::string ToText(ServerMood mood)
{
    // In the order of the enum, whose value is the index: a new mood needs its name at the same
    // place.
    constexpr const char* names[] = {"Honest",    "Silent", "Slow", "CutOff", "LogIn",
                                     "WrongKind", "Empty",  "Huge", "Broken"};
    return names[static_cast<int>(mood)];
}

void LyingServer::Serve(const std::string& path, std::string content)
{
    const std::lock_guard lock(mutex);
    documents[path] = std::move(content);
}

void LyingServer::ServePromotion()
{
    for (const auto& file : std::filesystem::directory_iterator(PromotionFolder()))
    {
        // The documents name a fixed local address; it is replaced by this server's, whose port
        // differs from run to run, so that their links lead back here.
        Serve(
            "/" + file.path().filename().string(),
            engine::Replace(engine::ReadTextFile(file.path()), "http://127.0.0.1:8123/", Url("/")));
    }
}

int LyingServer::Requests(const std::string& path) const
{
    const std::lock_guard lock(mutex);
    const auto found = requests.find(path);
    return found != requests.end() ? found->second : 0;
}

void LyingServer::Answer(const std::string& request, const Connection& connection)
{
    const std::size_t start = request.find(' ') + 1;
    // "GET /main.xml?a=1 HTTP/1.1" gives "/main.xml": the path ends at the query or at the next
    // space.
    const std::string path = request.substr(start, request.find_first_of(" ?", start) - start);
    std::string content;
    bool isKnown = false;
    {
        // Held just long enough to count and copy, so that a slow or silent answer does not block
        // other requests or the test.
        const std::lock_guard lock(mutex);
        ++requests[path];
        const auto found = documents.find(path);
        isKnown = found != documents.end();
        content = isKnown ? found->second : "";
    }
    switch (mood.load())
    {
    case ServerMood::Honest:
        connection.Send(isKnown ? Whole(content) : Head("404 Not Found", "text/plain", 0));
        break;
    case ServerMood::Silent:
        // Looks at the mood afresh, so a change by the test ends the wait. So does the server's
        // destructor, since its shutdown makes HasEnded true.
        while (mood == ServerMood::Silent && !connection.HasEnded())
        {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        break;
    case ServerMood::Slow:
        SendSlowly(connection, Whole(content));
        break;
    case ServerMood::CutOff:
        // Promises 100 bytes more than there are and sends half: for 300 bytes it announces 400
        // and sends 150. Even an empty document thus falls short.
        connection.Send(Head("200 OK", "text/plain", content.size() + 100) +
                        content.substr(0, content.size() / 2));
        break;
    case ServerMood::LogIn:
        connection.Send(Whole("<!DOCTYPE html><html><body>Please log in<br></html>", "text/html"));
        break;
    case ServerMood::WrongKind:
        connection.Send(Whole(OfAnotherKind(path)));
        break;
    case ServerMood::Empty:
        connection.Send("HTTP/1.1 204 No Content\r\n\r\n");
        break;
    case ServerMood::Huge: {
        const std::string more(1 << 20, ' ');
        // Without a Content-Length the body lasts as long as the connection, so the client must
        // give up by itself; the failing Send then ends the loop.
        connection.Send("HTTP/1.1 200 OK\r\n\r\n" + content);
        while (connection.Send(more))
        {
        }
        break;
    }
    case ServerMood::Broken: {
        const std::string excuse = "<config><A>sorry</A></config>";
        connection.Send(Head("500 Internal Server Error", "text/xml", excuse.size()) + excuse);
        break;
    }
    }
}
