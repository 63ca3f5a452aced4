/*
 * Picks the hints of the loaded level, queues those asked for by number and types them into an
 * animated box. HandleLevelLoaded fills levelHints, ShowHint moves a copy of one into hintsQueue,
 * and the routine ShowQueue empties the queue, starting Type for each text. The handles showing
 * and typing tell whether these routines run, and hintBorderOpened whether the box is in use.
 * Whoever cuts the routines short has to reset that flag, as ForceStopHint does.
 */
#include "game/mission/hints/HintsManager.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"
#include "game/common/RandomChoice.h"
#include "game/hud/LevelDescription.h"
#include "game/level/GameManager.h"
#include "game/level/GameSettings.h"
#include "game/mission/hints/HintSkipping.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/tween/ScenodeAnimation.h"
#include "game/vehicles/EmergencyLights.h"

namespace Hints
{

using VorurazIvoz::Gameplay::GameManager;

namespace
{

void Show(const engine::Ref<engine::SceneObject>& object, bool isShown)
{
    if (object != nullptr)
    {
        object->SetActive(isShown);
    }
}

/// In lines as any other text of that width has, where the words then stay while they are typed.
std::string BreakLines(std::string text, const engine::SpriteFont& label, float width)
{
    const engine::TextStyle style{.size = label.Size(), .maxWidth = width};
    int line = 0;
    for (const engine::TextLayout::Place& letter :
         engine::LayOutText(text, label.Font(), style).letters)
    {
        // A letter on another line than the one before it starts a new line, so the blank before
        // it becomes the break. One character replaces one, which keeps the positions of the
        // layout valid. A word split in its middle has no blank there and stays as it is.
        if (std::exchange(line, letter.line) != letter.line && text[letter.position - 1] == ' ')
        {
            text[letter.position - 1] = '\n';
        }
    }
    return text;
}

} // namespace

void HintsManager::HintIcon::Describe(engine::TypeBuilder<HintIcon>& type)
{
    type.Field("hintType", &HintIcon::hintType).Field("icon", &HintIcon::icon);
}

void HintsManager::Describe(engine::TypeBuilder<HintsManager>& type)
{
    type.Field("hintBorder", &HintsManager::hintBorder)
        .Field("hintBorderText", &HintsManager::hintBorderText)
        .Field("hintBackground", &HintsManager::hintBackground)
        .Field("backgroundBlocker", &HintsManager::backgroundBlocker)
        .Field("description", &HintsManager::description)
        .Field("buttonSkip", &HintsManager::buttonSkip)
        .Field("buttonSkipAll", &HintsManager::buttonSkipAll)
        .Field("icons", &HintsManager::icons)
        .Field("sounds", &HintsManager::sounds)
        .Field("lineWidth", &HintsManager::lineWidth)
        .Field("maxNumOfLettersInLine", &HintsManager::maxNumOfLettersInLine);
}

engine::Ref<HintsManager> HintsManager::Instance()
{
    return SceneSingleton<HintsManager>::Find();
}

void HintsManager::OnCreate()
{
    audioSource = GetComponent<engine::AudioSource>();
    hintAsset = LevelHintAsset::Load(GameSettings::Instance().levelSettings.GameMode());
    if (hintAsset == nullptr)
    {
        engine::LogInfo("No level hints for current game mode!");
    }
}

void HintsManager::OnFirstFrame()
{
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelPreload.Add(this, &HintsManager::ForceStopHint);
        level->LevelLoaded.Add(this, &HintsManager::HandleLevelLoaded);
        level->GameStarted.Add(this, &HintsManager::HandleGameStarted);
    }
    if (buttonSkip != nullptr)
    {
        buttonSkip->ButtonUp.Add(this, &HintsManager::HandleSkip);
    }
    if (buttonSkipAll != nullptr)
    {
        buttonSkipAll->ButtonUp.Add(this, &HintsManager::HandleSkipAll);
    }
    ForceStopHint();
}

