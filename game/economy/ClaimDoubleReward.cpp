/*
 * Offers the unclaimed coins of a level twice over in return for a video. A press leads to
 * HandleOutcome, either directly or by way of the video, and a completed one starts
 * GivePlayerReward, which pays first, then animates, then leaves for the menu. The amount is held
 * by the StoreManager, so a claim made elsewhere is noticed through it. Leaving the level or scene
 * stops the routine.
 */
#include "game/economy/ClaimDoubleReward.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Preferences.h"
#include "engine/scene/SceneObject.h"
#include "game/economy/StoreManager.h"
#include "game/economy/WatchVideoAdCondition.h"
#include "game/frontend/EndScreen.h"
#include "game/frontend/LevelReward.h"
#include "game/level/GameManager.h"
#include "game/level/LevelLoader.h"
#include "game/saving/RemotePrefsAgent.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/TextUtils.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/displays/Label.h"
#include "game/ui/menu/MenuManager.h"

using VorurazIvoz::Gameplay::GameManager;

void ClaimDoubleReward::Describe(engine::TypeBuilder<ClaimDoubleReward>& type)
{
    type.Field("watchVideoConditionalButton", &ClaimDoubleReward::watchVideoConditionalButton)
        .Field("activeButton", &ClaimDoubleReward::activeButton)
        .Field("disabledButton", &ClaimDoubleReward::disabledButton)
        .Field("boxCollider", &ClaimDoubleReward::boxCollider)
        .Field("rewardLabel", &ClaimDoubleReward::rewardLabel)
        .Field("coinAnim", &ClaimDoubleReward::coinAnim)
        .Field("claimButton", &ClaimDoubleReward::claimButton)
        .Method("moneyPlayAnim", &ClaimDoubleReward::moneyPlayAnim);
}

int ClaimDoubleReward::GetReward() const
{
    return IAP::StoreManager::Instance().UnclaimedReward();
}

void ClaimDoubleReward::SetReward(int coins)
{
    IAP::StoreManager::Instance().SetUnclaimedReward(coins);
}

void ClaimDoubleReward::moneyPlayAnim()
{
    // The next level is selected before the load begins, because the menu is to open with it.
    ClaimRewardButton::SelectNextLevel();
    LevelLoader::LoadLevel(VantorSceneManager::MenuSceneName(), false);
}

void ClaimDoubleReward::OnFirstFrame()
{
    if (watchVideoConditionalButton != nullptr)
    {
        watchVideoConditionalButton->ButtonUp.Add(this, &ClaimDoubleReward::HandleButtonUp);
    }
    IAP::StoreManager::Instance().CurrencyCountChanged.Add(
        this, &ClaimDoubleReward::HandleBalanceChanged);
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        // A freshly loaded level makes the button pressable again after GivePlayerReward has
        // switched it off.
        level->LevelLoaded.Add(this, &ClaimDoubleReward::HandleLevelLoaded);
        level->LevelPreload.Add(this, &ClaimDoubleReward::HandleScreenLeft);
    }
    VantorSceneManager::LoadSceneStarted.Add(this, &ClaimDoubleReward::HandleSceneLeft);
}

void ClaimDoubleReward::HandleBalanceChanged(int /*balance*/)
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    const bool isAtEnd =
        level != nullptr && level->GameState() == VorurazIvoz::Gameplay::GameState::EndGameScreen;
    // The collider tells the two kinds of payment apart. GivePlayerReward switches it off before
    // paying, so its own change of balance doesn't remove the button; a claim made another way
    // finds it on and does.
    if (isAtEnd && GetReward() == 0 && boxCollider->Enabled())
    {
        watchVideoConditionalButton->Object().SetActive(false);
    }
}

void ClaimDoubleReward::SetPressable(bool isPressable)
{
    // The collider changes together with the looks, so the button never appears enabled while it
    // can't be hit, or the reverse.
    disabledButton->SetActive(!isPressable);
    activeButton->SetActive(isPressable);
    boxCollider->SetEnabled(isPressable);
}

void ClaimDoubleReward::HandleButtonUp(Button& button)
{
    if (button.GetComponent<WatchVideoAdCondition>() != nullptr) // it has shown one
    {
        return HandleOutcome(VideoAdRequest::Outcome::Completed);
    }
    VideoAdRequest::ShowVideoAdOnly(VideoAdRequest::VideoAdVariant::CURRENCY_REWARD_DOUBLE, this,
                                    &ClaimDoubleReward::HandleOutcome);
}

void ClaimDoubleReward::HandleOutcome(VideoAdRequest::Outcome outcome)
{
    if (outcome != VideoAdRequest::Outcome::Completed)
    {
        VideoAdRequest::ExplainOutcome(outcome);
        return;
    }
    // What was claimed the usual way meanwhile is not paid again.
    if (const int reward = GetReward(); reward > 0)
    {
        StartRoutine(GivePlayerReward(reward));
    }
}

engine::Routine ClaimDoubleReward::GivePlayerReward(int reward)
{
    // Comes before the payment, both to stop further presses and because HandleBalanceChanged
    // looks at the collider.
    SetPressable(false);
    {
        const RemotePrefsAgent::OneWrite together;
        // Paid before the first wait, so a player who leaves during the animation loses only the
        // animation. An unclaimed 150 pays 300, and the label below counts from 150 to 300.
        IAP::StoreManager::Instance().PayReward(2 * reward);
        engine::Preferences().SetInt("DoubleVideoWasPlayed", 1);
    }
    EndScreen::Instance()->pause.Slow(1.0f); // the coins fly in the level's time
    if (coinAnim != nullptr)
    {
        coinAnim->Play();
    }
    EndScreen& endScreen = *EndScreen::Instance();
    if (rewardLabel != nullptr)
    {
        // Runs on the end screen, so StopAllRoutines on this component doesn't cut the counting
        // short.
        endScreen.StartRoutine(endScreen.AnimateText(
            static_cast<float>(reward), static_cast<float>(2 * reward), rewardLabel->SpriteFont(),
            &TextUtils::IntFormater, endScreen.textAnimationTime));
    }
    // Waits as long as the label takes to count, in real time, which the slowed level doesn't
    // stretch.
    co_await engine::RealSeconds(endScreen.textAnimationTime);
    endScreen.pause.Stop();
    if (MenuManager::Instance().OpenPopups() == 0) // else the player is busy with something
    {
        claimButton->GetComponent<ClaimRewardButton>()->moneyPlayAnim();
    }
}
