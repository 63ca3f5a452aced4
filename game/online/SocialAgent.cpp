/*
 * Opens the share panel, the store page and the publisher's social pages, and pays coins once for
 * a like, a follow and a rating. A press on a page button notes an errand and the time, then a
 * routine opens the page. The return to the game arrives through HandleApplicationPause, which
 * judges the length of the visit and lets Reward pay. Init must have run for returns and ratings
 * to be noticed. After a payment an event makes the ShowElement rules at the end evaluate again.
 */
#include "game/online/SocialAgent.h"

#include "engine/core/OnePerWorld.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/net/AddressOpener.h"
#include "engine/net/Network.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "game/common/MiscTexts.h"
#include "game/economy/StoreManager.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/saving/PrefNamesInt.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/scenes/FibrelHost.h"
#include "game/ui/touch/DragObserver.h"
#include "sdk/core/PluginManager.h"

namespace PluginAgents
{

namespace
{

constexpr const char* appstoreURL = "market://details?id=";

// The publisher's pages.
constexpr const char* facebookAppUrl = "fb://page/100000000000001";
constexpr const char* facebookPageUrl = "https://facebook.invalid/drive";
constexpr const char* twitterAppUrl = "twitter://user?id=100000000000001";
constexpr const char* twitterPageUrl = "https://twitter.invalid/drive";

// A visit has to be longer than this; exactly 5.0 seconds still earns nothing.
constexpr double shortestVisit = 5.0; ///< s

bool IsDone(PrefNamesInt done)
{
    return RemotePrefsAgent::GetInt(engine::NameOf(done)) != 0;
}

bool GivesCoins(RemoteParamName coins)
{
    // The fallback of 0 means that a parameter without a value offers no coins, and a negative
    // amount counts the same.
    return PluginManagerUtil::GetRemoteParameterInt(coins, 0) > 0;
}

void Open(const std::string& address)
{
    engine::World::Current().Outside().addresses->Open(address);
}

} // namespace

SocialAgent& SocialAgent::Instance()
{
    return engine::OnePerWorld([] { return new SocialAgent; });
}

void SocialAgent::Init()
{
    // The exchange sets the flag and returns its old value in one step, so later calls add no
    // second pair of listeners.
    if (!std::exchange(Instance().isSubscribed, true))
    {
        FibrelHost::ApplicationPause.Add(&Instance(), &SocialAgent::HandleApplicationPause);
        PluginManager::RateThisAppSuccessEvent.Add(&Instance(), &SocialAgent::HandleRated);
    }
}

void SocialAgent::OpenSharePanel(const engine::Vector3& buttonPosition)
{
    std::vector<std::string> texts{MiscTexts::socialShareMessage};
    const std::string appId = PluginManager::GetLocalParameter("appId");
    // Without an id the link would lead nowhere, so the message is shared alone.
    if (!appId.empty())
    {
        texts.push_back(appstoreURL + appId);
    }
    const engine::Ref<DragObserver> touches = DragObserver::Instance();
    // The button's place in the world can only be turned into pixels with a camera. Without one
    // the panel opens with no position given.
    if (touches != nullptr && touches->Cam != nullptr)
    {
        const engine::Vector3 pixel = touches->Cam->WorldToScreen(buttonPosition);
        PluginManager::OpenSharePanel(texts, MiscTexts::socialMailTitle,
                                      engine::Vector2{pixel.x, pixel.y});
    }
    else
    {
        PluginManager::OpenSharePanel(texts, std::string(MiscTexts::socialMailTitle));
    }
    OpeningSharePanel();
}

void SocialAgent::RateThisApp()
{
    PluginManager::DisplayAppInStore(PluginManager::GetLocalParameter("appId"));
    OpeningRateThisApp();
}

// --- Pages

void SocialAgent::LikeFacebook()
{
    // Goes straight to the browser unless the parameter says otherwise. The empty application
    // address passed below then makes OpenPage skip its first attempt.
    const bool opensBrowser = PluginManagerUtil::GetRemoteParamBool("PM_FB_LIKE_SAFARI", true);
    Instance().Start(Errand::Like, opensBrowser ? "" : facebookAppUrl,
                     std::string(facebookPageUrl) + (opensBrowser ? "?ref=0" : ""));
}

void SocialAgent::FollowTwitter()
{
    Instance().Start(Errand::Follow, twitterAppUrl, twitterPageUrl);
}

void SocialAgent::Start(Errand newErrand, std::string appAddress, std::string pageAddress)
{
    errand = newErrand;
    startTime = engine::Time::Real();
    leftApp = false;
    // An earlier press may still be waiting in OpenPage; left running, it could open its own page
    // on top of this one.
    FibrelHost::StopHostedFibrel(opening);
    // The errand, time and flag are set before this, because OpenPage and the pause handler read
    // them. The addresses are moved into by-value parameters, so the routine owns them while it is
    // suspended.
    opening = FibrelHost::HostFibrel(OpenPage(std::move(appAddress), std::move(pageAddress)));
}

engine::Routine SocialAgent::OpenPage(std::string appAddress, std::string pageAddress)
{
    if (!appAddress.empty())
    {
        constexpr double timeToLeave = 0.5; // s
        Open(appAddress);
        // Gives the other application half a second to come to the front. If it does, the game is
        // paused and HandleApplicationPause sets leftApp.
        co_await engine::RealSeconds(timeToLeave);
        if (leftApp)
        {
            co_return;
        }
        // The attempt failed, so the clock starts again and the wait does not count towards the
        // visit.
        startTime = engine::Time::Real();
    }
    Open(pageAddress);
}

void SocialAgent::HandleApplicationPause(bool isPaused)
{
    // Runs on leaving and on returning: in both cases the player has been away, and the browser
    // page must not follow any more.
    FibrelHost::StopHostedFibrel(opening);
    leftApp = true;
    if (isPaused)
    {
        return;
    }
    // The errand is used up by the first return, even one that comes too early, so a later pause
    // cannot earn the coins. The player has to press the button again.
    const Errand done = std::exchange(errand, Errand::None);
    // If the page opened at 100.0, a return at 104.0 gives 4.0 and ends here, while one at 106.0
    // gives 6.0 and goes on to Reward.
    if (engine::Time::Real() - startTime <= shortestVisit)
    {
        return;
    }
    // The event follows only a real payment. By then the preference is written, so listeners that
    // ask IsFacebookLiked already get true.
    if (done == Errand::Like &&
        Reward(RemoteParamName::REWARD_FACEBOOK, PrefNamesInt::IsFacebookLiked))
    {
        FacebookLiked();
    }
    else if (done == Errand::Follow &&
             Reward(RemoteParamName::REWARD_TWITTER, PrefNamesInt::IsTwitterFollowed))
    {
        TwitterFollowed();
    }
}

// --- Coins

void SocialAgent::HandleRated()
{
    Reward(RemoteParamName::REWARD_RATE_ME, PrefNamesInt::RateMeCompleted);
}

bool SocialAgent::Reward(RemoteParamName coins, PrefNamesInt done)
{
    // Unlike an errand, a refused reward is not marked as done: without a network or an amount, a
    // later try can still pay.
    if (IsDone(done) || !GivesCoins(coins) ||
        !engine::World::Current().Outside().network->IsReachable())
    {
        return false;
    }
    // The object needs its name: a nameless temporary would end on this line, while this one lasts
    // until the return and spans both the mark and the coins.
    const RemotePrefsAgent::OneWrite together;
    IAP::StoreManager& store = IAP::StoreManager::Instance();
    RemotePrefsAgent::SetInt(engine::NameOf(done), 1);
    // Adds to what the player holds: with 300 coins and a parameter of 50 the new count is 350.
    store.SetCurrencyCount(store.CurrencyCount() +
                           PluginManagerUtil::GetRemoteParameterInt(coins, 0));
    return true;
}

bool SocialAgent::IsFacebookLiked()
{
    return IsDone(PrefNamesInt::IsFacebookLiked);
}

bool SocialAgent::IsTwitterFollowed()
{
    return IsDone(PrefNamesInt::IsTwitterFollowed);
}

bool SocialAgent::IsFacebookBribeEnabled()
{
    return GivesCoins(RemoteParamName::REWARD_FACEBOOK);
}

bool SocialAgent::IsTwitterBribeEnabled()
{
    return GivesCoins(RemoteParamName::REWARD_TWITTER);
}

// --- The interface

void FacebookLikeCommand::Describe(engine::TypeBuilder<FacebookLikeCommand>& type)
{
    type.Base<ButtonCommand>();
}

void FacebookLikeCommand::HandlePressed(Button&)
{
    SocialAgent::LikeFacebook();
}

void TwitterFollowCommand::Describe(engine::TypeBuilder<TwitterFollowCommand>& type)
{
    type.Base<ButtonCommand>();
}

void TwitterFollowCommand::HandlePressed(Button&)
{
    SocialAgent::FollowTwitter();
}

void ShowElementWithFacebookLiked::Describe(engine::TypeBuilder<ShowElementWithFacebookLiked>& type)
{
    type.Base<ShowElement>().Field("stateWithFacebookLiked",
                                   &ShowElementWithFacebookLiked::stateWithFacebookLiked);
}

void ShowElementWithFacebookLiked::OnCreate()
{
    // The reward can come while the object is on screen, so it must evaluate again when the like
    // is paid.
    SocialAgent::FacebookLiked.Add(this, &ShowElementWithFacebookLiked::Evaluate);
    ShowElement::OnCreate();
}

bool ShowElementWithFacebookLiked::IsShown()
{
    // Also over when no coins are offered, even if the player never liked the page. With the
    // default flag of false, the object shows only while coins are on offer and not yet taken.
    const bool isOver = !SocialAgent::IsFacebookBribeEnabled() || SocialAgent::IsFacebookLiked();
    return isOver == stateWithFacebookLiked;
}

void ShowElementWithTwitterFollowed::Describe(
    engine::TypeBuilder<ShowElementWithTwitterFollowed>& type)
{
    type.Base<ShowElement>().Field("stateWithTwitterFollowed",
                                   &ShowElementWithTwitterFollowed::stateWithTwitterFollowed);
}

void ShowElementWithTwitterFollowed::OnCreate()
{
    SocialAgent::TwitterFollowed.Add(this, &ShowElementWithTwitterFollowed::Evaluate);
    ShowElement::OnCreate();
}

bool ShowElementWithTwitterFollowed::IsShown()
{
    // With 50 coins offered and no follow yet this is false; after the follow, or once the offer
    // drops to 0, it is true.
    const bool isOver = !SocialAgent::IsTwitterBribeEnabled() || SocialAgent::IsTwitterFollowed();
    return isOver == stateWithTwitterFollowed;
}

} // namespace PluginAgents
