/*
 * Finds, caches and shows rewarded videos from sequences of providers. ShowVideoForCoin picks an
 * entry, records it as the current video and asks its provider; VideoReports then leads the
 * provider's answer to success, cancel or fail. A first failure starts one more attempt with
 * another provider, and a watching routine ends a video whose provider stays silent. The end of a
 * video goes through LeaveScreen before ForgetVideo, as the first still needs the entry that the
 * second clears.
 */
#include "sdk/mediation/PMFreePointsEarning.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/config/device/PMDeviceType.h"
#include "sdk/core/AdvertPatience.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/PMProvidersManager.h"
#include "sdk/mediation/PMActivityTracker.h"

#include <algorithm>

using namespace engine;

namespace
{

constexpr int mostRetries = 1; // with another provider, after a failure

int MostToCacheOnThisDevice()
{
    const PMDeviceType device = PluginManager::GetDeviceType();
    const bool isWeak = device == PMDeviceType::iPad2 || device == PMDeviceType::iPadMini;
    return isWeak ? 1 : 3;
}

/// Whether it is there already, by any tag.
template <class Provider>
bool HasProvider(const Dictionary<std::string, Ref<Provider>>& all, const Provider& provider)
{
    // Compares addresses, so the same object is found under a different tag.
    return std::ranges::any_of(all, [&](const auto& entry) { return entry.second == &provider; });
}

} // namespace

class PMFreePointsEarning::VideoReports final : public Referable
{
public:
    VideoReports(PMFreePointsEarning& newMechanism, IVideoAds& newProvider)
        : mechanism(newMechanism),
          provider(&newProvider)
    {
        newProvider.VideoWatchedWithSuccessEvent.Add(this, &VideoReports::OnSuccess);
        newProvider.VideoWatchingCaneceledEvent.Add(this, &VideoReports::OnCancel);
        newProvider.FailWhileWathchingVideoEvent.Add(this, &VideoReports::OnFail);
    }

private:
    bool IsOnScreen() const
    {
        // LeaveScreen clears isDisplayed, so a second report about the same video is dropped, as
        // is one from a provider that isn't the current one.
        return mechanism.isDisplayed && mechanism.actualProvider == provider;
    }

    void OnSuccess(int points)
    {
        if (IsOnScreen())
        {
            mechanism.OnVideoWatchSuccess(points);
        }
    }
    void OnCancel()
    {
        if (IsOnScreen())
        {
            mechanism.OnVideoWatchCancel();
        }
    }
    void OnFail()
    {
        if (IsOnScreen())
        {
            mechanism.OnVideoWatchFail();
        }
    }

    PMFreePointsEarning& mechanism;
    Ref<IVideoAds> provider;
};

void PMFreePointsEarning::Describe(TypeBuilder<PMFreePointsEarning>&) {}

PMFreePointsEarning::PMFreePointsEarning() = default;
PMFreePointsEarning::~PMFreePointsEarning() = default;

void PMFreePointsEarning::Initialize(PMProvidersManager& newProviders)
{
    providers = &newProviders;
}

void PMFreePointsEarning::InitProviders()
{
    skipAA = ParseBool(PluginManager::GetRemoteParameter("SKIP_FIRST_AA_VIDEO")).value_or(false);
    const std::optional<int> mostCached =
        ParseInt(PluginManager::GetRemoteParameter("PM_MAX_VID_CACH"));
    // A parameter of 0 is a valid number and is kept, which turns caching off; the limit by device
    // is used just when the text is no number.
    maxCachedAllowed = mostCached ? *mostCached : MostToCacheOnThisDevice();
    for (const auto& [tag, provider] : providers->GetProviders())
    {
        AddNewProvider(tag, *provider);
    }
}