void HintsManager::HandleLevelLoaded()
{
    ForceStopHint();
    // ForceStopHint leaves the queue alone, so hints of the previous level would otherwise still
    // come.
    hintsQueue.clear();
    levelHints.clear();
    const LevelStep step(GameSettings::Instance().levelSettings.LevelName());
    const LevelHint* hints = hintAsset != nullptr ? hintAsset->Find(step.levelName) : nullptr;
    if (hints != nullptr)
    {
        // For "level05b" the hints are those of "level05", and only the ones with step_number 2
        // are taken.
        std::copy_if(hints->stepHints.begin(), hints->stepHints.end(),
                     std::back_inserter(levelHints),
                     [&](const StepHint& hint) { return hint.step_number == step.number; });
    }
    if (hints == nullptr)
    {
        engine::LogInfo("No hints defined for this level");
    }
    Show(hintBackground, !levelHints.empty());
    const bool waitsForReader =
        std::any_of(levelHints.begin(), levelHints.end(),
                    [](const StepHint& hint) { return hint.hint_id == levelLoadedHintID; });
    GameManager::Instance()->SetHintIndex(waitsForReader ? levelLoadedHintID : 0);
    if (waitsForReader)
    {
        ShowHint(levelLoadedHintID);
    }
}

void HintsManager::HandleGameStarted()
{
    ShowHint(gameStartedHintID);
}

void HintsManager::ShowHint(int num)
{
    // A number that the level does not have is ignored; of several hints with the same number the
    // first counts.
    const auto hint = std::find_if(levelHints.begin(), levelHints.end(),
                                   [num](const StepHint& other) { return other.hint_id == num; });
    if (hint == levelHints.end())
    {
        return;
    }
    // Only numbers below -1, such as that of the hint for a loaded level, bring the blocker; any
    // other hint that is found removes it.
    Show(backgroundBlocker, num < gameStartedHintID);
    hintsQueue.push_back(*hint);
    // A running ShowQueue finds the new hint by itself. A second one would type into the same
    // label.
    if (showing == nullptr)
    {
        showing = StartRoutine(ShowQueue());
    }
}

engine::Routine HintsManager::ShowQueue()
{
    constexpr float readingTime = 8.0f; // s after the last letter
    const auto isMoving = [this] { return hintBorder->IsPlaying(); };
    hintBorderText->SetText("");
    // Two texts at once would hide the way, and nobody reads them while driving off.
    while (description != nullptr && description->IsToBeRead())
    {
        co_await engine::EndOfFrame();
    }
    while (!hintsQueue.empty())
    {
        const StepHint hint = hintsQueue.front();
        hintsQueue.pop_front();
        SelectIcon(hint.hintType);
        PlaySound();
        // The box opens for the first hint only and stays open between hints. The flag is set
        // before the animation, so Confirm works on a box that is still opening.
        if (!std::exchange(hintBorderOpened, true))
        {
            hintBorder->Play();
            while (isMoving())
            {
                co_await engine::EndOfFrame();
            }
        }
        typing = StartRoutine(Type(hint.hint_text));
        for (float left = readingTime; left > 0.0f;)
        {
            co_await engine::EndOfFrame();
            // The reading time stands still while letters are typed: 60 letters take about 3 s,
            // and the 8 s follow after them.
            left -= typing == nullptr ? engine::Time::Delta() : 0.0f;
        }
    }
    hintBorder->PlayReverse();
    while (isMoving())
    {
        co_await engine::EndOfFrame();
    }
    hintBorderOpened = false;
    Show(hintBackground, false);
    Show(backgroundBlocker, false);
    GameManager::Instance()->SetHintIndex(gameStartedHintID);
    // ShowHint only queued it, because showing was still set; without a new start it would wait
    // for the next call of ShowHint.
    if (!hintsQueue.empty()) // something was asked for while the box closed
    {
        showing = StartRoutine(ShowQueue());
    }
}

