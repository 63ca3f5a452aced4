/*
 * Starts the social network, signs the player in, asks who they are and passes reports on.
 * StartClient and FacebookLogin only set something going; OnClientStarted and OnLogin take the
 * answer and, where a dialog waits for it, hand control back to ContinueAction for the next step.
 * They share actualAction with the dialogs, and FailAction ends whatever it names when a step
 * fails. Name queries and reports stand outside that state. The start reads consent, so SetConsent
 * has to come before Initialize to count for it.
 */
#include "sdk/mediation/facebook/FacebookProvider.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/config/ZQLogger.h"
#include "sdk/core/PluginManager.h"
#include "sdk/mediation/ClientAnswer.h"
#include "sdk/mediation/facebook/FacebookReply.h"

#include <utility>

using namespace engine;
using device::SocialNetwork;

namespace
{

// A member that is missing or holds something other than text gives an empty string.
std::string TextOf(const JsonValue& object, std::string_view member)
{
    const JsonValue* found = object.Find(member);
    return found != nullptr && found->IsText() ? found->Text() : std::string();
}

/// What is reported before the network has started is lost.
void Report(const char* eventName, JsonValue::Members parameters,
            std::optional<double> value = std::nullopt)
{
    if (SocialNetwork::Current().IsStarted())
    {
        SocialNetwork::Current().LogEvent(eventName, std::move(parameters), value);
    }
}

} // namespace

void FacebookProvider::Describe(TypeBuilder<FacebookProvider>& type)
{
    type.Base<IProvider>();
}

// --- Start

void FacebookProvider::Initialize(engine::Transform& parent, const std::vector<std::string>& ids)
{
    ZQLogger::Info("FacebookProvider::Initialize Start");
    IProvider::Initialize(parent, ids);
    facebookAppid = ids.empty() ? std::string() : ids.front();
    StartClient();
    PluginVersion = SocialNetwork::Current().Version();
    ZQLogger::Info("FacebookProvider::Initialize End");
}

void FacebookProvider::StartClient()
{
    // FailAction does nothing while no action runs, so Initialize without an id passes quietly,
    // whereas a login or dialog that needs the network ends with its fail event.
    if (facebookAppid.empty())
    {
        ZQLogger::Info("FacebookProvider::FBInit there is no application id");
        FailAction();
        return;
    }
    // The flag is set and its old value tested in one go, so a second call during a start does not
    // start the network again. The action that made the call stays in actualAction until
    // OnClientStarted picks it up.
    if (std::exchange(isClientStarting, true))
    {
        return; // what waits for it goes on then
    }
    ZQLogger::Info("FacebookProvider::FBInit");
    // Told before the start, so that the network does not begin with another setting than the
    // player's choice.
    SocialNetwork::Current().SetDataUseLimited(!consent);
    SocialNetwork::Current().Start(facebookAppid, "en_US",
                                   SingleAnswer(this, &FacebookProvider::OnClientStarted));
}

void FacebookProvider::OnClientStarted()
{
    ZQLogger::Info("FacebookProvider::OnInitComplete");
    // Cleared before ContinueAction, which would otherwise take the start for unfinished, return
    // through StartClient and leave the action waiting for good.
    isClientStarting = false;
    if (!SocialNetwork::Current().IsStarted())
    {
        FailAction();
        return;
    }
    StartRoutine(ReportReady());
    if (actualAction != FacebookAction::waiting)
    {
        ContinueAction();
    }
}

Routine FacebookProvider::ReportReady()
{
    // Whoever listens hears of the start at the end of the frame, not in the middle of the
    // network's own answer.
    co_await EndOfFrame();
    FacebookIsInitializedEvent();
}

void FacebookProvider::ChangeConsent(bool hasConsent)
{
    // Kept as well as passed on, because a start that is still to come reads it again.
    consent = hasConsent;
    SocialNetwork::Current().SetDataUseLimited(!consent);
}

void FacebookProvider::SetAdvertiserTracking(bool isOn)
{
    SocialNetwork::Current().SetAdvertiserTracking(isOn);
}

void FacebookProvider::OnApplicationPause(bool isPaused)
{
    if (isPaused && actualAction != FacebookAction::waiting)
    {
        FalseBackFromBackgroundEvent(); // a dialog has taken the screen
    }
}

// --- The player

bool FacebookProvider::IsFacebookInitialized()
{
    return SocialNetwork::Current().IsStarted();
}

bool FacebookProvider::IsFacebookLoggedIn()
{
    return SocialNetwork::Current().IsStarted() && SocialNetwork::Current().IsLoggedIn();
}

std::string FacebookProvider::FacebookUserId()
{
    return IsFacebookLoggedIn() ? SocialNetwork::Current().UserId() : std::string();
}

std::string FacebookProvider::FacebookAccessToken()
{
    return IsFacebookLoggedIn() ? SocialNetwork::Current().AccessToken() : std::string();
}

