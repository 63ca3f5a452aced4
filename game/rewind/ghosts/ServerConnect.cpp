/*
 * Sends files and texts to an upload server as multipart forms. UploadFile and SaveOnServer each
 * build a form and hand it to UploadData, which starts the transfer and returns without waiting.
 * The outcome arrives through one of two events, so listeners should subscribe before the upload.
 */
#include "game/rewind/ghosts/ServerConnect.h"

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/scene/World.h"

namespace PellorGhost
{

void ServerConnect::UploadFile(const std::string& filePath, const std::string& fileName,
                               const std::string& fileExtension, const std::string& mimeType)
{
    const std::string name = fileName + fileExtension;
    // Path and name are joined as they are, so the path has to end with a separator.
    const engine::Bytes bytes = engine::ReadFile(filePath + name);
    UploadData({{"action", "level upload", {}, {}},
                {"file", std::string(bytes.begin(), bytes.end()),
                 engine::ToText(engine::DateTime::Now()) + "_" + name, mimeType}},
               URL);
}

void ServerConnect::SaveOnServer(const std::string& data, const std::string& fileName)
{
    const std::string time = engine::ToText(engine::DateTime::Now().TimeOfDay());
    UploadData({{"fileName", time + fileName, {}, {}}, {"data", data, {}, {}}}, URL);
}

void ServerConnect::UploadData(std::vector<engine::HttpRequest::Part> form, const std::string& url)
{
    // Here the failure is announced before the call returns, unlike that of a transfer.
    if (url.empty())
    {
        FailedWhenConnectingWithServer("there is no upload server");
        return;
    }
    // 1 << 20 is 1,048,576, or 1 MiB.
    constexpr std::size_t largestAnswer = 1 << 20; // bytes

    engine::HttpRequest request;
    request.url = url;
    request.parts = std::move(form);
    request.largestAnswer = largestAnswer;
    const auto transfer = engine::World::Current().Outside().http->Send(std::move(request));
    transfer->WhenDone([&answer = transfer->Answer()] {
        // An empty error text marks success; exactly one of the two events is raised for the
        // answer.
        if (answer.error.empty())
        {
            DataUploaded(answer.body);
            return;
        }
        engine::LogError("Error during upload: " + answer.error);
        FailedWhenConnectingWithServer(answer.error);
    });
}

} // namespace PellorGhost
