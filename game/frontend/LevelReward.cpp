/*
 * Turns the stars of a run into coins, pays them out and decides where the player goes next. The
 * star count is noted when a game starts; when it finishes, the coins for new stars are stored as
 * unclaimed in the store manager and announced through an event, which the end screen's label
 * answers by counting up. Pressing the claim button pays first and then moves on to the next
 * level, a vehicle offer or the menu. Leaving by another way pays through the same method. Two
 * small components at the end open a congratulation window and blink a pair of lights.
 */
#include "game/frontend/LevelReward.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/StoreManager.h"
#include "game/economy/VideoAdRequest.h"
#include "game/frontend/CurrencyMenus.h"
#include "game/frontend/EndScreen.h"
#include "game/frontend/ShowCurrencyPopupAtEndScreen.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/level/IScore.h"
#include "game/level/LevelLoader.h"
#include "game/level/LevelPrefsManager.h"
#include "game/level/LevelScoreData.h"
#include "game/level/LevelSettings.h"
#include "game/scenes/SceneSingleton.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/TextUtils.h"
#include "game/ui/displays/Label.h"
#include "game/ui/menu/MenuManager.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameResult;
using VorurazIvoz::Scoring::LevelScoreData;

namespace
{

struct Way
{
    GameMode mode;
    std::string level;
};

/// Where the player can go on after a win; none when that is locked.
std::optional<Way> NextLevel()
{
    // Needs a living GameManager, as the pointer is used unchecked. The selection is only read
    // here; SelectNextLevel is what writes it.
    const Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    const GameManager& level = *GameManager::Instance();
    Way way{selection.GameMode(), ""};
    way.level = level.GetNextLevelName(way.mode, level.LevelIndex());
    // The empty name is ruled out before the unlock lookup, and the lookup uses the difficulty
    // selected now. A lost run therefore has no way on, even if the following level is already
    // open.
    const bool isOpen =
        level.GameResult() == GameResult::Finished && !way.level.empty() &&
        LevelPrefsManager::IsLevelUnlocked(way.level, engine::NameOf(selection.GameDifficulty()));
    return isOpen ? std::optional(way) : std::nullopt;
}

} // namespace

void ClaimRewardButton::Describe(engine::TypeBuilder<ClaimRewardButton>& type)
{
    type.Base<ButtonCommand>().Field("claimButtonTxt", &ClaimRewardButton::claimButtonTxt);
}

void ClaimRewardButton::HandlePressed(Button&)
{
    GivePlayerReward();
}

void ClaimRewardButton::GivePlayerReward()
{
    // Payment comes before moving on, since the next step may start loading another scene.
    PayReward();
    moneyPlayAnim();
}

int ClaimRewardButton::GetReward() const
{
    return IAP::StoreManager::Instance().UnclaimedReward();
}

void ClaimRewardButton::SetReward(int coins)
{
    IAP::StoreManager::Instance().SetUnclaimedReward(coins);
}

void ClaimRewardButton::PayReward()
{
    if (const int reward = GetReward(); reward > 0)
    {
        IAP::StoreManager::Instance().PayReward(reward);
    }
}

void ClaimRewardButton::OnEnable()
{
    // A fresh end screen may offer the vehicle again, so this is cleared before the label is
    // worked out, which depends on it.
    hasOffered = false;
    NameWayOn();
    MenuManager::Instance().MenuClose.Add(this, &ClaimRewardButton::HandleMenuClose);
}

void ClaimRewardButton::OnDisable()
{
    MenuManager::Instance().MenuClose.Remove(this, &ClaimRewardButton::HandleMenuClose);
}

/// What was bought in a window over the end screen may open the next chapter.
void ClaimRewardButton::HandleMenuClose(MenuWindow& /*menu*/)
{
    NameWayOn();
}

void ClaimRewardButton::NameWayOn()
{
    // While coins are waiting the label is left alone, so that CLAIM is not overwritten.
    if (claimButtonTxt != nullptr && GetReward() == 0)
    {
        claimButtonTxt->SetText(NextLevel().has_value() || VehicleToOffer().has_value() ? "NEXT"
                                                                                        : "HOME");
    }
}

std::optional<VehicleType> ClaimRewardButton::VehicleToOffer() const
{
    const GameManager& level = *GameManager::Instance();
    // The index counts from 0, hence the + 1: were a chapter 10 levels long, index 9 would give 10
    // % 10 == 0 and close it. A run without score data never counts as the end of a chapter.
    const bool isChapterDriven =
        level.GameResult() == GameResult::Finished && level.CurrentScoreData() != nullptr &&
        (level.LevelIndex() + 1) % IAP::IAPStoreData::levelsPerChapter == 0;
    const std::optional<VehicleType> next = ShowCurrencyPopupAtEndScreen::TryGetNextVehicle(
        Garage::CurrentConfig().CurrentVehicleType());
    const bool isForSale = next.has_value() && !IAP::StoreManager::Instance().OwnsVehicle(*next);
    return isChapterDriven && isForSale && !hasOffered ? next : std::nullopt;
}

