/*
 * Serves interstitial and video adverts as web pages in the native view, and keeps pages on the
 * device by placement name. Requests go down through PMWKTagsBinding; results come back through
 * the events of the PMWKTagsManager that Initialize creates, and the handlers here pass them on as
 * tracking events. The two availability flags are set when a load is requested and cleared when
 * the display is reported. GetNewTagFile stores a page and a mark in the preferences, and GetTag
 * wants both before it returns a page.
 */
#include "sdk/mediation/webtags/IOSPMWKTagsProvider.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Files.h"
#include "engine/scene/Preferences.h"
#include "engine/scene/SceneObject.h"
#include "sdk/config/DocumentDownload.h"
#include "sdk/config/StringUtils.h"
#include "sdk/config/XmlLoader.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/crosspromo/campaign/PMCrossPromoPlayableData.h"
#include "sdk/mediation/webtags/PMWKTagsBinding.h"
#include "sdk/mediation/webtags/PMWKTagsManager.h"

using namespace engine;

namespace
{

const std::string providerTag = "MZ";
const std::string interstitialType = "interstitial";
const std::string videoType = "video";

// The native view's own names of the two.
constexpr const char* defaultInter = "default_wk_inter_tag";
constexpr const char* defaultVideo = "default_wk_video_tag";

} // namespace

void IOSPMWKTagsProvider::Describe(TypeBuilder<IOSPMWKTagsProvider>& type)
{
    type.Base<IProvider>();
}

void IOSPMWKTagsProvider::Initialize(engine::Transform& parent, const std::vector<std::string>& ids)
{
    using Self = IOSPMWKTagsProvider;

    IProvider::Initialize(parent, ids);
    // The native view finds the manager by its object name, so another name here would cut off its
    // reports.
    auto& manager = SceneObject::Create("PMWKTagsManager", &parent).AddComponent<PMWKTagsManager>();
    manager.PMWKTagsLoadSuccesEvent.Add(this, &Self::OnLoaded);
    manager.PMWKTagsLoadFailEvent.Add(this, &Self::OnLoadFailed);
    manager.PMWKTagsDisplayDidSucceedEvent.Add(this, &Self::OnDisplayed);
}

// --- Adverts

void IOSPMWKTagsProvider::CacheInterstitial(Text /*variant*/)
{
    PMWKTagsBinding::LoadTag(PMCrossPromoPlayableDataCollection::getPlayableAdURL_inter(),
                             interstitialType);
    // Set at the request, not at the arrival: OnLoaded and OnLoadFailed leave the flag alone, and
    // OnDisplayed clears it.
    isInterstitialAvailable = true;
}

bool IOSPMWKTagsProvider::ShowAd(Text /*variant*/)
{
    PMWKTagsBinding::ShowTag(interstitialType);
    return true;
}

void IOSPMWKTagsProvider::CacheVideo(Text /*variant*/)
{
    PMWKTagsBinding::LoadTag(PMCrossPromoPlayableDataCollection::getPlayableAdURL_video(),
                             videoType);
    isVideoAvailable = true;
}

void IOSPMWKTagsProvider::ShowVideoForCoin(Text /*variant*/)
{
    PMWKTagsBinding::ShowTag(videoType);
}

void IOSPMWKTagsProvider::OnLoaded(Text type)
{
    // A loaded interstitial raises no event here; a loaded video does.
    if (type == videoType)
    {
        Track(VideoCachedSuccessfulEvent, "OnVideoCachedSuccessfulEvent", providerTag);
    }
}

void IOSPMWKTagsProvider::OnLoadFailed(Text placement)
{
    // Failures arrive with a placement name, not with the type that the other two events carry,
    // hence the other pair of constants.
    if (placement == defaultInter)
    {
        Track(InterstitialCachedFailEvent, "OnInterstitialCachedFailEvent", providerTag);
    }
    else if (placement == defaultVideo)
    {
        Track(VideoCachedFailEvent, "OnVideoCachedFailEvent", providerTag);
    }
}

void IOSPMWKTagsProvider::OnDisplayed(Text type)
{
    constexpr int points = 1;

    if (type == interstitialType)
    {
        isInterstitialAvailable = false;
        Track(InterstitialDisplayEvent, "OnInterstitialDisplayEvent", providerTag);
        // One report serves as both display and end, since an advert that has shown counts as
        // over.
        EndOfAdEvent();
    }
    else if (type == videoType)
    {
        isVideoAvailable = false;
        Track(VideoDisplayEvent, "OnVideoDisplayEvent", providerTag);
        // The point for watching is given on the display report as well.
        VideoWatchedWithSuccessEvent(points);
    }
}

// --- Kept pages

Routine IOSPMWKTagsProvider::GetNewTagFile(std::string url, std::string tagName)
{
    if (!StringUtils::IsWebAddress(url))
    {
        co_return;
    }
    const auto transfer = DownloadDocument(url);
    co_await transfer;
    // A failed download ends the routine before the write, so a page kept earlier stays as it was.
    if (!transfer->Error().empty())
    {
        co_return;
    }
    try
    {
        WriteFile(PathInside(XmlLoader::GetXmlDirectoryPath(), tagName), transfer->Text());
        // Set after the write, so that a FileError from it skips the mark.
        Preferences().SetInt(tagName, 1);
    }
    catch (const FileError& error)
    {
        LogWarning(std::string("IOSPMWKTagsProvider :: Cannot keep a page: ") + error.what());
    }
}

std::string IOSPMWKTagsProvider::GetTag(Text placement)
{
    if ((placement != defaultInter && placement != defaultVideo) || !Preferences().Has(placement))
    {
        return {};
    }
    const std::string file = PathInside(XmlLoader::GetXmlDirectoryPath(), placement);
    // The mark can outlive the file, so the file is looked for too.
    return FileExists(file) ? ReadTextFile(file) : std::string();
}
