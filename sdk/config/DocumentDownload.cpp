/*
 * Puts the same limits on each document request and hands it to the current world's HTTP client.
 */
#include "sdk/config/DocumentDownload.h"

#include "engine/scene/World.h"

using namespace engine;

std::shared_ptr<HttpTransfer> DownloadDocument(HttpRequest request, float patience)
{
    // 1048576 bytes; this and the two other settings replace whatever the request carried.
    constexpr std::size_t largestDocument = 1 << 20;
    request.totalTimeout = patience;
    request.largestAnswer = largestDocument;
    request.needsContent = true;
    return World::Current().Outside().http->Send(std::move(request));
}

std::shared_ptr<HttpTransfer> DownloadDocument(const std::string& url)
{
    return DownloadDocument(HttpRequest::Get(url));
}
