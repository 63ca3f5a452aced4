/*
 * Turns the game's wish for a banner into requests to providers, and their reports into the next
 * step. A show request stores variant and position, then walks the sequence until a provider
 * accepts; if none does, a routine repeats the request later. Reports passes on events of the
 * current provider, which end the banner, count a failure or track a click. The wish (isBannerOn)
 * outlives the banner on the screen (isBannerShowed), so that a banner can come back with the
 * stored variant and position.
 */
#include "sdk/mediation/PMBannersMechanism.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/World.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/mediation/PMActivityTracker.h"
#include "sdk/mediation/PMAdTracker.h"

#include <algorithm>
#include <utility>

using namespace engine;

namespace
{

constexpr const char* defaultVariant = "DEFAULT";

// An empty parameter keeps the present value, and text that is no number gives the fallback: with
// 30 present and a fallback of 0, "" leaves 30 and "abc" gives 0.
float SecondsOf(const std::string& key, float present, float fallback)
{
    const std::string text = PluginManager::GetRemoteParameter(key);
    return text.empty() ? present : ParseFloat(text).value_or(fallback);
}

bool IsSomebodyPlaying()
{
    return PluginManager::GetGameState() == PMGameState::gameplay;
}

/// A cross-promotion counts its banners itself.
bool CountsItself(const Ref<IBannerProvider>& provider)
{
    return dynamic_cast<ICrossPromoProvider*>(provider.Get()) != nullptr;
}

} // namespace

class PMBannersMechanism::Reports final : public Referable
{
public:
    Reports(PMBannersMechanism& newMechanism, IBannerProvider& newProvider)
        : mechanism(newMechanism),
          provider(&newProvider)
    {
        newProvider.BannerHideEvent.Add(this, &Reports::OnHide);
        newProvider.BannerIsNotShownEvent.Add(this, &Reports::OnNotShown);
        newProvider.ClickOnBannerEvent.Add(this, &Reports::OnClick);
    }

private:
    bool IsOnScreen() const
    {
        // Both tests are needed: actualProvider keeps its value after a banner has gone, so
        // without the flag a second report of the same end would be handled again.
        return mechanism.isBannerShowed && mechanism.actualProvider == provider;
    }

    void OnHide()
    {
        if (IsOnScreen())
        {
            mechanism.OnBannerHide();
        }
    }
    void OnNotShown()
    {
        if (IsOnScreen())
        {
            mechanism.OnBannerIsNotShown();
        }
    }
    void OnClick(Text name)
    {
        if (IsOnScreen())
        {
            mechanism.BannerClick(name);
        }
    }

    PMBannersMechanism& mechanism;
    Ref<IBannerProvider> provider;
};

void PMBannersMechanism::Describe(TypeBuilder<PMBannersMechanism>&) {}

// Defined here, where Reports is complete, because destroying the unique pointers to it needs the
// full class.
PMBannersMechanism::PMBannersMechanism() = default;
PMBannersMechanism::~PMBannersMechanism() = default;

void PMBannersMechanism::Initialize(PlatformPluginManager& core)
{
    ppm = &core;
    bannerSemafor = std::make_unique<PMAdSemafor>("BANNER");
    PlatformPluginManager::ConfigurationWasChangedEvent.Add(this,
                                                            &PMBannersMechanism::SetConfiguration);
}

void PMBannersMechanism::SetConfiguration()
{
    tryAgainBannerTime = SecondsOf("PM_BANNER_TRY_AGAIN_TIME", tryAgainBannerTime, 0.75f);
    sequenceDelay = SecondsOf("PM_BANNER_SEQUENCE_DELAY", sequenceDelay, 0);
}

void PMBannersMechanism::AddSequence(Text variant, AdSequencePointer sequence)
{
    bannerSequences.Set(variant, std::move(sequence));
}

void PMBannersMechanism::AdProvider(Text tag, IBannerProvider& provider)
{
    // Has to be asked before Set, which would make the answer always true. A provider under two
    // tags gets one listener; with two, each of its events would be handled twice.
    const bool isKnown = std::ranges::any_of(
        banners, [&](const auto& entry) { return entry.second == &provider; }); // by another tag
    banners.Set(tag, &provider);
    if (!isKnown)
    {
        reports.push_back(std::make_unique<Reports>(*this, provider));
    }
}

// --- Showing

void PMBannersMechanism::ShowBanner(BannerPosition position)
{
    ShowBannerWithVariant(defaultVariant, position);
}

