#pragma once

#include "engine/net/HttpClient.h"
#include "engine/render/PictureLoading.h"

#include <memory>
#include <string>

/// A picture that comes from the web and is decoded beside the game. Routines can wait for it.
/// Servers may send anything: what is too large, too slow or no picture is a failure.
class PictureDownload
{
public:
    struct Wishes
    {
        bool mayBeFile = false; ///< the address may lead to a file of this device
        std::string keepIn;     ///< a file that gets the picture; empty for none
    };

    static std::shared_ptr<PictureDownload> Start(const std::string& url, Wishes wishes);

    PictureDownload() = default;
    ~PictureDownload(); ///< gives up what is still under way
    PictureDownload(const PictureDownload&) = delete;
    PictureDownload& operator=(const PictureDownload&) = delete;

    bool IsDone() const;

    /// Once it is done: the picture, for whoever asks first. Null when there is none; then the log
    /// says why.
    std::unique_ptr<engine::Texture> Take();

    const std::string& Url() const { return url; }

    /// Why the picture could not be kept; empty when it was.
    std::string KeepError() const;

private:
    std::string url;
    std::string error;
    std::shared_ptr<engine::HttpTransfer> transfer;
    std::shared_ptr<engine::PictureLoading> loading; ///< once it has arrived
};
