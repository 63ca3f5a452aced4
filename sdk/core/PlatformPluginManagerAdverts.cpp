/*
 * Shows interstitials and the more-games screen, puts a replacement in place of an advert that
 * fails, and loads adverts ahead. A request passes the gate, then FindEntry walks a sequence and
 * offers its entries until a provider shows one. TakeScreen then blocks adShowed and records the
 * owner, and EndOfAd, AdFail or EndOfMoreGames gives the screen back through LeaveScreen. What was
 * shown is kept in lastAd, isCachedAd and failCounter, from which a later AdFail decides whether a
 * replacement may be tried.
 */
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/AdvertPatience.h"
#include "sdk/core/PlatformPluginManager.h"
#include "sdk/core/PlayerConsent.h"
#include "sdk/core/PluginManager.h"
#include "sdk/core/providers/AdvertProviders.h"
#include "sdk/core/providers/PMProvidersManager.h"
#include "sdk/mediation/PMAdSemafor.h"

using namespace engine;

namespace
{

/// Takes entries of a sequence until one shows; null when none does. The first ones are asked once
/// more at the end.
template <class TryToShow>
AdEntry FindEntry(AdSequenceReader& sequence, TryToShow tryToShow)
{
    // Two tries beyond the count give the second chance: a sequence of three entries gets at most
    // five.
    for (std::size_t tries = 0; tries < sequence.Count() + 2; ++tries)
    {
        AdEntry ad = sequence.GetNextAd();
        if (tryToShow(ad))
        {
            return ad;
        }
    }
    return nullptr;
}

/// Whether the cross-promotion stands in for adverts that fail.
bool DoesCrossPromoSave()
{
    // Upper or lower case does not matter, so "false" switches it off, while any other value, even
    // "0", leaves it on.
    return ToUpper(PluginManager::GetRemoteParameter("PM_SAVE_CP")) != "FALSE";
}

} // namespace

// --- Showing

void PlatformPluginManager::ShowAdIfPossible()
{
    if (MayShowInterstitial(false))
    {
        ShowInterstitial(sequences.Standard(), "AD_SEQUENCE");
    }
}

void PlatformPluginManager::ShowAdWithVariant(Text adVariant, bool alwaysShow)
{
    if (MayShowInterstitial(alwaysShow))
    {
        ShowInterstitial(sequences.Interstitial(adVariant), adVariant);
    }
}

void PlatformPluginManager::ShowCachedAdWithVariant(Text adVariant)
{
    if (!MayShowInterstitial(false))
    {
        return;
    }
    AdSequenceReader& sequence = sequences.Interstitial(adVariant);
    // Priorities decide the order here, whereas ShowInterstitial takes the sequence as it stands.
    sequence.SortByPriorities();
    failCounter = 0;
    const AdEntry shown =
        FindEntry(sequence, [this](const AdEntry& ad) { return TryInvokeCachedAd(ad); });
    // When no entry could be shown, the cross-promotion may step in. It sets lastAd and isCachedAd
    // itself and logs no SHOW_INTERSTITIAL event.
    if (shown != nullptr)
    {
        NoteInterstitial(shown, true, adVariant);
    }
    else if (!DoesCrossPromoSave() || !TryShowCachedSaveAA())
    {
        FailWithoutAdvert();
    }
}

// The announcement goes out before the check, so a refused request still reports
// OnInterstitialWillShow, followed by OnAdFail. Callers can simply return on false, because the
// failure has been reported here.
bool PlatformPluginManager::MayShowInterstitial(bool alwaysShow)
{
    WarnWithoutAdvertConsent();
    OnInterstitialWillShow();
    const bool isPossible = IsShowingAdsPossible({.alwaysShow = alwaysShow});
    if (!isPossible)
    {
        OnAdFail();
    }
    return isPossible;
}

void PlatformPluginManager::ShowInterstitial(AdSequenceReader& sequence, Text variant)
{
    failCounter = 0;
    const AdEntry shown =
        FindEntry(sequence, [this](const AdEntry& ad) { return TryInvokeAd(ad); });
    if (shown != nullptr)
    {
        NoteInterstitial(shown, false, variant);
    }
    else
    {
        FailWithoutAdvert();
    }
}

void PlatformPluginManager::FailWithoutAdvert()
{
    BannerCanBeShowed(); // it made room for those that were asked
    OnAdFail();
}

// Keeps what AdFail needs later: lastAd names the activity to stop, and isCachedAd rules out the
// save sequence as a replacement.
void PlatformPluginManager::NoteInterstitial(const AdEntry& shown, bool wasCached, Text variant)
{
    lastAd = shown;
    isCachedAd = wasCached;
    LogEvent("SHOW_INTERSTITIAL", {{"variant", variant}, {"AD", shown->Name()}});
}

