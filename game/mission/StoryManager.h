#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "game/mission/StoryLevelElement.h"
#include "game/ui/commands/ButtonCommand.h"

#include <map>
#include <vector>

namespace engine
{
class Sprite;
}

namespace VorurazIvoz::Story
{

class StoryLineWindow;

/// Plays the dialogues of a level. Each speaker has a window of his own, and they take turns.
class StoryManager final : public engine::Component
{
public:
    using StoryData = StoryLevelElement::StoryData;

    enum class DialogType : std::int32_t
    {
        Start = 0,
        End = 1
    };

    static void Describe(engine::TypeBuilder<StoryManager>& type);

    /// Null when the scene has none.
    static engine::Ref<StoryManager> Instance();

    bool HasStartStory() const;
    bool HasEndStory() const;

    /// A level that tells a story also ends with a picture when it is lost.
    bool HasStory() const { return storyLevelElement != nullptr; }

    /// DialogFinished follows in any case.
    void PlayDialog(DialogType type);
    void PlayLvlFailedAnimation();

    /// Ends what is being said.
    void SkipDialog();

    /// For clips that tell a story themselves: goes on as after a dialogue.
    void EndOfCutScene() { DialogFinished(); }

    DialogType CurrentDialogType() const { return currentDialogType; }

    /// Shows a picture by atlas and frame: "Sprites/Story/anna".
    static void ShowPicture(engine::Sprite& sprite, const std::string& path);

    engine::Event<> DialogStarted;
    engine::Event<> DialogFinished;

    void OnCreate() override;

    float worldsPerSecond = 3.5f;   ///< how quickly players read
    float minimumLineTime = 0.5f;   ///< s
    float endScreenWaitTime = 2.5f; ///< how long the picture of a lost level is seen, s

private:
    void HandleVehicleLoaded();
    engine::Routine OpenEndDialog();
    engine::Routine Fade(bool toBlack);
    void HandleFaded() { isFading = false; }
    void SetDark(bool dark);
    void SetupDialogWindows();
    void OpenDialogWindows();
    void HandleWindowOpened();
    void HandleDialogFinished();
    void HandleWindowClosed();
    void HandleSkipLine(Button& button);
    bool PlayLines();
    void FinishDialog();

    /// A talk goes with its level. Nobody hears that it has ended.
    void BreakOff();
    void EndDialog();
    engine::Routine FinishAfterFailure();

    engine::Ref<engine::Sprite> background; ///< behind the dialogue at the end
    std::string failPicture = "Sprites/Story/failed/picture";
    std::vector<engine::Ref<StoryLineWindow>> lineWindows;
    engine::Ref<Button> skipLineButton; ///< its object's own unless it is set

    engine::Ref<StoryLevelElement> storyLevelElement; ///< null when the level has none
    DialogType currentDialogType = DialogType::Start;
    std::shared_ptr<StoryData> currentDialog;              ///< null while nobody speaks
    std::map<std::string, std::size_t> characterWindowMap; ///< by name in lower case
    int windowsMoving = 0;                                 ///< that have still to open, or to close
    std::size_t currentDialogIndex = 0;
    engine::Ref<StoryLineWindow> currentWindow;
    engine::RoutineHandle failure;
    engine::RoutineHandle opening; ///< of the dialogue at the end
    bool isFading = false;
    bool isDark = false;
};
void Describe(engine::TypeBuilder<StoryManager::DialogType>& type);

/// Ends the dialogue.
class StorySkipButtonCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<StorySkipButtonCommand>& type);

    void HandlePressed(Button& pressed) override;
};

} // namespace VorurazIvoz::Story
