#pragma once

#include "game/frontend/MissionButton.h"

class Label;

/// An entry of a list of levels: its number, its vehicle, and how well it was driven. A tap starts
/// it; one that is locked says what is missing.
class LevelButton final : public Button, public ILevelButton
{
public:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    struct CarIcon
    {
        ::VehicleType vehicle = ::VehicleType::ClassicAmerican;
        ObjectRef icon;

        static void Describe(engine::TypeBuilder<CarIcon>& type);
    };

    static void Describe(engine::TypeBuilder<LevelButton>& type);

    ::LevelState State() const { return state; }
    void SetState(::LevelState value);
    const std::string& LevelName() const { return levelName; }
    void SetLevelName(const std::string& value);
    int LevelID() const { return levelID; }
    void SetScore(int value);
    void SetTime(float seconds);
    int StarCount() const { return starCount; }
    void SetStarCount(int value);

    void LoadLevel() override;

    void OnButtonUp() override;

    std::vector<ObjectRef> stars;       ///< one, two, three
    std::vector<ObjectRef> stateParent; ///< by level state
    std::vector<CarIcon> icons;

    // Each may be absent.
    engine::Ref<Label> levelNumber;
    engine::Ref<Label> levelNumberSmall;
    engine::Ref<Label> levelScore;
    engine::Ref<Label> levelTime;

private:
    void SetCarIcon();

    std::string levelName;
    int levelID = -1; ///< the number in its name; -1 when it has none
    ::LevelState state = ::LevelState::Locked;
    int starCount = 0;
};
