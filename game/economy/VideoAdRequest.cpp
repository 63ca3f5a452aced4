/*
 * Keeps track of which kinds of video can be offered and runs one video at a time from the request
 * to its outcome. Availability is looked up on demand, when a registered window opens or closes
 * and on return from the background; a change is announced by an event. ShowVideoAdOnly blocks
 * touches, dims the screen, listens to AdManager and asks it for the video. Whichever of the three
 * answers arrives goes to End, which undoes the waiting state before it tells anyone. The static
 * methods share one instance that holds the running request, its answer and the remembered
 * availability.
 */
#include "game/economy/VideoAdRequest.h"

#include "engine/core/OnePerWorld.h"
#include "engine/core/TypeBuilder.h"
#include "engine/net/Network.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "game/economy/AdManager.h"
#include "game/online/PluginManagerUtil.h"
#include "game/performance/DevicePerformance.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/sound/AudioManager.h"
#include "game/ui/dimmers/DimmManager.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

// CheckAll walks the values of this description, so a variant that is not listed here would be
// left out when all are looked up.
void Describe(engine::TypeBuilder<VideoAdRequest::VideoAdVariant>& type)
{
    using Variant = VideoAdRequest::VideoAdVariant;
    type.Value("VIDEO", Variant::VIDEO)
        .Value("CRASH", Variant::CRASH)
        .Value("UNLOCK_LEVEL", Variant::UNLOCK_LEVEL)
        .Value("EXTRA_STAR", Variant::EXTRA_STAR)
        .Value("FREE_ROAM_AUTO_AD", Variant::FREE_ROAM_AUTO_AD)
        .Value("CURRENCY_REWARD", Variant::CURRENCY_REWARD)
        .Value("CURRENCY_REWARD_DOUBLE", Variant::CURRENCY_REWARD_DOUBLE);
}

namespace
{

using engine::NameOf;

} // namespace

VideoAdRequest& VideoAdRequest::Instance()
{
    return engine::OnePerWorld([] { return new VideoAdRequest; });
}

VideoAdRequest::VideoAdRequest()
{
    AdManager::InitStatic();
    // Opening and closing share one handler, since both call for the same look-up.
    MenuManager::Instance().MenuOpen.Add(this, &VideoAdRequest::HandleMenu);
    MenuManager::Instance().MenuClose.Add(this, &VideoAdRequest::HandleMenu);
    PluginManager::BackFromBackgroundEvent.Add(this, &VideoAdRequest::CheckAll);
}

void VideoAdRequest::InitVideoAds()
{
    Instance().CheckAll();
}

void VideoAdRequest::CheckAll()
{
    for (const engine::EnumerationValue& variant : engine::TypeOf<VideoAdVariant>().values)
    {
        CheckAvailability(static_cast<VideoAdVariant>(variant.number));
    }
}

bool VideoAdRequest::IsVideoAdAvailable(VideoAdVariant videoAdVariant)
{
    return Instance().CheckAvailability(videoAdVariant);
}

bool VideoAdRequest::CheckAvailability(VideoAdVariant videoAdVariant)
{
    if (PluginManagerUtil::GetRemoteParameter("DISABLE_AD_REQUESTS") == "TRUE")
    {
        return false;
    }
    const bool isOffHere =
        Performance::DevicePerformance::Instance().IsFunctionalityDisabledOnDevice(
            Performance::PerformanceFunctionality::VIDEO_ADS);
    // The network is asked only where videos are not switched off for the device.
    const bool isOnline = !isOffHere && engine::World::Current().Outside().network->IsReachable();
    // While the plugin manager is not ready, its last answer stands. A variant it was never asked
    // about counts as unavailable, because the map creates missing entries as false.
    if (isOnline && PluginManager::IsPluginManagerReady())
    {
        constexpr bool isVideoCaching = true;
        lastPluginManagerAdAvailable[videoAdVariant] =
            PluginManager::IsAnyVideoAdAvaileable(NameOf(videoAdVariant), isVideoCaching);
    }
    // Being online is joined in afresh and kept out of the remembered answer. Going offline
    // therefore makes this false at once without losing what the plugin manager said last.
    const bool isAvailable = isOnline && lastPluginManagerAdAvailable[videoAdVariant];
    // The exchange stores the new value and returns the old one, so the event is raised on a
    // change alone. The first look-up compares with false: a first true is announced, a first
    // false is not.
    if (std::exchange(lastVideoAdAvailability[videoAdVariant], isAvailable) != isAvailable)
    {
        VideoAdAvailabilityChange(isAvailable, videoAdVariant);
    }
    return isAvailable;
}

void VideoAdRequest::RegisterVideoAdMenu(const std::string& menuName, VideoAdVariant videoAdVariant)
{
    // An empty name registers no window, yet the availability is still looked up below.
    if (!menuName.empty())
    {
        Instance().videoAdMenus.push_back({menuName, videoAdVariant});
    }
    Instance().CheckAvailability(videoAdVariant);
}

void VideoAdRequest::RemoveVideoAdMenu(const std::string& menuName)
{
    std::vector<VideoAdMenuData>& menus = Instance().videoAdMenus;
    // One entry goes per call, so a name that was registered twice has to be removed twice.
    const auto found = std::find_if(menus.begin(), menus.end(), [&](const VideoAdMenuData& menu) {
        return menu.menuName == menuName;
    });
    if (found != menus.end())
    {
        menus.erase(found);
    }
}

