#pragma once

#include "engine/core/Colour.h"
#include "game/level/GameMode.h"
#include "game/level/LevelScoreData.h"
#include "game/level/LevelState.h"
#include "game/level/VehicleType.h"
#include "game/ui/buttons/Button.h"

#include <string>
#include <vector>

namespace engine
{
class Sprite;
class SpriteBorder;
class SpriteFont;
} // namespace engine
class Label;

/// What a mission button shows; each has an object of its own.
enum class missionButtonState : std::int32_t
{
    blockedWithoutVideo = 0,
    blockedWithVideo = 1,
    unlocked = 2,
    highlighted = 3,
    unlockedDrivenBronze = 4,
    unlockedDrivenSilver = 5,
    unlockedDrivenGold = 6,
    unlockedSelected = 7
};

/// An entry that can start its level.
class ILevelButton
{
public:
    virtual ~ILevelButton() = default;
    virtual void LoadLevel() = 0;
};

/// A mission: its number, what is known of it, and how well it was driven. A tap selects it.
class MissionButton final : public Button, public ILevelButton
{
public:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    static void Describe(engine::TypeBuilder<MissionButton>& type);

    // --- What it shows

    /// Shows a level with its record, and the coins that three stars would still bring.
    void ShowLevel(GameMode mode, const std::string& level,
                   const VorurazIvoz::Scoring::LevelScoreData& record);

    ::LevelState State() const { return state; }
    void SetState(::LevelState value);
    void SetLevelType(int value);
    const std::string& LevelName() const { return levelName; }
    void SetLevelName(const std::string& value);
    void SetDescription(const std::string& value);
    void SetReward(int coins);
    void SetDistance(float value);
    void SetTime(float seconds);
    int Score() const { return score; }
    void SetScore(int value);
    int StarCount() const { return starCount; }
    void SetStarCount(int value);

    void SetActiveState(missionButtonState shown);
    void SetInactiveState(missionButtonState hidden) { SetActiveStateObject(false, hidden); }
    void SetActiveStateObject(bool on, missionButtonState changed);
    void DeactiveAllStates();
    void DisableStates();
    void setProperStateDependOnStarsCount();
    bool isBlockedWithOrWithoutVideo() const;
    bool isLevelUnLocked() const { return !isBlockedWithOrWithoutVideo(); }
    void SetProperBackgroundColorDependOnLevelState();
    void SetBackgroundButtonColor(const engine::Colour& colour);
    void SetColorOnFont(engine::Ref<engine::SpriteFont> font, const engine::Colour& colour);

    /// Takes the hint to drive earlier missions away again, after a while.
    engine::Routine HideDrivePreviousLevelsFirst();

    /// Covers the button until the way to it has been drawn.
    void SetBlockingObjectOn(bool on);

    // --- What it does

    /// Tells about a mission that is locked.
    void ClickButton();

    /// The same as a tap.
    void ClickButtonForce() { OnButtonUp(); }
    void LoadLevel() override;
    void SetActiveLevel();
    void openAllChapters();

    /// The vehicle that the mode's configuration gives a level.
    VehicleType GetVehicleType(const std::string& level, VehicleType defaultVehicleType) const;

    void OnButtonUp() override;
    void OnCreate() override;

    std::vector<ObjectRef> stars;       ///< for one, two and three stars
    std::vector<ObjectRef> stateParent; ///< by level state
    ObjectRef tick;                     ///< no reward is left; may be absent
    ObjectRef levelLockedObject;
    ObjectRef starsOff;
    engine::Colour colorUnlocked;
    engine::Colour colorLocked;
    engine::Ref<engine::SpriteBorder> background;
    engine::Colour LockedColor;

    // Each may be absent.
    engine::Ref<Label> levelNumber;
    engine::Ref<Label> levelScore;
    engine::Ref<Label> levelTime;
    engine::Ref<Label> description;
    engine::Ref<Label> distance;
    engine::Ref<Label> reward;

    ObjectRef rewardIcon;
    std::vector<ObjectRef> buttonStatesArray; ///< by missionButtonState
    ObjectRef DriveIcon;
    ObjectRef DrivePreviousLevelsFirst; ///< a hint, hidden at first
    std::vector<engine::Ref<engine::Sprite>> levelTypes;

private:
    bool IsShown(missionButtonState asked) const;
    void ShowReward(bool isShown);
    void PaintNumber(const engine::Colour& colour);

    std::string levelName;
    ::LevelState state = ::LevelState::Locked;
    int score = 0;
    int starCount = 0;
};
