/*
 * Shows a mission by filling labels and switching scene objects on and off, and hands a tap on to
 * the MapManager. Two sets of pictures are kept apart: stateParent follows the LevelState,
 * buttonStatesArray the missionButtonState. The second set is also memory: whether the mission is
 * blocked is read back from which of its objects is active, and the map's levels rely on that
 * answer. The level name that SetLevelName stores is the key for tapping, explaining and loading.
 */
#include "game/frontend/MissionButton.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/Sprite.h"
#include "engine/sprites/SpriteBorder.h"
#include "engine/sprites/SpriteFont.h"
#include "game/frontend/LevelReward.h"
#include "game/frontend/MapManager.h"
#include "game/frontend/MissionInfoPanel.h"
#include "game/frontend/MissionNames.h"
#include "game/level/GameConfigDataManager.h"
#include "game/level/GameSettings.h"
#include "game/level/LevelLoader.h"
#include "game/scenes/VantorSceneManager.h"
#include "game/ui/displays/Label.h"
#include "game/ui/menu/MenuManager.h"
#include "game/ui/tween/ScenodeAnimation.h"

#include <algorithm>
#include <array>

using VorurazIvoz::Scoring::LevelScoreData;

namespace
{

/// Parts that a scene leaves out are skipped.
void Show(const engine::Ref<engine::SceneObject>& object, bool isShown)
{
    if (object != nullptr)
    {
        object->SetActive(isShown);
    }
}

void Show(const engine::Ref<Label>& label, bool isShown)
{
    if (label != nullptr)
    {
        label->Object().SetActive(isShown);
    }
}

} // namespace

void MissionButton::Describe(engine::TypeBuilder<MissionButton>& type)
{
    type.Base<Button>()
        .Field("stars", &MissionButton::stars)
        .Field("stateParent", &MissionButton::stateParent)
        .Field("tick", &MissionButton::tick)
        .Field("levelLockedObject", &MissionButton::levelLockedObject)
        .Field("starsOff", &MissionButton::starsOff)
        .Field("colorUnlocked", &MissionButton::colorUnlocked)
        .Field("colorLocked", &MissionButton::colorLocked)
        .Field("background", &MissionButton::background)
        .Field("LockedColor", &MissionButton::LockedColor)
        .Field("levelNumber", &MissionButton::levelNumber)
        .Field("levelScore", &MissionButton::levelScore)
        .Field("levelTime", &MissionButton::levelTime)
        .Field("description", &MissionButton::description)
        .Field("distance", &MissionButton::distance)
        .Field("reward", &MissionButton::reward)
        .Field("rewardIcon", &MissionButton::rewardIcon)
        .Field("buttonStatesArray", &MissionButton::buttonStatesArray)
        .Field("DriveIcon", &MissionButton::DriveIcon)
        .Field("DrivePreviousLevelsFirst", &MissionButton::DrivePreviousLevelsFirst)
        .Field("levelTypes", &MissionButton::levelTypes);
}

void MissionButton::OnCreate()
{
    Button::OnCreate();
    Show(DrivePreviousLevelsFirst, false);
}

engine::Routine MissionButton::HideDrivePreviousLevelsFirst()
{
    co_await engine::RealSeconds(2);
    // The hint must exist when this routine runs, since it is used here without the check that
    // Show makes. It stays for two seconds, gets one more for its animation if it has one, and is
    // then hidden in either case.
    if (const auto hint = DrivePreviousLevelsFirst->GetComponent<ScenodeAnimation>())
    {
        hint->Play();
    }
    co_await engine::RealSeconds(1);
    Show(DrivePreviousLevelsFirst, false);
}

void MissionButton::ShowLevel(GameMode mode, const std::string& level,
                              const VorurazIvoz::Scoring::LevelScoreData& record)
{
    using Parameters = VorurazIvoz::GameConfiguration::MissionConfigurationParameters;
    // A parameter that the configuration lacks becomes an empty Value, so the calls below fall
    // back to "N/A", 0 and 0.0.
    const auto parameter = [&](const std::string& name) {
        return GameConfigDataManager::Instance()
            .Config()
            .TryGetCustomParameter(mode, level, name)
            .value_or(engine::Value());
    };
    Object().SetName(level);
    SetState(record.LevelState);
    SetLevelName(level);
    SetScore(record.ScoreBest);
    // Must come before SetReward, which reads the star count and has the last word on the reward
    // label that is switched here too.
    SetStarCount(record.StarCount);
    SetTime(record.TimeBest);
    SetDescription(parameter(Parameters::Description).Or<std::string>("N/A"));
    const int fullReward = parameter(Parameters::Reward).Or<int>(0);
    SetReward(AddCurrencyRewardAtEndOfGame::CalculateReward(fullReward, record.StarCount,
                                                            LevelScoreData::maxStars));
    SetDistance(parameter(Parameters::Distance).Or<float>(0.0f));
}