void VideoAdRequest::HandleMenu(MenuWindow& menu)
{
    // The first entry with the window's name decides. A second one under the same name with
    // another variant is not looked up here.
    const auto found =
        std::find_if(videoAdMenus.begin(), videoAdMenus.end(),
                     [&](const VideoAdMenuData& known) { return known.menuName == menu.Name(); });
    if (found != videoAdMenus.end())
    {
        CheckAvailability(found->videoAdVariant);
    }
}

void VideoAdRequest::ShowVideoAdOnly(VideoAdVariant videoAdVariant,
                                     std::function<void(Outcome)> answer)
{
    VideoAdRequest& self = Instance();
    // A refused request raises no event, and its answer is dropped without being called.
    if (self.isRunning)
    {
        return;
    }
    // The state, the answer and the listeners are all in place before the start is announced and
    // AdManager is asked, so an outcome that comes back within the call still finds its way to
    // End.
    self.isRunning = true;
    self.lastVideoAdVariant = videoAdVariant;
    self.answer = std::move(answer);
    self.StartWaiting();

    VideoAdCycleStarted(videoAdVariant);
    if (PluginManager::Instance() == nullptr)
    {
        // This takes the usual way through End, so the started event is followed by the failed
        // one, and touches, dimming and sound are restored.
        self.HandleFailure(); // there is nobody who would answer
        return;
    }
    AdManager::ShowVideoAd(NameOf(videoAdVariant));
}

void VideoAdRequest::StartWaiting()
{
    touches.Take();
    // The manager is remembered so that StopWaiting lifts the dimming from the same one that was
    // dimmed here.
    dimmers = DimmManager::Instance();
    if (dimmers != nullptr)
    {
        dimmers->EnableDimm(DimmLayer::Everything);
    }
    const engine::Ref<AudioManager> audio = AudioManager::Instance();
    if (audio != nullptr &&
        VantorSceneManager::CurrentSceneEquals(VantorSceneManager::MenuSceneName()))
    {
        // Sound is handled here in the menu scene alone. The result is kept for StopWaiting, which
        // must not switch on a sound that was already off.
        audioPauseState = audio->Pause();
        if (!audioPauseState)
        {
            audio->PauseImmediate();
        }
    }
    AdManager::VideoAdWatchingSuccess.Add(this, &VideoAdRequest::HandleSuccess);
    AdManager::VideoAdWatchingCancel.Add(this, &VideoAdRequest::HandleCancel);
    AdManager::VideoAdWatchingFailure.Add(this, &VideoAdRequest::HandleFailure);
}

void VideoAdRequest::StopWaiting()
{
    touches.Release();
    if (dimmers != nullptr)
    {
        dimmers->DisableDimm(DimmLayer::Everything);
    }
    const engine::Ref<AudioManager> audio = AudioManager::Instance();
    if (audio != nullptr && !audioPauseState &&
        VantorSceneManager::CurrentSceneEquals(VantorSceneManager::MenuSceneName()))
    {
        audio->SetPause(false);
    }
    // Listening lasts for one video only. If the handlers stayed, the next request would add them
    // again, and answers that come while none runs would still reach End.
    AdManager::VideoAdWatchingSuccess.Remove(this, &VideoAdRequest::HandleSuccess);
    AdManager::VideoAdWatchingCancel.Remove(this, &VideoAdRequest::HandleCancel);
    AdManager::VideoAdWatchingFailure.Remove(this, &VideoAdRequest::HandleFailure);
}

void VideoAdRequest::End(Outcome outcome)
{
    // Cleared before anyone is told, so that a listener or the answer itself may ask for the next
    // video at once.
    isRunning = false;
    StopWaiting();
    // The answer is moved out of the member before the events are raised. A listener that starts
    // another video stores its own answer there, and this one is still told to the right asker.
    const auto tell = std::exchange(answer, {});
    switch (outcome)
    {
    case Outcome::Completed:
        // The look-up comes before the completed event, so its listeners already find the new
        // availability.
        CheckAvailability(lastVideoAdVariant);
        VideoAdCycleCompleted(lastVideoAdVariant);
        break;
    case Outcome::Canceled:
        VideoAdCycleCanceled(lastVideoAdVariant);
        break;
    case Outcome::Failed:
        VideoAdCycleFailed(lastVideoAdVariant);
        break;
    }
    if (tell)
    {
        tell(outcome);
    }
}

void VideoAdRequest::ExplainOutcome(Outcome outcome)
{
    if (outcome == Outcome::Canceled)
    {
        MenuManager::Instance().OpenMenu("VideoAdCanceledMenu");
    }
    else if (outcome == Outcome::Failed)
    {
        MenuManager::Instance().OpenMenu("VideoAdNotAvailableMenu");
    }
}

void RegisterVideoAdMenuWindow::Describe(engine::TypeBuilder<RegisterVideoAdMenuWindow>& type)
{
    type.Field("videoAdVariant", &RegisterVideoAdMenuWindow::videoAdVariant);
}

void RegisterVideoAdMenuWindow::OnFirstFrame()
{
    if (const engine::Ref<MenuWindow> menu = GetComponent<MenuWindow>())
    {
        // The name is kept because OnDestroy needs it again. Without a MenuWindow it stays empty,
        // and removing then finds nothing, as empty names are never registered.
        menuName = menu->Name();
        VideoAdRequest::RegisterVideoAdMenu(menuName, videoAdVariant);
    }
}

void RegisterVideoAdMenuWindow::OnDestroy()
{
    VideoAdRequest::RemoveVideoAdMenu(menuName);
}
