#include "game/economy/VideoAdRequest.h"

#include "engine/core/TypeBuilder.h"
#include "engine/net/Network.h"
#include "engine/scene/World.h"
#include "game/app/AudioManager.h"
#include "game/app/PluginManagerUtil.h"
#include "game/app/VantorSceneManager.h"
#include "game/performance/DevicePerformance.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/menu/MenuWindow.h"
#include "game/ui/touch/DragObserver.h"
#include "sdk/core/PluginManager.h"

#include <algorithm>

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
    static VideoAdRequest instance;
    return instance;
}

VideoAdRequest::VideoAdRequest()
{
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
    const bool isOffHere =
        Performance::DevicePerformance::Instance().IsFunctionalityDisabledOnDevice(
            Performance::PerformanceFunctionality::VIDEO_ADS);
    if (isOffHere || PluginManagerUtil::GetRemoteParameter("DISABLE_AD_REQUESTS") == "TRUE")
    {
        return false;
    }
    const bool isOnline = engine::World::Current().Outside().network->IsReachable();
    if (isOnline && PluginManager::IsPluginManagerReady())
    {
        constexpr bool isVideoCaching = true;
        lastPluginManagerAdAvailable[videoAdVariant] =
            PluginManager::IsAnyVideoAdAvaileable(NameOf(videoAdVariant), isVideoCaching);
    }
    const bool isAvailable = isOnline && lastPluginManagerAdAvailable[videoAdVariant];
    if (std::exchange(lastVideoAdAvailability[videoAdVariant], isAvailable) != isAvailable)
    {
        VideoAdAvailabilityChange(isAvailable, videoAdVariant);
    }
    return isAvailable;
}

void VideoAdRequest::RegisterVideoAdMenu(const std::string& menuName, VideoAdVariant videoAdVariant)
{
    if (!menuName.empty())
    {
        Instance().videoAdMenus.push_back({menuName, videoAdVariant});
    }
    Instance().CheckAvailability(videoAdVariant);
}

void VideoAdRequest::RemoveVideoAdMenu(const std::string& menuName)
{
    std::vector<VideoAdMenuData>& menus = Instance().videoAdMenus;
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
    const auto found =
        std::find_if(videoAdMenus.begin(), videoAdMenus.end(),
                     [&](const VideoAdMenuData& known) { return known.menuName == menu.Name(); });
    if (found != videoAdMenus.end())
    {
        CheckAvailability(found->videoAdVariant);
    }
}

void VideoAdRequest::ShowVideoAdOnly(VideoAdVariant videoAdVariant)
{
    VideoAdRequest& self = Instance();
    if (self.isRunning)
    {
        return;
    }
    self.isRunning = true;
    self.lastVideoAdVariant = videoAdVariant;
    DragObserver::SetBlockTouches(true);
    const engine::Ref<AudioManager> audio = AudioManager::Instance();
    if (audio != nullptr &&
        VantorSceneManager::CurrentSceneEquals(VantorSceneManager::MenuSceneName()))
    {
        self.audioPauseState = audio->Pause();
        if (!self.audioPauseState)
        {
            audio->PauseImmediate();
        }
    }
    PluginManager::VideoWatchedWithSuccessEvent.Add(&self, &VideoAdRequest::HandleSuccess);
    PluginManager::VideoWatchingCancelledEvent.Add(&self, &VideoAdRequest::HandleCancel);
    PluginManager::FailWhileWathchingVideoEvent.Add(&self, &VideoAdRequest::HandleFailure);

    VideoAdCycleStarted(videoAdVariant);
    if (PluginManager::Instance() == nullptr)
    {
        self.HandleFailure(); // there is nobody who would answer
        return;
    }
    constexpr bool ignoreBlockAllAds = true;
    PluginManager::ShowVideoForCoin(NameOf(videoAdVariant), ignoreBlockAllAds);
}

void VideoAdRequest::EndCycle()
{
    isRunning = false;
    DragObserver::SetBlockTouches(false);
    const engine::Ref<AudioManager> audio = AudioManager::Instance();
    if (audio != nullptr && !audioPauseState &&
        VantorSceneManager::CurrentSceneEquals(VantorSceneManager::MenuSceneName()))
    {
        audio->SetPause(false);
    }
    PluginManager::VideoWatchedWithSuccessEvent.Remove(this, &VideoAdRequest::HandleSuccess);
    PluginManager::VideoWatchingCancelledEvent.Remove(this, &VideoAdRequest::HandleCancel);
    PluginManager::FailWhileWathchingVideoEvent.Remove(this, &VideoAdRequest::HandleFailure);
}

void VideoAdRequest::HandleSuccess(int)
{
    EndCycle();
    CheckAvailability(lastVideoAdVariant);
    VideoAdCycleCompleted(lastVideoAdVariant);
}

void VideoAdRequest::HandleCancel()
{
    EndCycle();
    VideoAdCycleCanceled(lastVideoAdVariant);
}

void VideoAdRequest::HandleFailure()
{
    EndCycle();
    VideoAdCycleFailed(lastVideoAdVariant);
}
