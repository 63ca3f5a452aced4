#pragma once

#include "engine/core/Event.h"
#include "game/economy/IAPStoreData.h"
#include "game/ui/commands/ButtonCommand.h"

#include <optional>
#include <string>

namespace engine
{
class SpriteFont;
}
class Label;
class MenuWindow;

/// Gives the player the coins of a level, and leaves the end screen for the next one.
class ClaimRewardButton final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<ClaimRewardButton>& type);

    void GivePlayerReward();

    /// Pays without going on. Coins are paid once.
    void PayReward();

    /// Makes the next level the selected one; false, and nothing changes, where that is not open.
    static bool SelectNextLevel();

    /// Goes on to the next level where that is open. After the last one of a chapter the next
    /// chapter's vehicle is offered first, if it is still for sale; else the way leads to the menu.
    void moneyPlayAnim();

    /// Coins that wait to be claimed; they outlive the program.
    int GetReward() const;
    void SetReward(int coins);

    void HandlePressed(Button& pressed) override;

    /// Each end screen shows the button anew, once it is known what is open.
    void OnEnable() override;
    void OnDisable() override;

    engine::Ref<engine::SpriteFont> claimButtonTxt;

private:
    std::optional<VehicleType> VehicleToOffer() const;
    void HandleMenuClose(MenuWindow& menu);
    void NameWayOn();

    bool hasOffered = false; ///< on this end screen
};

/// Works out the coins that a run has earned: a quarter of the level's reward for each new star,
/// and another one for the third.
class AddCurrencyRewardAtEndOfGame final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AddCurrencyRewardAtEndOfGame>& type);

    /// Null in a scene without rewards.
    static engine::Ref<AddCurrencyRewardAtEndOfGame> Instance();

    /// The coins, and whether there was nothing left to earn.
    engine::Event<int, bool> CurrencyRewardCalculated;

    /// @param reward the level's full reward
    static int CalculateReward(int reward, int startStarCount, int endStarCount);

    void OnCreate() override;

    engine::Ref<ClaimRewardButton> claimRewButton;
    engine::Ref<engine::SceneObject> doubleRewardButton; ///< shown while there is a video for it
    engine::Ref<engine::SceneObject> notEarnedGoldYetObject; ///< may be absent

private:
    void HandleGameStarted();
    void HandleGameFinished();

    /// The player leaves the end screen without claiming: the coins are earned all the same.
    void HandleLevelPreload() { claimRewButton->PayReward(); }
    void HandleSceneLeft(const std::string&) { claimRewButton->PayReward(); }

    int startStarCount = 0;
    int levelReward = 0; ///< 0 when the level pays none
};

/// Counts up to the coins that the run has earned.
class ShowCurrencyRewardAtEndScreen final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowCurrencyRewardAtEndScreen>& type);

    void OnCreate() override;

    engine::Ref<Label> currencyLabel;

private:
    void HandleGameStarted();
    void HandleRewardCalculated(int amount, bool alreadyMax);

    engine::RoutineHandle counting;
};

/// Congratulates the player who has collected the stars for an item.
class OpenMenuOnStarUnlock final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<OpenMenuOnStarUnlock>& type);

    void OnFirstFrame() override;

    IAP::IAPItemID itemID = static_cast<IAP::IAPItemID>(0);

private:
    void HandleItemUnlocked(IAP::IAPItemID unlocked);
};

/// Lights that blink.
class DeluxeLightAnim final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DeluxeLightAnim>& type);

    void ResetAnimation();

    void OnEnable() override { ResetAnimation(); }

    engine::Ref<engine::SceneObject> lightOff;
    engine::Ref<engine::SceneObject> lightOn;

private:
    engine::Routine AnimateLights();

    bool state = false;
};