// The text is taken by value, since the routine goes on after the call and needs a copy of its
// own.
engine::Routine HintsManager::Type(std::string text)
{
    constexpr double letterTime = 0.05; // s
    text = engine::ToUpper(text);
    // Capitals come before the line breaks, so that the width is measured on the letters that are
    // shown.
    const std::string lines = lineWidth > 0.0f ? BreakLines(text, *hintBorderText, lineWidth)
                                               : Wrap(text, maxNumOfLettersInLine);
    double next = engine::Time::Now(); // when the next letter is due: on slow devices two at once
    for (std::size_t end = 1; end <= lines.size(); ++end)
    {
        // Bytes of the form 10xxxxxx continue a letter. For one of two bytes, the text is not cut
        // after the first, which would show a broken character.
        const bool isWithinLetter = end < lines.size() && (lines[end] & 0xC0) == 0x80; // of UTF-8
        if (!isWithinLetter)
        {
            hintBorderText->SetText(lines.substr(0, end) + "_");
            // The due time grows by a fixed step instead of restarting from now. After a frame of
            // 0.1 s the next letter is already due and follows without waiting.
            next += letterTime;
            if (next > engine::Time::Now())
            {
                co_await engine::Seconds(next - engine::Time::Now());
            }
        }
    }
}

// Decides at each blank whether the next word still fits. With maxLetters 10, "AAAA BBBB CC" has 4
// letters at the first blank and nextWord is 5 with the blank: 9 is below 10, so the line goes on.
// At the second blank 9 + 3 = 12, and the blank becomes a break. Words are not split, so a long
// one may exceed the limit. Bytes are counted, not letters.
std::string HintsManager::Wrap(std::string text, int maxLetters)
{
    int lineLength = 0;
    for (std::size_t place = 0; place < text.size(); ++place)
    {
        if (text[place] == ' ')
        {
            const std::size_t nextBlank = std::min(text.find(' ', place + 1), text.size());
            const int nextWord = static_cast<int>(nextBlank - place);
            if (lineLength >= maxLetters || lineLength + nextWord >= maxLetters)
            {
                text[place] = '\n';
                lineLength = 0;
                continue;
            }
        }
        ++lineLength;
    }
    return text;
}

// Ends the typing only; the queue and the routine ShowQueue are not stopped, unlike in Confirm.
void HintsManager::HandleSkip(Button&)
{
    ReportSkipping("PART_HINT_SKIPPED");
    StopRoutine(typing);
}

void HintsManager::Confirm()
{
    // Does nothing while ShowQueue still waits for the description, as the box has not begun to
    // open.
    if (hintBorderOpened)
    {
        ReportSkipping("ALL_HINT_SKIPPED");
        SkipAll();
    }
}

void HintsManager::SkipAll()
{
    // Emptied first, or the skipped hints would come along with the next ShowHint.
    hintsQueue.clear();
    CloseBorder();
    GameManager::Instance()->SetHintIndex(0);
}

void HintsManager::CloseBorder()
{
    ForceStopHint();
    Show(backgroundBlocker, false);
    hintBorder->PlayReverse();
}

// The routines stop before the box is reset, as ShowQueue could otherwise play the animation
// again. Its closing steps are then not reached, so the flag is cleared here; the blocker and the
// hint index are left to the callers.
void HintsManager::ForceStopHint()
{
    StopRoutine(typing);
    StopRoutine(showing);
    hintBorderOpened = false;
    hintBorder->Stop();
    hintBorder->Rewind();
}

void HintsManager::SelectIcon(HintType type)
{
    for (const HintIcon& icon : icons)
    {
        Show(icon.icon, icon.hintType == type);
    }
    // The range relies on the order of HintType: it takes in 4 to 10, while Finish (11) stays out.
    // A type inserted between them would switch the lights on too.
    const bool isEmergency =
        (type >= HintType::Accident && type <= HintType::Hospital) || type == HintType::HurryUp;
    if (const engine::Ref<EmergencyLights> lights = EmergencyLights::Instance())
    {
        lights->SwitchEmergencyLights(isEmergency);
    }
    else
    {
        EmergencyLights::emergencyLightsSwitch = isEmergency; // for a vehicle to come
    }
}

void HintsManager::PlaySound()
{
    if (audioSource != nullptr && !sounds.empty())
    {
        audioSource->SetClip(OneOf(sounds));
        audioSource->Play();
    }
}

} // namespace Hints