void ClaimRewardButton::moneyPlayAnim()
{
    const std::optional<VehicleType> offered = VehicleToOffer();
    // An open next level takes precedence over the offer. The offer therefore appears where the
    // player would otherwise be sent to the menu.
    if (offered.has_value() && !NextLevel().has_value())
    {
        // Set before the label is renewed, because VehicleToOffer is empty from then on. The next
        // press then goes past the offer and loads a scene.
        hasOffered = true;
        NameWayOn();
        CurrencyMenus::OpenEndScreen(*offered);
        return;
    }
    // SelectNextLevel is evaluated before the load begins, so the new selection is already in
    // place when the game scene starts loading.
    LevelLoader::LoadLevel(SelectNextLevel() ? VantorSceneManager::GameSceneName()
                                             : VantorSceneManager::MenuSceneName(),
                           false);
}

bool ClaimRewardButton::SelectNextLevel()
{
    const std::optional<Way> next = NextLevel();
    if (next.has_value())
    {
        Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
        // The mode is written only if it differs, and ahead of the level name. When no level is
        // open, neither is touched.
        if (next->mode != selection.GameMode())
        {
            selection.SetGameMode(next->mode);
        }
        selection.SetLevelName(next->level);
    }
    return next.has_value();
}

void AddCurrencyRewardAtEndOfGame::Describe(engine::TypeBuilder<AddCurrencyRewardAtEndOfGame>& type)
{
    type.Field("claimRewButton", &AddCurrencyRewardAtEndOfGame::claimRewButton)
        .Field("doubleRewardButton", &AddCurrencyRewardAtEndOfGame::doubleRewardButton)
        .Field("notEarnedGoldYetObject", &AddCurrencyRewardAtEndOfGame::notEarnedGoldYetObject);
}

engine::Ref<AddCurrencyRewardAtEndOfGame> AddCurrencyRewardAtEndOfGame::Instance()
{
    return SceneSingleton<AddCurrencyRewardAtEndOfGame>::Find();
}

void AddCurrencyRewardAtEndOfGame::OnCreate()
{
    GameManager& level = *GameManager::Instance();
    level.GameStarted.Add(this, &AddCurrencyRewardAtEndOfGame::HandleGameStarted);
    level.GameFinished.Add(this, &AddCurrencyRewardAtEndOfGame::HandleGameFinished);
    level.LevelPreload.Add(this, &AddCurrencyRewardAtEndOfGame::HandleLevelPreload);
    VantorSceneManager::LoadSceneStarted.Add(this, &AddCurrencyRewardAtEndOfGame::HandleSceneLeft);
}

void AddCurrencyRewardAtEndOfGame::HandleGameStarted()
{
    using VorurazIvoz::GameConfiguration::MissionConfigurationParameters;
    const GameManager& level = *GameManager::Instance();
    const Settings::LevelSettings& selection = GameSettings::Instance().levelSettings;
    // Each step begins anew, but the mission is what pays.
    const std::string mission = level.MainLevelSetting() != nullptr
                                    ? level.MainLevelSetting()->LevelName
                                    : selection.LevelName();
    const auto reward = GameConfigDataManager::Instance().Config().TryGetCustomParameter(
        selection.GameMode(), mission, MissionConfigurationParameters::Reward);
    // A missing parameter and one that is not a usable number both end as 0, which
    // HandleGameFinished takes as a level that pays nothing.
    levelReward = reward ? reward->Or<int>(0) : 0;
    if (levelReward > 0 && notEarnedGoldYetObject != nullptr)
    {
        notEarnedGoldYetObject->SetActive(false);
    }
    // Taken at the start so that the finish can compare the run with what the player had before
    // it. A level without a record starts from 0 stars.
    const auto record = level.CurrentScoreData();
    startStarCount = record != nullptr ? record->StarCount : 0;
}

int AddCurrencyRewardAtEndOfGame::CalculateReward(int reward, int startStarCount, int endStarCount)
{
    const int newStars = endStarCount - startStarCount;
    // Equalling or falling short of the earlier result pays nothing, so a star is not paid for
    // twice.
    if (startStarCount >= LevelScoreData::maxStars || newStars <= 0)
    {
        return 0;
    }
    // The last quarter comes on top with the last star.
    const float quarter = static_cast<float>(reward) * 0.25f;
    // With a reward of 100, going from 1 to 3 stars gives 2 * 25 = 50, plus 25 for the last star,
    // so 75. Both parts are cut to whole coins separately: 50 from 0 to 3 stars gives 37 + 12 =
    // 49.
    const int forStars = static_cast<int>(static_cast<float>(newStars) * quarter);
    return endStarCount == LevelScoreData::maxStars ? forStars + static_cast<int>(quarter)
                                                    : forStars;
}