void MissionButton::SetState(::LevelState value)
{
    // The old picture goes first, since only the one for the new state is switched on below. A
    // state without a picture leaves them all hidden.
    DisableStates();
    state = value;
    const auto index = static_cast<std::size_t>(value);
    if (index < stateParent.size())
    {
        Show(stateParent[index], true);
    }
    if (value == ::LevelState::Locked)
    {
        // Hides the pictures only; starCount keeps its value, and a later SetStarCount can show
        // one again.
        for (const ObjectRef& picture : stars)
        {
            Show(picture, false);
        }
    }
}

void MissionButton::SetLevelType(int value)
{
    for (std::size_t index = 0; index < levelTypes.size(); ++index)
    {
        // A value outside the list switches all of them off.
        levelTypes[index]->SetEnabled(static_cast<int>(index) == value);
    }
}

void MissionButton::SetLevelName(const std::string& value)
{
    levelName = value;
    const std::optional<int> number = MissionNames::NumberOf(value);
    // A level with the number 7 reads "MISSION7"; one without a number shows its plain name.
    Write(levelNumber, number.has_value() ? "MISSION" + std::to_string(*number) : value, true);
}

void MissionButton::SetDescription(const std::string& value)
{
    Write(description, value, !value.empty());
}

void MissionButton::ShowReward(bool isShown)
{
    Show(reward, isShown);
    Show(rewardIcon, isShown);
}

void MissionButton::SetReward(int coins)
{
    // Without a label the tick and the reward icon stay as they are, too.
    if (reward == nullptr)
    {
        return;
    }
    // The tick appears when three stars are reached, but also when the mission has no coins to
    // give. With 50 coins and two stars the label and its icon are shown instead.
    const bool isLeft = coins > 0 && starCount != LevelScoreData::maxStars;
    if (isLeft)
    {
        reward->SetText(TextUtils::IntFormater(static_cast<float>(coins)));
    }
    ShowReward(isLeft);
    Show(tick, !isLeft);
}

void MissionButton::SetDistance(float value)
{
    Write(distance, engine::ToFixedText(value, 2), true);
}

void MissionButton::SetTime(float seconds)
{
    Write(levelTime, TextUtils::TimeFormater(seconds), seconds != 0.0f);
}

void MissionButton::SetScore(int value)
{
    score = value;
    Write(levelScore, TextUtils::IntFormater(static_cast<float>(value)), value != 0);
}

void MissionButton::SetStarCount(int value)
{
    starCount = value;
    for (std::size_t index = 0; index < stars.size(); ++index)
    {
        // Each picture stands for a whole count, so just one is shown: two stars show stars[1],
        // while zero shows none.
        Show(stars[index], value == static_cast<int>(index) + 1);
    }
    Show(reward, value == 0);
    Show(starsOff, false);
}

void MissionButton::SetActiveStateObject(bool on, missionButtonState changed)
{
    const auto index = static_cast<std::size_t>(changed);
    if (index < buttonStatesArray.size())
    {
        Show(buttonStatesArray[index], on);
    }
}

void MissionButton::SetActiveState(missionButtonState shown)
{
    // Adds a state without hiding the others. To replace one, call DeactiveAllStates or
    // SetInactiveState as well, or a blocked picture left on keeps the mission blocked.
    SetActiveStateObject(true, shown);
    if (shown == missionButtonState::unlockedSelected)
    {
        // A selected mission shows the reward label even where SetReward has hidden it. The drive
        // icon is for missions without stars, and the reward icon goes at three stars.
        Show(DriveIcon, starCount == 0);
        Show(rewardIcon, starCount != LevelScoreData::maxStars);
        Show(reward, true);
    }
    else if (shown == missionButtonState::blockedWithoutVideo)
    {
        PaintNumber(colorLocked);
    }
}

void MissionButton::DeactiveAllStates()
{
    for (const ObjectRef& object : buttonStatesArray)
    {
        Show(object, false);
    }
}

void MissionButton::DisableStates()
{
    for (const ObjectRef& object : stateParent)
    {
        Show(object, false);
    }
}

