#pragma once

#include "sdk/core/PlatformPluginManager.h"

/// The SDK's core inside an authoring tool: only the publisher's own adverts, no services, and
/// dialogs that it draws itself.
class EditorPluginManager final : public PlatformPluginManager
{
public:
    static void Describe(engine::TypeBuilder<EditorPluginManager>& type);

    void Initialize() override;
    void OnGui() override;
    void OnApplicationPause(bool isPaused) override;

    /// Side by side, whatever their number. The label of the pressed one is the answer.
    void ShowNativePopup(Text title, Text message, Texts buttons) override;

    /// With one field or two; what stands in them is the answer.
    void ShowNativePrompt(Text title, Text message, Texts placeholders, Texts buttons) override;

    void ShowLeaderboard(Text, LeaderboardTimeScope) override { WarnNotHere("ShowLeaderboard"); }
    void ShowLeaderboards(LeaderboardTimeScope) override { NotHere("ShowLeaderboards"); }
    bool IsAchievementReached(Text achievementId) override;
    void ReportAchievement(Text, float) override { NotHere("ReportAchievement"); }
    void ResetAchievements() override { NotHere("ResetAchievements"); }
    void ShowAchievements() override { NotHere("ShowAchievements"); }
    void ReportScore(int, Text) override { WarnNotHere("ReportScore"); }
    void GetWorldRank(Text leaderboard) override; ///< always the hundredth
    std::string GetGameCenterPlayerName() override;
    bool IsSocialGamingSignedIn() override { return true; }
    using PlatformPluginManager::DisplayAppInStore;
    void DisplayAppInStore(Text) override { NotHere("DisplayAppInStore"); }
    void DisplayAppInStore(Text, Text, Text) override { NotHere("DisplayAppInStore"); }
    std::string GetAppLink() override;
    void BlockBackFromBackground() override { NotHere("BlockBackFromBackground"); }

private:
    struct Dialog
    {
        std::string title;
        std::string message;
        std::vector<std::string> fields; ///< what stands in them
        std::vector<std::string> buttons;
    };

    static void NotHere(std::string_view operation);
    static void WarnNotHere(std::string_view operation); ///< whether or not the SDK's log is on

    void InitParams();
    void InitUtilityProviders() override;
    void InitAdProviders() override;
    engine::Ref<IProvider> TryShowAd(const AdEntry& ad) override;
    engine::Ref<IProvider> TryShowMoreGames(const AdEntry& ad) override;

    void DrawPopup();
    void DrawPrompt();
    void FinishPrompt(Texts fields);

    std::optional<Dialog> popup;
    std::optional<Dialog> prompt; ///< waits while there is a popup
};
