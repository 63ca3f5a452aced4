#pragma once

#include "engine/core/Component.h"
#include "game/mission/hints/LevelHint.h"

#include <deque>

class Button;
class LevelDescription;
class ScenodeAnimation;

namespace engine
{
class AudioClip;
class AudioSource;
class SpriteFont;
} // namespace engine

namespace Hints
{

/// Shows the hints of the level in a box over the driving view: one after another, letter by
/// letter. While the hint for the start is read, the vehicle waits.
class HintsManager final : public engine::Component
{
public:
    using StepHint = LevelHint::StepHint;
    using HintType = LevelHint::HintType;

    struct HintIcon
    {
        HintType hintType = HintType::None;
        engine::Ref<engine::SceneObject> icon;

        static void Describe(engine::TypeBuilder<HintIcon>& type);
    };

    static void Describe(engine::TypeBuilder<HintsManager>& type);

    /// Null when the scene has none.
    static engine::Ref<HintsManager> Instance();

    /// Shows a hint of the level by its number, after those that wait already.
    void ShowHint(int num);

    /// What the tick does: closes an open box.
    void Confirm();
    /// Closes the box, and forgets what else was to come.
    void SkipAll();
    /// Closes the box; what waits comes with the next hint.
    void CloseBorder();
    /// The same at once.
    void ForceStopHint();

    void OnCreate() override;
    void OnFirstFrame() override;

    /// The text in lines that are not longer than so many letters, as far as its words allow.
    static std::string Wrap(std::string text, int maxLetters);

private:
    void HandleLevelLoaded();
    void HandleGameStarted();
    void HandleSkip(Button& button);
    void HandleSkipAll(Button&) { Confirm(); }

    engine::Routine ShowQueue();
    engine::Routine Type(std::string text);
    void SelectIcon(HintType type);
    void PlaySound();

    static constexpr int levelLoadedHintID = -2;
    static constexpr int gameStartedHintID = -1;

    engine::Ref<ScenodeAnimation> hintBorder; ///< begins closed and ends open
    engine::Ref<engine::SpriteFont> hintBorderText;
    engine::Ref<engine::SceneObject> hintBackground;    ///< there while the level has hints
    engine::Ref<engine::SceneObject> backgroundBlocker; ///< there with the hint for the start
    engine::Ref<LevelDescription> description;          ///< is read first; may be absent
    engine::Ref<Button> buttonSkip;                     ///< may be absent
    engine::Ref<Button> buttonSkipAll;
    std::vector<HintIcon> icons;
    std::vector<engine::Ref<engine::AudioClip>> sounds; ///< one at random comes with each hint
    float lineWidth = 0.0f;                             ///< pixels; 0: the number of letters counts
    int maxNumOfLettersInLine = 36;                     ///< without a width

    engine::Ref<engine::AudioSource> audioSource;
    engine::Ref<LevelHintAsset> hintAsset; ///< null for a mode without hints
    std::vector<StepHint> levelHints;      ///< of the level, or of its step
    std::deque<StepHint> hintsQueue;
    bool hintBorderOpened = false; ///< from when it begins to open until it has closed
    engine::RoutineHandle showing;
    engine::RoutineHandle typing;
};

} // namespace Hints
