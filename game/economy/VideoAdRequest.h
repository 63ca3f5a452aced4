#pragma once

#include "engine/core/Event.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace engine
{
template <class T>
class TypeBuilder;
}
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

    /// Looks for videos of every kind.
    static void InitVideoAds();

    /// Whether such a video could start now; asking makes the SDK fetch one.
    static bool IsVideoAdAvailable(VideoAdVariant videoAdVariant);

    /// Has the answer looked up anew whenever a window opens or closes.
    static void RegisterVideoAdMenu(const std::string& menuName, VideoAdVariant videoAdVariant);
    static void RemoveVideoAdMenu(const std::string& menuName);

    static int VideoAdCredit() { return Instance().videoAdCredit; }
    static void UseVideoAdCredit() { --Instance().videoAdCredit; }

    /// Shows a video. Exactly one of completed, cancelled and failed follows. While one runs,
    /// another is refused.
    static void ShowVideoAdOnly(VideoAdVariant videoAdVariant);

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
    void EndCycle();
    void HandleSuccess(int points);
    void HandleCancel();
    void HandleFailure();

    VideoAdVariant lastVideoAdVariant = VideoAdVariant::VIDEO;
    bool isRunning = false;
    std::vector<VideoAdMenuData> videoAdMenus;
    std::map<VideoAdVariant, bool> lastVideoAdAvailability;
    std::map<VideoAdVariant, bool> lastPluginManagerAdAvailable;
    int videoAdCredit = 0;
    bool audioPauseState = false; ///< the sound was off before the video
};
void Describe(engine::TypeBuilder<VideoAdRequest::VideoAdVariant>& type);
