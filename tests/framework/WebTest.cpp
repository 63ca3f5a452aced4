/*
 * Tests web requests and file downloads against a scripted client that answers by address, without
 * a network. A test sets the answers first, starts a request and steps the world until the answer
 * has arrived. A diary notes the events in order, and the client keeps the sent requests so that
 * their address, method, headers and body can be compared. Downloads are also checked for what
 * they leave on disk when they fail.
 */
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "framework/web/FileDownloadRequest.h"
#include "framework/web/WebRequest.h"
#include "tests/framework/FrameworkWorld.h"

#include <gtest/gtest.h>

#include <cerrno>

using namespace Stavix;
using namespace Stavix::Web;

namespace
{

ScriptedHttpClient& Http()
{
    // The cast holds only while the current world was set up with a scripted client, so a
    // FrameworkWorld has to exist first.
    return static_cast<ScriptedHttpClient&>(*engine::World::Current().Outside().http);
}

/// Writes down what a request tells.
struct Diary : engine::Referable
{
    // Takes any kind of request that has these two events. Success is left to the tests, because
    // its event is spelled differently in the two classes.
    explicit Diary(auto& request)
    {
        request.Failed.Add(this, &Diary::OnFailed);
        request.Executed.Add(this, &Diary::OnExecuted);
    }
    void OnFailed() { text += "failed "; }
    void OnSucceeded() { text += "succeeded "; }
    void OnExecuted() { text += "executed "; }
    void OnProgress(float progress) { text += engine::ToText(progress) + " "; }
    std::string text;
};

} // namespace

TEST(WebRequest, SendsParametersAndHeaders)
{
    FrameworkWorld world;
    Http().Answer("http://server/ask", {.body = "yes", .headers = {{"X-Mood", "fine"}}});
    const auto payload = std::make_shared<UrlEncodedPayload>(
        UrlEncodedPayload::CreateFromDictionary({{"a", "x y"}, {"b", "1/2"}}));
    const auto request = std::make_shared<WebRequest>("http://server/ask", payload);
    request->SetRequestHeader("X-Custom", "5");
    request->SetRequestHeader("Keep-Alive", "false");
    request->SetRequestHeader("If-Modified-Since", "2026-12-25T02:15:00");
    request->authorization = "Bearer 1";
    Diary diary(*request);
    request->Succeeded.Add(&diary, &Diary::OnSucceeded);
    request->Send([&](const WebResponse& response) { diary.text += response.text; });
    world.Step(2);

    // The events come first and the callback given to Send last, so the body ends the text.
    EXPECT_EQ(diary.text, "succeeded executed yes");
    EXPECT_EQ(request->Response()->code, 200);
    // Header names are compared without regard to letter case; the answer was given with "X-Mood".
    EXPECT_EQ(request->GetResponseHeader("x-mood"), "fine");
    const engine::HttpRequest& sent = Http().requests.at(0);
    // This payload travels in the address of a GET request, so a space becomes %20 and a slash
    // %2F.
    EXPECT_EQ(sent.url, "http://server/ask?a=x%20y&b=1%2F2");
    EXPECT_EQ(sent.method, "GET");
    const engine::HttpFields expected = {{"X-Custom", "5"},
                                         {"Connection", "close"},
                                         {"If-Modified-Since", "Fri, 25 Dec 2026 02:15:00 GMT"},
                                         {"Content-Type", "application/x-www-form-urlencoded"},
                                         {"Authorization", "Bearer 1"}};
    // The content type comes from the payload and the authorization from its field, not from
    // SetRequestHeader.
    EXPECT_EQ(sent.headers, expected);
}

TEST(WebRequest, SendsJsonAndTellsOfFailures)
{
    FrameworkWorld world;
    Http().Answer("https://server/save", {.body = "no", .status = 403});
    const auto request = std::make_shared<WebRequest>("https://server/save",
                                                      std::make_shared<JsonPayload>(R"({"a":1})"));
    Diary diary(*request);
    request->Send([&](const WebResponse& response) { diary.text += response.text; });
    world.Step(2);
    // A refused request still delivers its body to the callback, so a server's explanation is not
    // lost.
    EXPECT_EQ(diary.text, "failed executed no");
    EXPECT_FALSE(request->Response()->success);
    EXPECT_EQ(request->Response()->code, 403);
    EXPECT_EQ(Http().requests.at(0).body, R"({"a":1})");
    // The JSON payload goes into the body and turns the request into a POST.
    EXPECT_EQ(Http().requests.at(0).method, "POST");

    std::string message;
    // The only pointer to this request ends with the statement, so the request has to keep itself
    // alive until its answer is handled.
    std::make_shared<WebRequest>("http://nowhere")->Send([&](const WebResponse& response) {
        message = response.message;
    });
    world.Step(2);
    EXPECT_EQ(message, "Could not resolve host") << "although nobody held the request";
    // An address that is not a web address is a mistake of the caller and throws from Send, rather
    // than ending in the Failed event.
    EXPECT_THROW(std::make_shared<WebRequest>("file:///etc/passwd")->Send(), std::invalid_argument);
    const auto wrong = std::make_shared<WebRequest>("http://server");
    wrong->SetRequestHeader("Content-Length", "many");
    // The header is accepted when set and judged only here, where its value turns out not to be a
    // number.
    EXPECT_THROW(wrong->Send(), std::invalid_argument);
}