void PMBannersMechanism::ShowBannerWithVariant(Text variant, BannerPosition position)
{
    ZQLogger::Info("PMBannersMechanism : ShowBannerWithVariant : ", variant,
                   " : <isBannerOn=", isBannerOn, "> : <isBannerShowed=", isBannerShowed, ">");
    // The pending try will ask with the stored wish, so calls in between don't reach the providers
    // any earlier.
    if (isBannerOn && isWaitingToTry)
    {
        return;
    }
    actualVariant = variant;
    actualPosition = position;
    isBannerOn = true;
    showsAgain = false;
    // The wish is stored by now, so it isn't lost. With nothing on the screen a later try is
    // planned; with a banner on its way out, OnBannerHide brings the next one.
    if (!ppm->IsShowingBannerPossible())
    {
        if (!isBannerShowed)
        {
            TryAgainLater();
        }
        showsAgain = isHiding; // its provider has yet to take the old one away
        return;
    }
    AdSequenceReader* sequence = SequenceOf(variant);
    if (sequence == nullptr)
    {
        return;
    }
    sequence->SortByPriorities();
    // Bounded, so that a sequence in which nobody accepts comes to an end: three entries give at
    // most five tries.
    for (std::size_t tries = 0; tries < sequence->Count() + 2; ++tries)
    {
        if (TryShowBanner(sequence->GetNextAd()))
        {
            ChangeLater();
            return;
        }
    }
    TryAgainLater();
}

AdSequenceReader* PMBannersMechanism::SequenceOf(Text variant) const
{
    const AdSequencePointer* found = bannerSequences.Find(variant);
    if (found == nullptr)
    {
        found = bannerSequences.Find(defaultVariant);
    }
    if (found == nullptr)
    {
        ZQLogger::Info("There is no banner sequence ", variant, " and no ", defaultVariant);
        return nullptr;
    }
    return found->get();
}

bool PMBannersMechanism::TryShowBanner(const AdEntry& banner)
{
    const Ref<IBannerProvider>* provider = banners.Find(banner->Name());
    // The order matters: IsAdBanned may count a try, so it is asked just for a provider that is
    // present and enabled, and AskProvider comes last because it really requests the banner.
    if (provider == nullptr || *provider == nullptr || !(*provider)->IsBannerEnable ||
        bannerSemafor->IsAdBanned(banner->Name()) || !AskProvider(**provider, *banner))
    {
        return false;
    }
    banner->AdShowed();
    // Set before TrackBanner, which looks at actualProvider to decide whether the tracker should
    // count this banner.
    actualBanner = banner;
    actualProvider = *provider;
    isBannerShowed = true;
    isHiding = false;
    TrackBanner(banner);
    return true;
}

bool PMBannersMechanism::AskProvider(IBannerProvider& provider, const Ad& banner) const
{
    const float share = banner.Percentage();
    auto* byLocation = dynamic_cast<ILocationBannersProvider*>(&provider);
    // A location with no share is used each time. With a share of 0.3, a random 0.2 takes the
    // location and 0.7 goes on to the calls below. A location that was tried and refused isn't
    // followed by another kind of request to the same provider.
    if (byLocation != nullptr && !banner.Location().empty() &&
        (share <= 0 || World::Current().Outside().random->Fraction() < share))
    {
        const bool isShown = byLocation->ShowBannerWithLocation(banner.Location(), actualPosition);
        if (isShown)
        {
            ZQLogger::Info("BANNER SHOWED ", banner.Name());
            PluginManager::LogEvent("ShowBanner", {{"provider", banner.Name()}});
        }
        return isShown;
    }
    auto* byShare = dynamic_cast<IPercentageAds*>(&provider);
    return byShare != nullptr && share > 0 ? byShare->ShowPercentageBanner(share, actualPosition)
                                           : provider.ShowBanner(actualPosition);
}

void PMBannersMechanism::TrackBanner(const AdEntry& banner) const
{
    PMActivityTracker::Instance().StartTrackPluginActivityAndGetId(PMActivityType::show_banner,
                                                                   banner->Name());
    if (!CountsItself(actualProvider))
    {
        PMAdTracker& tracker = PMAdTracker::Instance();
        // Request and display are counted together when the provider accepts, so a banner that
        // fails afterwards has been counted too.
        tracker.TrackRequest(banner->Name(), PMAdType::banner, "", banner->Variant(), "");
        tracker.TrackDisplay(banner->Name(), PMAdType::banner, "", banner->Variant(), "");
    }
}

// --- Hiding

void PMBannersMechanism::HideBanner()
{
    ZQLogger::Info("PMBannersMechanism : HideBanner : ", isBannerOn, " : ", isBannerShowed);
    isBannerOn = false;
    showsAgain = false;
    HideThroughProvider();
}

// Leaves isBannerOn as it is, unlike HideBanner, so BannerCanBeShowed can bring the banner back
// later.
void PMBannersMechanism::HideBannerIfShowed()
{
    ZQLogger::Info("PMBannersMechanism : HideBannerIfShowed : ", isBannerOn, " : ", isBannerShowed);
    showsAgain = false;
    HideThroughProvider();
}

