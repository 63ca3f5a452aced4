#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "game/ui/touch/TouchBlock.h"

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace engine
{
template <class T>
class TypeBuilder;
}
class DimmManager;
class MenuWindow;

/// Videos that the player watches for something: whether one can be offered, and what becomes of
/// it. While one runs nothing can be touched.
class VideoAdRequest final : public engine::Referable
{
public:
    /// What the video is watched for; the names are the SDK's names of the sequences.
    enum class VideoAdVariant : std::int32_t
    {
        VIDEO = 0,
        CRASH = 1,
        UNLOCK_LEVEL = 2,
        EXTRA_STAR = 3,
        FREE_ROAM_AUTO_AD = 4,
        CURRENCY_REWARD = 5,
        CURRENCY_REWARD_DOUBLE = 6
    };

    enum class Outcome
    {
        Completed,
        Canceled,
        Failed
    };

    /// Looks for videos of every kind.
    static void InitVideoAds();

    /// Whether such a video could start now; asking makes the SDK fetch one.
    static bool IsVideoAdAvailable(VideoAdVariant videoAdVariant);

    static void UpdateAdAvailability(VideoAdVariant videoAdVariant)
    {
        IsVideoAdAvailable(videoAdVariant);
    }

    /// Has the answer looked up anew whenever a window opens or closes.
    static void RegisterVideoAdMenu(const std::string& menuName, VideoAdVariant videoAdVariant);
    static void RemoveVideoAdMenu(const std::string& menuName);

    /// Rewards that need no video.
    static int VideoAdCredit() { return Instance().videoAdCredit; }
    static void SetVideoAdCredit(int credit) { Instance().videoAdCredit = credit; }
    static void UseVideoAdCredit() { --Instance().videoAdCredit; }

    /// Shows a video. Exactly one of completed, cancelled and failed follows. While one runs,
    /// another is refused.
    /// @param answer tells the outcome to who asked for this video, after the events
    static void ShowVideoAdOnly(VideoAdVariant videoAdVariant,
                                std::function<void(Outcome)> answer = {});

    /// The same; the outcome goes to a component, unless that has died meanwhile.
    template <class Asker>
    static void ShowVideoAdOnly(VideoAdVariant videoAdVariant, Asker* asker,
                                void (Asker::*handler)(Outcome))
    {
        ShowVideoAdOnly(videoAdVariant,
                        [self = engine::Ref<Asker>(asker), handler](Outcome outcome) {
                            if (self != nullptr)
                            {
                                (self.Get()->*handler)(outcome);
                            }
                        });
    }

    /// Tells the player why a video has brought nothing; silent when it has.
    static void ExplainOutcome(Outcome outcome);

    static inline engine::Event<VideoAdVariant> VideoAdCycleStarted;
    static inline engine::Event<VideoAdVariant> VideoAdCycleCompleted;
    static inline engine::Event<VideoAdVariant> VideoAdCycleCanceled;
    static inline engine::Event<VideoAdVariant> VideoAdCycleFailed;
    static inline engine::Event<bool, VideoAdVariant> VideoAdAvailabilityChange;

private:
    struct VideoAdMenuData
    {
        std::string menuName;
        VideoAdVariant videoAdVariant;
    };

    VideoAdRequest();
    static VideoAdRequest& Instance();

    bool CheckAvailability(VideoAdVariant videoAdVariant);
    void CheckAll();
    void HandleMenu(MenuWindow& menu);
    void StartWaiting();
    void StopWaiting();
    void End(Outcome outcome);
    void HandleSuccess() { End(Outcome::Completed); }
    void HandleCancel() { End(Outcome::Canceled); }
    void HandleFailure() { End(Outcome::Failed); }

    VideoAdVariant lastVideoAdVariant = VideoAdVariant::VIDEO;
    bool isRunning = false;
    std::function<void(Outcome)> answer;
    TouchBlock touches;
    engine::Ref<DimmManager> dimmers; ///< dark for the video; they may go with their scene
    std::vector<VideoAdMenuData> videoAdMenus;
    std::map<VideoAdVariant, bool> lastVideoAdAvailability;
    std::map<VideoAdVariant, bool> lastPluginManagerAdAvailable;
    int videoAdCredit = 0;
    bool audioPauseState = false; ///< the sound was off before the video
};
void Describe(engine::TypeBuilder<VideoAdRequest::VideoAdVariant>& type);

/// Has it looked up anew whether there is a video whenever the window on its object opens or
/// closes.
class RegisterVideoAdMenuWindow final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RegisterVideoAdMenuWindow>& type);

    void OnFirstFrame() override;
    void OnDestroy() override;

    VideoAdRequest::VideoAdVariant videoAdVariant = VideoAdRequest::VideoAdVariant::CRASH;

private:
    std::string menuName;
};