TEST(FileDownloadRequest, LoadsAFileWithItsProgress)
{
    FrameworkWorld world;
    Http().Answer("http://server/a/map.bin", {.body = "map", .frames = 3});
    // No file name is given, so the last part of the address is used: the file becomes
    // cache/map.bin.
    const auto download =
        std::make_shared<FileDownloadRequest>("http://server/a/map.bin", TargetDirectory::Cache);
    Diary diary(*download);
    download->Succeded.Add(&diary, &Diary::OnSucceeded);
    download->DownloadProgressChangedTo.Add(&diary, &Diary::OnProgress);
    download->StartDownload();
    world.Step(5);
    EXPECT_EQ(diary.text, "1 succeeded executed ");
    EXPECT_EQ(engine::ReadTextFile(world.folder / "cache/map.bin"), "map");

    const auto again =
        std::make_shared<FileDownloadRequest>("http://server/a/map.bin", TargetDirectory::Cache);
    Diary second(*again);
    again->StartDownload();
    // The file from the first download is in the way. This is found out within StartDownload, so
    // the events arrive without a step.
    EXPECT_EQ(second.text, "failed executed ");
    EXPECT_EQ(again->StatusCode(), FileDownloaderStatusCode::FileAlreadyExist);
}

TEST(FileDownloadRequest, SaysWhyItFailed)
{
    FrameworkWorld world;
    Http().Answer("http://server/404", {.status = 404});
    Http().Answer("http://server/503", {.status = 503});
    Http().Answer("http://server/304", {.status = 304});
    Http().Answer("http://server/302", {.body = "moved", .status = 302});
    Http().Answer("http://server/ok", {.body = "new"});
    // Runs one download to its end and returns its status. All of them write to the same file
    // name, so overwriting is allowed; otherwise an earlier file would decide the result.
    const auto statusOf = [&](const std::string& url, bool isCancelled = false) {
        const auto download =
            std::make_shared<FileDownloadRequest>(url, "file", TargetDirectory::Cache);
        download->overwriteIfExists = true;
        download->StartDownload();
        if (isCancelled)
        {
            // Cancelled before the world is stepped, so the scripted answer has not been handled
            // yet.
            download->CancelDownload();
        }
        world.Step(3);
        EXPECT_TRUE(download->Completed());
        // Holds for every outcome: there is an error text exactly when the status is not Success.
        EXPECT_EQ(download->Error().empty(),
                  download->StatusCode() == FileDownloaderStatusCode::Success);
        return download->StatusCode();
    };
    EXPECT_EQ(statusOf("http://server/404"), FileDownloaderStatusCode::BadWebRequest);
    EXPECT_EQ(statusOf("http://server/503"), FileDownloaderStatusCode::ServerError);
    EXPECT_EQ(statusOf("http://nowhere"), FileDownloaderStatusCode::BadWebRequest);
    EXPECT_EQ(statusOf("http://server/ok", true), FileDownloaderStatusCode::WebRequestCanceled);

    // Put in place so that the end of the test can show whether a failed download damaged the
    // existing file.
    engine::WriteFile(world.folder / "cache/file", "old");
    engine::SetDiskFault([] { return ENOSPC; });
    EXPECT_EQ(statusOf("http://server/ok"), FileDownloaderStatusCode::NoSpaceOnDisk);
    // Only a full disk has a status of its own; another disk error counts as a failed save.
    engine::SetDiskFault([] { return EIO; });
    EXPECT_EQ(statusOf("http://server/ok"), FileDownloaderStatusCode::FileSaveFailed);
    EXPECT_EQ(statusOf("http://server/304"), FileDownloaderStatusCode::BadWebRequest);
    // Neither 304 nor 302 is an error code in HTTP, but neither brings the file. The disk fault is
    // still set, so the status also shows that the answer is judged before saving is tried.
    EXPECT_EQ(statusOf("http://server/302"), FileDownloaderStatusCode::BadWebRequest);
    // Takes the fault away again, without which the last download could not be saved.
    engine::SetDiskFault({});
    // Every attempt so far failed, some of them while saving, and the old content is untouched.
    EXPECT_EQ(engine::ReadTextFile(world.folder / "cache/file"), "old");
    EXPECT_EQ(statusOf("http://server/ok"), FileDownloaderStatusCode::Success);
    EXPECT_EQ(engine::ReadTextFile(world.folder / "cache/file"), "new");
}