void AddCurrencyRewardAtEndOfGame::HandleGameFinished()
{
    // A level that pays nothing leaves here before the button, the unclaimed coins or the
    // listeners are touched.
    if (levelReward <= 0)
    {
        return;
    }
    const GameManager& level = *GameManager::Instance();
    // The score is not consulted for a failed run; it earns 0 whatever stars it had.
    const int reward = level.GameResult() == GameResult::Failed
                           ? 0
                           : CalculateReward(levelReward, startStarCount, level.Score()->StarCount);
    // Written even when it is 0, which replaces any amount stored earlier.
    claimRewButton->SetReward(reward);
    claimRewButton->claimButtonTxt->SetText(reward > 0 ? "CLAIM" : "HOME");
    if (doubleRewardButton != nullptr)
    {
        using Variant = VideoAdRequest::VideoAdVariant;
        doubleRewardButton->SetActive(
            reward > 0 && VideoAdRequest::IsVideoAdAvailable(Variant::CURRENCY_REWARD_DOUBLE));
    }
    // The second value is judged by the stars before the run, so reaching the maximum just now
    // still shows the coins earned.
    CurrencyRewardCalculated(reward, startStarCount >= LevelScoreData::maxStars);
}

void ShowCurrencyRewardAtEndScreen::Describe(
    engine::TypeBuilder<ShowCurrencyRewardAtEndScreen>& type)
{
    type.Field("currencyLabel", &ShowCurrencyRewardAtEndScreen::currencyLabel);
}

void ShowCurrencyRewardAtEndScreen::OnCreate()
{
    using Self = ShowCurrencyRewardAtEndScreen;
    // Scenes without rewards or without a game manager are allowed; the label then simply misses
    // those events.
    if (const auto rewards = AddCurrencyRewardAtEndOfGame::Instance())
    {
        rewards->CurrencyRewardCalculated.Add(this, &Self::HandleRewardCalculated);
    }
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->GameStarted.Add(this, &Self::HandleGameStarted);
    }
}

void ShowCurrencyRewardAtEndScreen::HandleGameStarted()
{
    currencyLabel->SetText("0");
}

void ShowCurrencyRewardAtEndScreen::HandleRewardCalculated(int amount, bool alreadyMax)
{
    if (alreadyMax)
    {
        currencyLabel->SetText("ALREADY MAX");
        return;
    }
    EndScreen& endScreen = *EndScreen::Instance();
    // An earlier count is stopped first, or two routines would write to the same label.
    if (counting != nullptr)
    {
        endScreen.StopRoutine(counting);
    }
    // Counting starts from the number on display. Text that is no number, such as ALREADY MAX,
    // counts as 0.
    const float shown =
        engine::ParseFloat(currencyLabel->Text(), engine::NumberForm::Grouped).value_or(0.0f);
    // The routine belongs to the end screen rather than to this component, which is why stopping
    // it goes through the end screen too.
    counting = endScreen.StartRoutine(
        endScreen.AnimateText(shown, static_cast<float>(amount), currencyLabel->SpriteFont(),
                              &TextUtils::IntFormater, endScreen.textAnimationTime));
}

void OpenMenuOnStarUnlock::Describe(engine::TypeBuilder<OpenMenuOnStarUnlock>& type)
{
    type.Field("itemID", &OpenMenuOnStarUnlock::itemID);
}

void OpenMenuOnStarUnlock::OnFirstFrame()
{
    IAP::StoreManager::Instance().ItemUnlockedWithStars.Add(
        this, &OpenMenuOnStarUnlock::HandleItemUnlocked);
}

void OpenMenuOnStarUnlock::HandleItemUnlocked(IAP::IAPItemID unlocked)
{
    // The event reports any item unlocked with stars, so each component picks out its own.
    if (unlocked == itemID)
    {
        MenuManager::Instance().OpenMenu("StarUnlockCongratulations");
    }
}

void DeluxeLightAnim::Describe(engine::TypeBuilder<DeluxeLightAnim>& type)
{
    type.Field("lightOff", &DeluxeLightAnim::lightOff).Field("lightOn", &DeluxeLightAnim::lightOn);
}

void DeluxeLightAnim::ResetAnimation()
{
    // Without this, each time the component is enabled another loop would join in, and all of them
    // would flip the same state.
    StopAllRoutines();
    StartRoutine(AnimateLights());
}

engine::Routine DeluxeLightAnim::AnimateLights()
{
    // About 0.27 s per phase, so a full change there and back takes about 0.53 s.
    constexpr double blink = 16.0 / 60.0; // s
    while (true)
    {
        lightOff->SetActive(state);
        lightOn->SetActive(!state);
        // Flipped after use, so one light is on while the other is off. The value survives a
        // restart, which goes on with the opposite phase.
        state = !state;
        co_await engine::RealSeconds(blink);
    }
}