bool PlatformPluginManager::TryInvokeAd(const AdEntry& ad)
{
    if (!providers->ContainsKey(ad->Name()))
    {
        ZQLogger::Info("TryInvokeAd :: adsProviders don't contains ad with name ", ad->Name());
        return false;
    }
    // The owner may be another provider than the entry names, one that stands in for it. The
    // screen belongs to the owner, while logs and tracking go by the name of the entry.
    const Ref<IProvider> owner = TryShowAd(ad);
    if (owner == nullptr)
    {
        ZQLogger::Info("TryInvokeAd :: impossible to show ad with name ", ad->Name());
        return false;
    }
    TakeScreen(ad, owner);
    if (activityTracker != nullptr)
    {
        activityTracker->StartTrackPluginActivityAndGetId(PMActivityType::show_interstitial,
                                                          ad->Name());
    }
    return true;
}

// Called once a provider has agreed to show, for interstitials and more games alike, so both renew
// lastTimeOfShowingAd.
void PlatformPluginManager::TakeScreen(const AdEntry& ad, const Ref<IProvider>& owner)
{
    adShowed.Block();
    screenOwner = owner;
    lastTimeOfShowingAd = Time::Real();
    ZQLogger::Info("TRY SHOW AD ", ad->Name());

    // The SDK's own screens are drawn by the game, for as long as the player likes.
    const bool isOwnScreen = dynamic_cast<ICrossPromoProvider*>(owner.Get()) != nullptr ||
                             dynamic_cast<IMoreGamesProvider*>(owner.Get()) != nullptr;
    if (!isOwnScreen)
    {
        // Other providers must report the end themselves; this watch frees the screen if they do
        // not.
        endWatch = StartRoutine(WaitForForgottenEnd());
    }
}

void PlatformPluginManager::LeaveScreen()
{
    adShowed.Unblock();
    screenOwner = nullptr;
    StopRoutine(endWatch);
}

Routine PlatformPluginManager::WaitForForgottenEnd()
{
    AdvertPatience patience;
    co_await Until([&] { return patience.IsOver(); });
    ZQLogger::Warning("Nobody has reported the end of an advert by ", LastAd()->Name());
    // This has to come before EndOfAd, which clears screenOwner.
    if (auto* adverts = dynamic_cast<IAdsProvider*>(screenOwner.Get()))
    {
        adverts->ForgetAd();
    }
    // By way of LeaveScreen this stops the very routine that is running here, so nothing should
    // follow it.
    EndOfAd();
}

bool PlatformPluginManager::TryInvokeCachedAd(const AdEntry& ad)
{
    auto* provider = providers->Find<ICachedInterstitial>(ad->Name());
    if (provider == nullptr || !provider->IsInterstitialCached())
    {
        ZQLogger::Info("TryInvokeCachedAd :: provider ", ad->Name(), " is not cached ");
        return false;
    }
    // The advert is there, so loading has worked and the ban goes, whether or not showing succeeds
    // next.
    interstitialSemafor->UnBanAd(ad->Name());
    return TryInvokeAd(ad);
}

// --- Loading ahead

void PlatformPluginManager::CacheAdWithVariant(Text adVariant)
{
    constexpr int enough = 2;

    WarnWithoutAdvertConsent();
    if (AreAdsOff())
    {
        ZQLogger::Info("After Buying Inapp cache is disabled");
        return;
    }
    AdSequenceReader& sequence = sequences.Interstitial(adVariant);
    sequence.SortByPriorities();
    int cached = 0;
    // Goes round the sequence at most once. Only adverts that are loaded or now loading count
    // towards the two; entries without a suitable provider and banned ones are passed over.
    for (std::size_t taken = 0; taken < sequence.Count(); ++taken)
    {
        const AdEntry ad = sequence.GetNextAd();
        if (cached == enough)
        {
            break; // this one has had its turn
        }
        cached += CacheAd(ad) ? 1 : 0;
    }
}

bool PlatformPluginManager::CacheAd(const AdEntry& ad)
{
    const std::string& tag = ad->Name();
    auto* provider = providers->Find<ICachedInterstitial>(tag);
    if (provider == nullptr)
    {
        const bool isRunning = providers->Find<IProvider>(tag) != nullptr;
        ZQLogger::Info("CacheAd :: provider ", tag,
                       isRunning ? " doesn't implement ICachedInterstitial" : " isn't running");
        return false;
    }
    // Checked before the ban, so that an advert which has arrived since the last request lifts its
    // own ban instead of being turned away by it.
    if (provider->IsInterstitialCached())
    {
        interstitialSemafor->UnBanAd(tag);
        return true;
    }
    if (interstitialSemafor->IsAdBanned(tag))
    {
        ZQLogger::Info("IsCacheAvailable :: provider ", tag,
                       " is blocked, to manny time try cache without success ");
        return false;
    }
    provider->CacheInterstitial(ad->Variant());
    TrackForAWhile(PMActivityType::cache_interstitial, tag);
    interstitialSemafor->BanAd(tag); // until it is found to be there
    return true;
}

