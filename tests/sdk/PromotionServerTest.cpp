/*
 * Fetches pictures over real HTTP from a server on this machine and checks that only a whole
 * picture becomes a texture. Serve picks its answer by the path of the request, from a good
 * picture to redirects and broken bodies. The test starts a PictureDownload for each path and
 * steps the world until it is done.
 */
#include "engine/core/Background.h"
#include "engine/files/Files.h"
#include "engine/net/CurlHttpClient.h"
#include "sdk/config/storage/PictureDownload.h"
#include "tests/support/BuiltContent.h"
#include "tests/support/LoopbackServer.h"
#include "tests/support/TestWorld.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

using namespace engine;

namespace
{

// Content-Length counts the bytes of the body, 3 for "abc". Extra fields go in front of it, so
// each must bring its own line end.
std::string Answer(const std::string& body, const std::string& fields = "")
{
    return "HTTP/1.1 200 OK\r\n" + fields + "Content-Length: " + std::to_string(body.size()) +
           "\r\n\r\n" + body;
}

/// Sends the picture that is asked for, each path in its own way.
void Serve(const std::string& request, const LoopbackServer::Connection& connection)
{
    const std::string picture = ReadTextFile(PromotionFolder() + "/tram-landscape.png");
    if (request.starts_with("GET /good"))
    {
        connection.Send(Answer(picture));
    }
    else if (request.starts_with("GET /moved"))
    {
        connection.Send("HTTP/1.1 302 Found\r\nLocation: /good\r\nContent-Length: 0\r\n\r\n");
    }
    else if (request.starts_with("GET /circle"))
    {
        // Leads back to itself, so only a limit on redirects can end this download.
        connection.Send("HTTP/1.1 302 Found\r\nLocation: /circle\r\nContent-Length: 0\r\n\r\n");
    }
    else if (request.starts_with("GET /file"))
    {
        connection.Send("HTTP/1.1 302 Found\r\nLocation: file:///etc/passwd\r\n\r\n");
    }
    else if (request.starts_with("GET /endless"))
    {
        // 9 MiB with no length announced: the client can notice the size only while it receives.
        connection.Send("HTTP/1.1 200 OK\r\n\r\n" + std::string(9 << 20, 'x'));
    }
    else
    {
        // Promises 90000 bytes and sends 99, like a connection that breaks off.
        connection.Send("HTTP/1.1 200 OK\r\nContent-Length: 90000\r\n\r\n" + picture.substr(0, 99));
    }
}

} // namespace

TEST(PictureDownload, TakesPicturesFromARealServerAndNothingElse)
{
    SetBackgroundAtOnce(false);
    Platform platform;
    // The client has to be in the platform before the world is built from it.
    platform.http = std::make_shared<CurlHttpClient>();
    TestWorld test(platform);
    LoopbackServer server(&Serve);
    const auto load = [&](const std::string& path) {
        const auto download = PictureDownload::Start(server.Url(path), {});
        while (!download->IsDone())
        {
            test.Step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1)); // the server is a thread
        }
        const std::unique_ptr<Texture> texture = download->Take();
        // A width of 0 stands for no texture, which no real picture has.
        return texture != nullptr ? texture->Width() : 0;
    };
    EXPECT_EQ(load("/good"), 1280);
    EXPECT_EQ(load("/moved"), 1280);
    for (const char* path : {"/circle", "/file", "/endless", "/cut"})
    {
        EXPECT_EQ(load(path), 0) << path;
    }
    // Here the address itself names a file, without a redirect. Reading /dev/zero would never end,
    // so it must not be opened at all.
    EXPECT_EQ(PictureDownload::Start("file:///dev/zero", {})->Take(), nullptr);
}