void PMFreePointsEarning::AddNewProvider(Text tag, IProvider& provider)
{
    // Not an either-or: one provider can offer both an offer wall and videos, and is then entered
    // in both tables.
    if (auto* offerWall = dynamic_cast<IOfferWallProvider*>(&provider))
    {
        const bool isNew = !HasProvider(offerWallsProviders, *offerWall);
        offerWallsProviders.Add(tag, offerWall);
        if (isNew)
        {
            ListenToOfferWall(*offerWall);
        }
    }
    if (auto* videos = dynamic_cast<IVideoAds*>(&provider))
    {
        // Must be read before Add. A provider known by another tag gets no second listener, which
        // would report each video twice.
        const bool isNew = !HasProvider(videoAdsProviders, *videos);
        videoAdsProviders.Add(tag, videos);
        if (isNew)
        {
            videoReports.push_back(std::make_unique<VideoReports>(*this, *videos));
        }
    }
}

void PMFreePointsEarning::AddVideoAdsSequence(Text variant, Text sequence)
{
    ReadSequence(videoAds[variant], sequence, variant, PMSequenceType::video);
}

void PMFreePointsEarning::AddOfferWallsSequence(Text variant, Text sequence)
{
    ReadSequence(offerWalls[variant], sequence, variant, PMSequenceType::video);
}

// --- Which videos there are

AdSequenceReader* PMFreePointsEarning::VideoSequenceOf(Text variant) const
{
    const AdSequencePointer* found = videoAds.Find(variant);
    // An unknown variant falls back to "default"; without that one too the result is null, which
    // both callers check.
    if (found == nullptr)
    {
        found = videoAds.Find("default");
    }
    if (found == nullptr)
    {
        ZQLogger::Info("SEQUENCE ", variant, " DONT EXIST");
        return nullptr;
    }
    (*found)->SortByPriorities();
    return found->get();
}

/// Null when there is none, or when it shows no videos at present.
IVideoAds* PMFreePointsEarning::FindVideoProvider(const AdEntry& ad) const
{
    const bool isRunning = providers->ContainsKey(ad->Name()); // else it is queued to start
    const Ref<IVideoAds>* found = isRunning ? videoAdsProviders.Find(ad->Name()) : nullptr;
    return found != nullptr && *found != nullptr && (*found)->IsVideoEnable ? found->Get()
                                                                            : nullptr;
}

// The entry must have a provider that FindVideoProvider accepts, because the result is
// dereferenced unchecked. Callers test that first.
bool PMFreePointsEarning::IsVideoAvailable(const AdEntry& ad)
{
    // While the flag is set, an entry with "AA" in its name is refused without asking its
    // provider. As soon as some other entry has a video the flag is cleared below, and from then
    // on AA entries are asked like the rest.
    if (skipAA && ad->Name().find("AA") != std::string::npos)
    {
        return false;
    }
    IVideoAds& provider = *FindVideoProvider(ad);
    auto* byPlacement = dynamic_cast<IVideoLocation*>(&provider);
    const bool isAvailable = byPlacement != nullptr && !ad->Location().empty()
                                 ? byPlacement->IsVideoAvailable(ad->Location())
                                 : provider.IsVideoAvailable();
    skipAA = skipAA && !isAvailable;
    return isAvailable;
}

bool PMFreePointsEarning::IsUsable(const AdEntry& ad)
{
    return FindVideoProvider(ad) != nullptr && IsVideoAvailable(ad) && !ad->LimitReached();
}