void PMBannersMechanism::HideThroughProvider()
{
    if (isBannerShowed && !isHiding && actualProvider != nullptr)
    {
        // Read before HideBanner, which may change the answer.
        const bool hasAppeared = actualProvider->IsBannerShowed();
        // Set before the call, since the provider may report the end from within it. OnBannerHide
        // then clears the flag, and the test below doesn't handle the same end twice.
        isHiding = true;
        actualProvider->HideBanner();
        if (isHiding && !hasAppeared)
        {
            OnBannerHide(); // nobody waits for a banner that may never load
        }
    }
}

void PMBannersMechanism::BannerCanBeShowed()
{
    ZQLogger::Info("PMBannersMechanism : BannerCanBeShowed : ", isBannerOn, " : ", isBannerShowed);
    // A banner that is being hidden counts as gone; otherwise a request made before its provider
    // has reported would be lost.
    if (isBannerOn && (!isBannerShowed || isHiding))
    {
        ShowBannerWithVariant(actualVariant, actualPosition);
    }
}

// --- What the provider of the banner on the screen reports

void PMBannersMechanism::OnBannerHide()
{
    const std::string& tag = actualBanner->Name();
    bannerSemafor->UnBanAd(tag);
    PMActivityTracker::Instance().StopTrackPluginActivity(PMActivityType::show_banner, tag);
    ZQLogger::Info("PMBannerMechanism :: OnBannerHide :: tryReloadBanner=", showsAgain);
    // Cleared before BannerCanBeShowed, which would otherwise take the old banner for a present
    // one and do nothing.
    isBannerShowed = false;
    // If nobody here asked for the hiding, the provider ended the banner on its own. A requested
    // hiding without showsAgain plans nothing and waits for the next request.
    const bool wentByItself = !std::exchange(isHiding, false);
    if (showsAgain)
    {
        BannerCanBeShowed();
    }
    else if (wentByItself)
    {
        TryAgainLater(); // with the next one, if the game still wants one
    }
}

void PMBannersMechanism::OnBannerIsNotShown()
{
    const std::string& tag = actualBanner->Name();
    ZQLogger::Info("PMBannerMechanism FAIL WITH BANNER, ACTUAL=>", tag);
    // Repeated failures reach the limit of the semaphore, and TryShowBanner then passes this
    // provider over for a while.
    bannerSemafor->BanAd(tag);
    PMActivityTracker::Instance().StopTrackPluginActivity(PMActivityType::show_banner, tag);
    isBannerShowed = false;
    isHiding = false;
    TryAgainLater();
}

void PMBannersMechanism::BannerClick(Text provider)
{
    PluginManager::LogEvent("ClickBanner", {{"provider", provider}});
    if (!CountsItself(actualProvider))
    {
        PMAdTracker::Instance().TrackClick(actualBanner->Name(), PMAdType::banner, "",
                                           actualBanner->Variant(), "");
    }
}

// --- Later

void PMBannersMechanism::TryAgainLater()
{
    // The earlier wait is dropped first, so that one try at most is pending and its time starts
    // anew.
    StopRoutine(nextTry);
    nextTry = StartRoutine(TryShowBannerAgain());
}

Routine PMBannersMechanism::TryShowBannerAgain()
{
    constexpr float shortestTime = 0.5f; // s; each try asks the networks

    const double end = Time::Real() + std::max(tryAgainBannerTime, shortestTime);
    isWaitingToTry = true;
    // Both must hold at once: if the time runs out during gameplay, the try comes when the game
    // state changes. A setting of 0.1 waits 0.5 s.
    co_await Until([&] { return Time::Real() >= end && !IsSomebodyPlaying(); });
    ZQLogger::Info("PMBannerMechanism :: TryShowBannerAgain");
    // Has to come before the request, which returns at once while a wish is on and this flag is
    // set.
    isWaitingToTry = false;
    // HideBanner doesn't stop this routine, so the wish may have ended during the wait.
    if (isBannerOn)
    {
        ShowBannerWithVariant(actualVariant, actualPosition);
    }
}

void PMBannersMechanism::ChangeLater()
{
    // Each accepted banner restarts the delay, so a change planned for an earlier one can't cut it
    // short.
    StopRoutine(nextChange);
    if (sequenceDelay > 0)
    {
        nextChange = StartRoutine(WaitAndReloadNewBanner());
    }
}

Routine PMBannersMechanism::WaitAndReloadNewBanner()
{
    constexpr float shortestDelay = 1; // s; each change asks a network

    const double end = Time::Real() + std::max(sequenceDelay, shortestDelay);
    co_await Until([&] { return Time::Real() >= end && !IsSomebodyPlaying(); });
    ReloadBanner();
}

void PMBannersMechanism::ReloadBanner()
{
    ZQLogger::Info("PMBannersMechanism : ReloadBanner : ", isBannerOn, " : ", isBannerShowed);
    if (isBannerShowed && !isHiding)
    {
        // Set before hiding, because HideThroughProvider may reach OnBannerHide before it returns,
        // and that is where the flag is read.
        showsAgain = true;
        HideThroughProvider();
    }
}