void MissionButton::setProperStateDependOnStarsCount()
{
    // Indexed by the number of stars: 0 is plain unlocked, 1 bronze, 2 silver, 3 gold. Any other
    // count, a negative one included, sets no state, but the number is still painted as unlocked.
    static constexpr std::array states{
        missionButtonState::unlocked, missionButtonState::unlockedDrivenBronze,
        missionButtonState::unlockedDrivenSilver, missionButtonState::unlockedDrivenGold};
    const auto index = static_cast<std::size_t>(starCount);
    if (index < states.size())
    {
        SetActiveState(states[index]);
    }
    PaintNumber(colorUnlocked);
}

bool MissionButton::IsShown(missionButtonState asked) const
{
    const auto index = static_cast<std::size_t>(asked);
    // A state that has no object counts as not shown, so a button without both blocked objects is
    // unlocked for isLevelUnLocked.
    return index < buttonStatesArray.size() && buttonStatesArray[index] != nullptr &&
           buttonStatesArray[index]->IsActive();
}

bool MissionButton::isBlockedWithOrWithoutVideo() const
{
    return IsShown(missionButtonState::blockedWithoutVideo) ||
           IsShown(missionButtonState::blockedWithVideo);
}

void MissionButton::SetProperBackgroundColorDependOnLevelState()
{
    if (state == ::LevelState::Locked)
    {
        SetBackgroundButtonColor(LockedColor);
        return;
    }
    // The reward is hidden for every state but Locked, which has returned above. For Unlocked,
    // SetStarCount then brings it back if there are no stars; a negative count is raised to zero
    // first.
    Show(reward, false);
    if (state == ::LevelState::Unlocked)
    {
        SetStarCount(std::max(starCount, 0));
    }
}

void MissionButton::SetBackgroundButtonColor(const engine::Colour& colour)
{
    if (background != nullptr)
    {
        background->SetColour(colour);
    }
}

void MissionButton::SetColorOnFont(engine::Ref<engine::SpriteFont> font,
                                   const engine::Colour& colour)
{
    if (font != nullptr)
    {
        // The same colour at top and bottom leaves no gradient.
        font->SetTopColour(colour);
        font->SetBottomColour(colour);
    }
}

void MissionButton::PaintNumber(const engine::Colour& colour)
{
    if (levelNumber != nullptr)
    {
        SetColorOnFont(levelNumber->SpriteFont(), colour);
    }
}

void MissionButton::SetBlockingObjectOn(bool on)
{
    Show(levelLockedObject, on);
}

void MissionButton::OnButtonUp()
{
    Button::OnButtonUp();
    const engine::Ref<MapManager> map = MapManager::Instance();
    const MapLevel* level = map != nullptr ? map->GetMapLevel(levelName) : nullptr;
    // Without a map, or for a name the map does not know, a tap does no more than the base button.
    if (level == nullptr)
    {
        return;
    }
    // Asks the pin that the map holds for this name, which need not be this button. Both branches
    // only report the choice; the MapManager decides what follows.
    if (level->Unlocked())
    {
        map->SetSelectedLevel(levelName);
    }
    else
    {
        map->SetLockedLevel(levelName);
    }
}

void MissionButton::ClickButton()
{
    const engine::Ref<MissionLockedInfoPanel> panel = MissionLockedInfoPanel::Instance();
    if (panel != nullptr &&
        (state == ::LevelState::Locked || IsShown(missionButtonState::blockedWithoutVideo)))
    {
        panel->InjectDataToPanel(levelName);
    }
}

void MissionButton::SetActiveLevel()
{
    engine::LogInfo(levelName);
    GameSettings::Instance().levelSettings.SetLevelName(levelName);
}

void MissionButton::LoadLevel()
{
    // The settings must name the level before the scene is loaded, because the loader is given
    // only the name of the scene.
    SetActiveLevel();
    LevelLoader::LoadLevel(VantorSceneManager::GameSceneName(), false);
}

void MissionButton::openAllChapters()
{
    MenuManager::Instance().OpenMenu("Chapters");
}

VehicleType MissionButton::GetVehicleType(const std::string& level,
                                          VehicleType defaultVehicleType) const
{
    // The mode comes from the current selection, not from the one that ShowLevel was given.
    return GameConfigDataManager::Instance()
        .Config()
        .TryGetVehicleType(GameSettings::Instance().levelSettings.GameMode(), level)
        .value_or(defaultVehicleType);
}