// Without caching, the first available video ends the search. With caching the whole sequence is
// walked, so that entries behind an available one can be loaded too.
bool PMFreePointsEarning::IsAnyVideoAdAvailable(Text variant, bool isVideoCaching)
{
    const AdSequenceReader* sequence = VideoSequenceOf(variant);
    bool isAnyAvailable = false;
    int started = 0;
    for (std::size_t index = 0; sequence != nullptr && index < sequence->Count(); ++index)
    {
        const AdEntry& ad = sequence->Item(index);
        IVideoAds* provider = FindVideoProvider(ad);
        // A provider that can't tell whether it has a video is passed over, so a sequence made up
        // of such providers gives false here.
        if (provider == nullptr || ad->LimitReached() ||
            provider->Availability() == PMVideoAvailability::impossible_to_verify)
        {
            continue;
        }
        const bool isAvailable = IsVideoAvailable(ad);
        ZQLogger::Info("VIDEO ", ad->Name(), " Is Available: ", isAvailable);
        isAnyAvailable = isAnyAvailable || isAvailable;
        if (!isVideoCaching)
        {
            if (isAvailable)
            {
                return true;
            }
            continue;
        }
        auto* places = dynamic_cast<IManyPlacementsVideo*>(provider);
        // An entry without a video may load one. An entry that has one loads more just when its
        // provider has unfilled placements and the limit is at least 3.
        const bool hasRoom = !isAvailable || (places != nullptr && maxCachedAllowed >= 3 &&
                                              !places->AreAllPlacementCached());
        // The limit applies to the loads started in this call: with a limit of 3 and five empty
        // providers, the first three are started.
        if (hasRoom && MayCache(started))
        {
            ++started;
            CacheVideo(sequence->Variant(), ad);
        }
    }
    return isAnyAvailable;
}

bool PMFreePointsEarning::MayCache(int started) const
{
    return started < maxCachedAllowed && PluginManager::GetGameState() != PMGameState::gameplay;
}

void PMFreePointsEarning::CacheVideo(Text variant, const AdEntry& ad)
{
    // Ended by id, since several loads of one provider may be listed at once. The entry goes after
    // two seconds, whatever the loading does.
    StartRoutine(
        WaitBeforeActivityIsEnd(PMActivityTracker::Instance().StartTrackPluginActivityAndGetId(
            PMActivityType::cache_video, ad->Name())));
    IVideoAds& provider = *FindVideoProvider(ad);
    auto* byPlacement = dynamic_cast<IVideoLocation*>(&provider);
    if (byPlacement != nullptr && !ad->Location().empty())
    {
        byPlacement->CacheVideo(variant, ad->Location());
    }
    else
    {
        provider.CacheVideo(variant);
    }
}

Routine PMFreePointsEarning::WaitBeforeActivityIsEnd(int activityId)
{
    co_await RealSeconds(2);
    PMActivityTracker::Instance().StopTrackPluginActivity(activityId);
}

// --- Showing a video

void PMFreePointsEarning::ShowVideoForCoin(Text variant,
                                           const std::optional<std::string>& placement)
{
    AdSequenceReader* sequence = VideoSequenceOf(variant);
    const AdEntry video = sequence != nullptr ? FindVideo(*sequence) : nullptr;
    if (video == nullptr)
    {
        ZQLogger::Info("SEQUENCE ", variant, " HAVE 0 AVAILABLE VIDEO ADS");
        // Reported like a failed video, so the game gets an answer in this case too, and a retry
        // that finds nothing also resets the retry count.
        OnFailWhileWathchingVideo();
        return;
    }
    ZQLogger::Info(From(*this), "VIDEO Show: ", video->Name());
    actualVariant = sequence->Variant();
    actualPlacement = placement;
    actualVideo = video;
    actualProvider = FindVideoProvider(video);
    // Set before the provider is asked, because it may report from within the call and
    // VideoReports ignores reports while this is false.
    isDisplayed = true;
    VideoWillShowEvent(video->Name());
    video->AdShowed();
    PMActivityTracker::Instance().StartTrackPluginActivityAndGetId(PMActivityType::show_video,
                                                                   video->Name());
    // Started before ShowVideo, so that an end reported during that call finds the routine and can
    // stop it.
    endWatch = StartRoutine(WaitForForgottenEnd());
    ShowVideo(video);
}

