#pragma once

#include "engine/core/Component.h"
#include "engine/core/Dictionary.h"
#include "sdk/core/Mechanisms.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class IOfferWallProvider;
class IVideoAds;

/// Decides who shows a rewarded video or an offer wall, and passes on what the player earns. Each
/// video ends once: with its points, cancelled, or failed after another provider was tried too.
class PMFreePointsEarning final : public engine::Component, public IFreePointsEarning
{
public:
    using Text = const std::string&;

    static void Describe(engine::TypeBuilder<PMFreePointsEarning>& type);

    PMFreePointsEarning();
    ~PMFreePointsEarning() override;

    void Initialize(PMProvidersManager& newProviders) override;
    void InitProviders() override;
    void AddNewProvider(Text tag, IProvider& provider) override;
    void AddVideoAdsSequence(Text variant, Text sequence) override;
    void AddOfferWallsSequence(Text variant, Text sequence) override;
    void ClearVideoAdsSequences() { videoAds.Clear(); }
    void ClearOfferWallsSequences() { offerWalls.Clear(); }

    bool IsAnyVideoAdAvailable(Text variant, bool isVideoCaching) override;
    void ShowVideoForCoin(Text variant, const std::optional<std::string>& placement) override;
    void ShowOfferWall(Text variant) override;
    void GetOfferWallPoints(Text variant) override;

    bool IsDisplayed() const override { return isDisplayed; }
    AdEntry GetActualVideo() const override { return actualVideo; }

private:
    using Sequences = engine::Dictionary<std::string, AdSequencePointer>;

    /// Hears one provider of videos, so that its reports are not taken for those of another one.
    class VideoReports;

    // --- Videos
    AdSequenceReader* VideoSequenceOf(Text variant) const;
    IVideoAds* FindVideoProvider(const AdEntry& ad) const;
    bool IsVideoAvailable(const AdEntry& ad);
    bool IsUsable(const AdEntry& ad);
    AdEntry FindVideo(AdSequenceReader& sequence);
    void ShowVideo(const AdEntry& ad);
    void CacheVideo(Text variant, const AdEntry& ad);
    bool MayCache(int started) const;
    engine::Routine WaitBeforeActivityIsEnd(int activityId);
    engine::Routine WaitForForgottenEnd();

    void OnVideoWatchSuccess(int points);
    void OnVideoWatchCancel();
    void OnVideoWatchFail();
    void OnFailWhileWathchingVideo();
    void LeaveScreen();
    void ForgetVideo();

    // --- Offer walls (PMFreePointsEarningOfferWalls.cpp)
    void ListenToOfferWall(IOfferWallProvider& provider);
    IOfferWallProvider* FindOfferWall(const AdEntry& ad) const;
    void OnOfferwallDisplay();
    void OnEndOfOfferWall();
    void OnFailWhileOfferWall();
    void OnEarnOfferWallReward(int points) { EarnPointsByOfferWallEvent(points); }
    void OnOfferWallPoints(int points, Text tag);
    void OnFailToGetOfferWallPoints();
    void TakePointsAnswer();

    engine::Ref<PMProvidersManager> providers;
    engine::Dictionary<std::string, engine::Ref<IVideoAds>> videoAdsProviders; ///< by tag
    engine::Dictionary<std::string, engine::Ref<IOfferWallProvider>> offerWallsProviders;
    std::vector<std::unique_ptr<VideoReports>> videoReports;
    Sequences videoAds; ///< by variant
    Sequences offerWalls;

    bool skipAA = false;      ///< no cross-promotion until another provider has had a video
    int maxCachedAllowed = 3; ///< providers that are asked to load at a time

    bool isDisplayed = false;

    // --- The video of the moment
    AdEntry actualVideo; ///< null when none is shown
    engine::Ref<IVideoAds> actualProvider;
    std::string actualVariant;
    std::optional<std::string> actualPlacement;
    int tryAgainCount = 0; ///< other providers that were tried after a failure
    engine::RoutineHandle endWatch;

    // --- The offer wall of the moment
    AdEntry actualOfferwall;               ///< asked for and not yet on the screen
    int awaitedAnswers = 0;                ///< of providers that were asked for points
    std::optional<int> offerWallGetPoints; ///< their sum; none until the first answer
};