void FacebookProvider::FacebookLogin(Texts permissions)
{
    // Kept beyond this call: a login that a dialog brings about later asks for the same
    // permissions.
    userPermissions = permissions;
    FacebookLogin();
}

void FacebookProvider::FacebookLogin()
{
    ZQLogger::Info("FacebookProvider::FacebookLogin");
    // A known result is given out again without a dialog. Being signed in is not enough: after a
    // sign-in that a share brought about, fbResult is still null, and the login has to be made to
    // get one.
    if (IsFacebookLoggedIn() && !fbResult.IsNull())
    {
        FacebookLoginCompletedWithResultEvent(fbResult);
    }
    else if (BeginAction(FacebookAction::login))
    {
        ContinueAction();
    }
}

void FacebookProvider::OnLogin(const Reply& reply)
{
    ZQLogger::Info("FacebookProvider::FacebookLoginCallback");
    const auto result = ReadFacebookReply(reply);
    // A readable reply without an error does not suffice; the network itself must also say that
    // the player is signed in.
    if (!result || result->Find("error") != nullptr || !SocialNetwork::Current().IsLoggedIn())
    {
        FailAction();
    }
    else if (actualAction == FacebookAction::login)
    {
        // EndAction is not used here, because this event carries the result. As there, the state
        // is reset first, so that a handler can open a dialog at once.
        actualAction = FacebookAction::waiting;
        fbResult = *result;
        FacebookLoginCompletedWithResultEvent(fbResult);
    }
    else
    {
        // The sign-in was only a step on the way to a dialog, so no login event is raised and the
        // dialog opens next.
        ContinueAction();
    }
}

void FacebookProvider::FacebookLogout()
{
    SocialNetwork::Current().LogOut();
    FacebookLogoutEvent();
}

void FacebookProvider::GetFBUserName()
{
    ZQLogger::Info("FacebookProvider::GetFBUserName");
    // Goes straight to the network, past the queue of graph requests and without claiming an
    // action. If it fails, no event is raised.
    SocialNetwork::Current().CallGraph("me?fields=name", false, {},
                                       SingleAnswer(this, &FacebookProvider::OnUserName));
}

void FacebookProvider::OnUserName(const Reply& reply)
{
    const auto user = ReadFacebookReply(reply);
    if (user && user->Find("error") == nullptr && IsFacebookLoggedIn())
    {
        FacebookUserNameDownloadedEvent(TextOf(*user, "name"));
    }
}

void FacebookProvider::GetFBLoginInfo()
{
    SocialNetwork::Current().CallGraph("me?fields=id,name", false, {},
                                       SingleAnswer(this, &FacebookProvider::OnLoginInfo));
}

void FacebookProvider::OnLoginInfo(const Reply& reply)
{
    const auto user = ReadFacebookReply(reply);
    if (user && user->Find("error") == nullptr)
    {
        // A missing id or name becomes an empty text and the event is still raised.
        fbInfo = {TextOf(*user, "id"), TextOf(*user, "name")};
        FacebookLoginCompletedEvent(fbInfo);
    }
}

// --- Reports

void FacebookProvider::FacebookLogEvent(Text eventName, const TextDictionary& parameters)
{
    FacebookLogEvent(eventName, parameters, std::nullopt);
}

void FacebookProvider::FacebookLogEvent(Text eventName, const TextDictionary& parameters,
                                        std::optional<double> valueToSum)
{
    JsonValue::Members members;
    for (const auto& [name, value] : parameters)
    {
        members.push_back({name, value});
    }
    Report(eventName.c_str(), std::move(members), valueToSum);
}

void FacebookProvider::FacebookLogValue(double value, Text currency)
{
    if (SocialNetwork::Current().IsStarted())
    {
        SocialNetwork::Current().LogPurchase(value, currency);
    }
}

void FacebookProvider::LogLevelEvent(int level)
{
    Report("fb_mobile_level_achieved", {{"fb_level", level}});
}

void FacebookProvider::LogCompletedTutorialEvent(Text contentId, bool success)
{
    // Success travels as the number 1 or 0, not as a JSON flag.
    Report("fb_mobile_tutorial_completion",
           {{"fb_content_id", contentId}, {"fb_success", success ? 1 : 0}});
}

void FacebookProvider::LogSpentCreditsEvent(Text contentId, Text contentType, double totalValue)
{
    // The total goes as the value to add up, apart from the parameters that describe it.
    Report("fb_mobile_spent_credits",
           {{"fb_content_id", contentId}, {"fb_content_type", contentType}}, totalValue);
}

// --- Links

void FacebookProvider::GetAppLink(std::function<void(const std::string& url)> answer)
{
    // The lambda holds its own copy of answer, since the link may arrive after this call has
    // returned.
    SocialNetwork::Current().GetAppLink(
        SingleAnswer(this, [answer](FacebookProvider&, Text url) { answer(url); }));
}
