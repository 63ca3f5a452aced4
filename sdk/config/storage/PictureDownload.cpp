/*
 * Joins a web transfer and the decoding after it into one thing that a routine can wait for. Start
 * returns an object even for a refused address, which is then done at once with an error.
 * Otherwise the transfer's callback either records an error or starts the decoding, and IsDone
 * turns true with the error or with the end of the decoding. Take belongs after that.
 */
#include "sdk/config/storage/PictureDownload.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/World.h"
#include "sdk/config/StringUtils.h"

using namespace engine;

namespace
{

constexpr float patience = 60; // s
// 8 << 20 is 8 * 1,048,576 = 8,388,608 bytes.
constexpr std::size_t largestPictureFile = 8 << 20;
constexpr int largestSide = 4096; // pixels

} // namespace

std::shared_ptr<PictureDownload> PictureDownload::Start(const std::string& url, Wishes wishes)
{
    auto download = std::make_shared<PictureDownload>();
    download->url = StringUtils::Secure(url);
    // The check looks at the address as Secure returned it, which is also the one that is
    // requested.
    if (!StringUtils::IsWebAddress(download->url) &&
        !(wishes.mayBeFile && IsFileUrl(download->url)))
    {
        download->error = "this is no web address";
        return download;
    }
    HttpRequest request = HttpRequest::Get(download->url);
    request.totalTimeout = patience;
    request.largestAnswer = largestPictureFile;
    download->transfer = World::Current().Outside().http->Send(std::move(request));
    // The callback holds the download weakly: a shared pointer would close a circle through the
    // transfer and keep the destructor from aborting it.
    download->transfer->WhenDone([waiting = std::weak_ptr(download),
                                  keepIn = std::move(wishes.keepIn)] {
        const std::shared_ptr<PictureDownload> self = waiting.lock();
        if (self == nullptr)
        {
            return; // nobody wants it any more
        }
        self->error = self->transfer->Error();
        if (self->error.empty())
        {
            self->loading = PictureLoading::Start(
                {.bytes = self->transfer->Text(), .largestSide = largestSide, .keepIn = keepIn});
        }
    });
    return download;
}

PictureDownload::~PictureDownload()
{
    if (transfer != nullptr && !transfer->IsDone())
    {
        transfer->Abort();
    }
}

bool PictureDownload::IsDone() const
{
    return !error.empty() || (loading != nullptr && loading->IsDone());
}

std::string PictureDownload::KeepError() const
{
    return loading != nullptr ? loading->KeepError() : std::string();
}

std::unique_ptr<Texture> PictureDownload::Take()
{
    // Without a loading the address was refused or the transfer failed, and the reason is in error
    // instead.
    std::unique_ptr<Texture> texture = loading != nullptr ? loading->Take() : nullptr;
    if (texture == nullptr)
    {
        LogWarning("The picture " + url +
                   " cannot be shown: " + (loading != nullptr ? loading->Error() : error));
        return nullptr;
    }
    return texture;
}