/// Null when nobody has one. A provider that has just failed isn't asked again.
AdEntry PMFreePointsEarning::FindVideo(AdSequenceReader& sequence)
{
    for (std::size_t tries = 0; tries < sequence.Count() + 2; ++tries)
    {
        // An entry that shall always be first stays there for as long as it has a video.
        const AdEntry head = sequence.PeekNextAd();
        const AdEntry candidate = head->Forever() ? head : sequence.GetNextAd();
        // After a failure actualVideo still holds the failed entry. The comparison is by name, so
        // other entries of the same provider are skipped as well.
        const bool hasFailed = actualVideo != nullptr && actualVideo->Name() == candidate->Name();
        if (!hasFailed && IsUsable(candidate))
        {
            return candidate;
        }
        // The head was just peeked at, so the sequence has to be moved on here; otherwise each
        // further try would meet the same entry.
        if (head->Forever())
        {
            sequence.GetNextAd();
        }
    }
    return nullptr;
}

void PMFreePointsEarning::ShowVideo(const AdEntry& ad)
{
    auto* byPlacement = dynamic_cast<IVideoLocation*>(actualProvider.Get());
    // The entry's own location comes first, then the placement given by the game, and without
    // either the provider gets just the variant.
    if (byPlacement != nullptr && !ad->Location().empty())
    {
        byPlacement->ShowVideoForCoin(actualVariant, ad->Location());
    }
    else if (byPlacement != nullptr && actualPlacement)
    {
        byPlacement->ShowVideoForCoin(actualVariant, *actualPlacement);
    }
    else
    {
        actualProvider->ShowVideoForCoin(actualVariant);
    }
}

// Runs until the patience is over, unless LeaveScreen stops it earlier. Unlike OnVideoWatchFail it
// makes no second attempt and reports the failure directly.
Routine PMFreePointsEarning::WaitForForgottenEnd()
{
    AdvertPatience patience;
    co_await Until([&] { return patience.IsOver(); });
    ZQLogger::Warning("Nobody has reported the end of a video by ", actualVideo->Name());
    const Ref<IVideoAds> silent = actualProvider;
    LeaveScreen();
    if (silent != nullptr)
    {
        silent->ForgetVideo();
    }
    OnFailWhileWathchingVideo();
}

// --- The end of a video

void PMFreePointsEarning::OnVideoWatchSuccess(int points)
{
    ZQLogger::Info("OnVideoWatchSuccess");
    LeaveScreen();
    // Forgotten before the event, so that a listener can start the next video at once without
    // having its state wiped afterwards.
    ForgetVideo();
    VideoWatchedWithSuccessEvent(points);
}

void PMFreePointsEarning::OnVideoWatchCancel()
{
    ZQLogger::Info("OnVideoWatchCancel");
    LeaveScreen();
    ForgetVideo();
    VideoWatchingCaneceledEvent();
}

void PMFreePointsEarning::OnVideoWatchFail()
{
    ZQLogger::Info("OnVideoWatchFail");
    LeaveScreen();
    // The first failure finds 0, raises it to 1 and tries again; a second one finds 1 and is
    // reported to the game.
    if (tryAgainCount < mostRetries)
    {
        ZQLogger::Info("OnVideoWatchFail BUT TRY AGAIN");
        ++tryAgainCount;
        // Both arguments are fields that ShowVideoForCoin itself assigns, so it must finish
        // reading its parameters before it stores new values.
        ShowVideoForCoin(actualVariant, actualPlacement);
    }
    else
    {
        OnFailWhileWathchingVideo();
    }
}

void PMFreePointsEarning::OnFailWhileWathchingVideo()
{
    ForgetVideo();
    FailWhileWathchingVideoEvent();
}

// Needs actualVideo, so it has to run before ForgetVideo. It leaves the entry in place, which lets
// a retry avoid the provider that failed.
void PMFreePointsEarning::LeaveScreen()
{
    isDisplayed = false;
    StopRoutine(endWatch);
    PMActivityTracker::Instance().StopTrackPluginActivity(PMActivityType::show_video,
                                                          actualVideo->Name());
}

void PMFreePointsEarning::ForgetVideo()
{
    // With no entry remembered, the next request may choose the same provider again, even after a
    // failure.
    actualVideo = nullptr;
    actualProvider = nullptr;
    tryAgainCount = 0;
}