bool PlatformPluginManager::IsAdCached(Text adVariant)
{
    WarnWithoutAdvertConsent();
    // Reads the entries by index rather than through GetNextAd, so asking does not use up
    // anybody's turn.
    const AdSequenceReader& sequence = sequences.Interstitial(adVariant);
    for (std::size_t index = 0; index < sequence.Count(); ++index)
    {
        auto* provider = providers->Find<ICachedInterstitial>(sequence.Item(index)->Name());
        if (provider != nullptr && provider->IsInterstitialCached())
        {
            return true;
        }
    }
    return false;
}

// --- The end of an advert

void PlatformPluginManager::EndOfAd()
{
    StopTrackingLastAd();
    // The screen is given up before the report, so whoever reacts to OnEndOfAd finds no owner any
    // more.
    LeaveScreen();
    OnEndOfAd();
    BannerCanBeShowed();
}

void PlatformPluginManager::AdFail()
{
    StopTrackingLastAd();
    if (!adShowed.IsBlocked())
    {
        return; // none of ours
    }
    // Must precede the replacement, which takes the screen for itself; leaving afterwards would
    // take it away again. When a replacement shows, OnAdFail is not reported for the failed
    // advert.
    LeaveScreen();
    if (!blockAllAds && gameState != PMGameState::gameplay && TryShowSaveAd())
    {
        return;
    }
    BannerCanBeShowed();
    OnAdFail();
}

void PlatformPluginManager::StopTrackingLastAd()
{
    if (activityTracker != nullptr)
    {
        // LastAd() gives an entry even before the first interstitial, when lastAd is still null.
        activityTracker->StopTrackPluginActivity(PMActivityType::show_interstitial,
                                                 LastAd()->Name());
    }
}

bool PlatformPluginManager::TryShowSaveAd()
{
    ZQLogger::Info("TRY SHOW SAVE AD with actual ad with fail =", LastAd()->Name());
    // Showing an interstitial on request sets the counter back to 0, so the first failure after it
    // reads 0 and the next one at least 1.
    const int triedBefore = failCounter++;
    if (DoesCrossPromoSave())
    {
        // One attempt for each request: a second failure finds 1 here and gives up.
        return triedBefore <= 0 && TryShowCachedSaveAA();
    }
    AdSequenceReader& sequence = sequences.Save();
    const int count = static_cast<int>(sequence.Count());
    if (isCachedAd || triedBefore >= count ||
        PluginManager::GetRemoteParameter("SAVE_ADS_SEQUENCE").empty())
    {
        return false;
    }
    // With three entries the first failure reads 0 and sets 3; if the replacement fails too, 3 >=
    // 3 ends the chain.
    failCounter = count; // once is enough
    const AdEntry shown =
        FindEntry(sequence, [this](const AdEntry& ad) { return TryInvokeAd(ad); });
    lastAd = shown != nullptr ? shown : lastAd;
    return shown != nullptr;
}

bool PlatformPluginManager::TryShowCachedSaveAA()
{
    // The entry is made on the spot instead of being drawn, so the save sequence does not move on.
    const AdEntry crossPromotion = sequences.Save().MakeEntry("AA");
    if (!TryInvokeCachedAd(crossPromotion))
    {
        return false;
    }
    lastAd = crossPromotion;
    isCachedAd = true;
    return true;
}

// --- More games

void PlatformPluginManager::ShowMoreGames()
{
    if (!IsShowingAdsPossible({.functionality = PMFunctionality::more_games}))
    {
        return;
    }
    ZQLogger::Info("ShowMoreGames");
    OnInterstitialWillShow();
    const AdEntry shown = FindEntry(sequences.MoreGames(), [this](const AdEntry& ad) {
        // Does not go through TryInvokeAd, so no activity is tracked and EndOfMoreGames has none
        // to stop.
        const Ref<IProvider> owner =
            providers->ContainsKey(ad->Name()) ? TryShowMoreGames(ad) : nullptr;
        if (owner != nullptr)
        {
            TakeScreen(ad, owner);
        }
        return owner != nullptr;
    });
    if (shown == nullptr)
    {
        BannerCanBeShowed();
    }
    isCachedAd = false;
}

void PlatformPluginManager::EndOfMoreGames()
{
    // Unlike EndOfAd, this reports no OnEndOfAd to the game.
    LeaveScreen();
    BannerCanBeShowed();
}

int PlatformPluginManager::CountMoreGames()
{
    auto* moreGames = providers->Find<IMoreGamesProvider>("MG");
    const bool isPossible = IsShowingAdsPossible({.functionality = PMFunctionality::more_games});
    // Gives 0 both when the screen may not show now and when its provider is not running.
    return isPossible && moreGames != nullptr ? moreGames->CountMoreGamesAppsToShow() : 0;
}
