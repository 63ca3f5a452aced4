/*
 * Plays a level's story as a chain of events rather than step by step in one routine. PlayDialog
 * picks the data, gives each speaker a window and opens the windows; when the last one is open the
 * entries are played in turn, and when the text runs out the windows close and the last one closed
 * ends the dialogue. The map of speakers and the count of moving windows carry this from one
 * handler to the next. The dialogue at the end first fades to black and out again, and a lost
 * level shows a picture instead, yet both end through EndDialog.
 */
#include "game/mission/StoryManager.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/Sprite.h"
#include "game/level/GameManager.h"
#include "game/mission/StoryLineWindow.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/buttons/Button.h"
#include "game/ui/dimmers/DimmManager.h"
#include "game/ui/menu/MenuManager.h"

#include <algorithm>

namespace VorurazIvoz::Story
{

using Gameplay::GameManager;

void Describe(engine::TypeBuilder<StoryManager::DialogType>& type)
{
    type.Name("VorurazIvoz.Story.StoryManager+DialogType")
        .Value("Start", StoryManager::DialogType::Start)
        .Value("End", StoryManager::DialogType::End);
}

void StoryManager::Describe(engine::TypeBuilder<StoryManager>& type)
{
    type.Field("background", &StoryManager::background)
        .Field("failPicture", &StoryManager::failPicture)
        .Field("lineWindows", &StoryManager::lineWindows)
        .Field("skipLineButton", &StoryManager::skipLineButton)
        .Field("worldsPerSecond", &StoryManager::worldsPerSecond)
        .Field("minimumLineTime", &StoryManager::minimumLineTime)
        .Field("endScreenWaitTime", &StoryManager::endScreenWaitTime)
        .Method("EndOfCutScene", &StoryManager::EndOfCutScene);
}

engine::Ref<StoryManager> StoryManager::Instance()
{
    return SceneSingleton<StoryManager>::Find();
}

void StoryManager::OnCreate()
{
    if (skipLineButton == nullptr)
    {
        skipLineButton = GetComponent<Button>();
    }
    if (skipLineButton != nullptr)
    {
        skipLineButton->ButtonUp.Add(this, &StoryManager::HandleSkipLine);
    }
    for (const engine::Ref<StoryLineWindow>& window : lineWindows)
    {
        window->WindowOpened.Add(this, &StoryManager::HandleWindowOpened);
        // A window raises this when one entry has been said, which leads to the next entry; the
        // event of the same name in this class tells that the whole dialogue is over.
        window->DialogFinished.Add(this, &StoryManager::HandleDialogFinished);
        window->WindowClosed.Add(this, &StoryManager::HandleWindowClosed);
    }
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &StoryManager::HandleVehicleLoaded);
        level->LevelPreload.Add(this, &StoryManager::BreakOff);
    }
}

void StoryManager::HandleVehicleLoaded()
{
    // Looked up anew with each vehicle, so that HasStory speaks of the present level and not of
    // the one before.
    storyLevelElement = engine::Find<StoryLevelElement>();
}

bool StoryManager::HasStartStory() const
{
    const auto data = HasStory() ? storyLevelElement->storyStartData : nullptr;
    // Data without any entry counts as no story, so PlayDialog finishes at once instead of opening
    // an empty menu.
    return data != nullptr && data->dialogText.Size() > 0;
}

bool StoryManager::HasEndStory() const
{
    const auto data = HasStory() ? storyLevelElement->storyData : nullptr;
    return data != nullptr && data->dialogText.Size() > 0;
}

void StoryManager::ShowPicture(engine::Sprite& sprite, const std::string& path)
{
    // Splits at the last slash: "Sprites/Story/failed/picture" gives the atlas
    // "Sprites/Story/failed" and the frame "picture". A path without a slash leaves the sprite as
    // it was.
    const std::size_t end = path.rfind('/');
    if (end != std::string::npos)
    {
        sprite.SetAtlas(engine::Resources::Load<engine::SpriteAtlas>(path.substr(0, end)));
        sprite.SetFrame(path.substr(end + 1));
    }
}

void StoryManager::PlayDialog(DialogType type)
{
    // Set before the event, so that listeners of DialogStarted can already ask for the type.
    currentDialogType = type;
    DialogStarted();
    const bool isStart = type == DialogType::Start;
    // Even with nothing to say both events are raised, within this call, so whoever waits for
    // DialogFinished goes on.
    if (isStart ? !HasStartStory() : !HasEndStory())
    {
        DialogFinished();
        return;
    }
    currentDialog = isStart ? storyLevelElement->storyStartData : storyLevelElement->storyData;
    SetupDialogWindows();
    if (!isStart)
    {
        opening = StartRoutine(OpenEndDialog());
        return;
    }
    if (background != nullptr)
    {
        background->Object().SetActive(false);
    }
    MenuManager::Instance().OpenMenu("StoryMenu", false);
    OpenDialogWindows();
}

engine::Routine StoryManager::OpenEndDialog()
{
    // The level goes dark, and the picture behind the dialogue comes out of it.
    co_await Fade(true);
    MenuManager::Instance().OpenMenu("BackgroundMenu", false);
    if (background != nullptr)
    {
        // Changed while the screen is black, so the player does not see the picture being swapped.
        // Without a path the background stays hidden.
        background->Object().SetActive(!currentDialog->backgroundTexturePath.empty());
        ShowPicture(*background, currentDialog->backgroundTexturePath);
    }
    MenuManager::Instance().OpenMenu("StoryMenu", false);
    co_await Fade(false);
    OpenDialogWindows();
}

engine::Routine StoryManager::Fade(bool toBlack)
{
    const engine::Ref<DimmManager> dimmers = DimmManager::Instance();
    // Without dimmers no event would ever end the wait below.
    if (dimmers == nullptr)
    {
        co_return;
    }
    engine::Event<>& hasFaded = toBlack ? dimmers->DimmerEnabled : dimmers->DimmerDisabled;
    // Flag and listener come before SetDark: if the dimmer answered within that call, the answer
    // would otherwise be lost or overwritten.
    isFading = true;
    hasFaded.Add(this, &StoryManager::HandleFaded);
    SetDark(toBlack);
    while (isFading)
    {
        co_await engine::NextFrame();
    }
    hasFaded.Remove(this, &StoryManager::HandleFaded);
}

void StoryManager::SetDark(bool dark)
{
    const engine::Ref<DimmManager> dimmers = DimmManager::Instance();
    // Acts on a change only, so BreakOff can ask for light at any time without touching a dimmer
    // that was not darkened from here.
    if (dimmers != nullptr && dark != isDark)
    {
        isDark = dark;
        dark ? dimmers->EnableDimm(true, DimmLayer::TotalBlack)
             : dimmers->DisableDimm(true, DimmLayer::TotalBlack);
    }
}

void StoryManager::SetupDialogWindows()
{
    characterWindowMap.clear();
    for (const std::shared_ptr<StoryLevelElement::LineData>& entry : currentDialog->dialogText)
    {
        const std::string name = engine::ToLower(entry->characterName);
        // Speakers are told apart without regard to case, and one who speaks again keeps the first
        // window. Entries without lines claim none.
        if (entry->lines.Size() == 0 || characterWindowMap.contains(name))
        {
            continue;
        }
        // Windows are given out in order of first appearance: speakers A, B, A, C get 0, 1 and 2.
        // The used windows are thus the first ones without gaps, which the loops that show and
        // hide them rely on.
        const std::size_t next = characterWindowMap.size();
        if (next == lineWindows.size())
        {
            return; // who has no window stays silent
        }
        characterWindowMap[name] = next;

        const auto& avatars = currentDialog->avatars;
        const auto avatar =
            std::find_if(avatars.begin(), avatars.end(), [&](const auto& candidate) {
                // Unlike the window's key, this comparison heeds upper and lower case.
                return candidate->characterName == entry->characterName;
            });
        lineWindows[next]->SetAvatar(avatar != avatars.end() ? (*avatar)->avatarTexturePath : "");
    }
}

void StoryManager::OpenDialogWindows()
{
    currentWindow = nullptr;
    // The full count stands before the first window is shown. Counted up inside the loop, a window
    // that opened at once would bring it to zero too early.
    windowsMoving = static_cast<int>(characterWindowMap.size());
    for (std::size_t index = 0; index < characterWindowMap.size(); ++index)
    {
        lineWindows[index]->ShowWindow();
    }
    // No window will report that it has opened, so the dialogue has to end here.
    if (characterWindowMap.empty())
    {
        EndDialog();
    }
}

void StoryManager::HandleWindowOpened()
{
    --windowsMoving;
    if (windowsMoving == 0)
    {
        currentDialogIndex = 0;
        // The first entry may be one that cannot be played; the handler then moves on to the next.
        if (!PlayLines())
        {
            HandleDialogFinished();
        }
    }
}

// False means that the entry is passed over, because it has no lines or its speaker got no window.
// The callers then try the next one.
bool StoryManager::PlayLines()
{
    const auto& entry = currentDialog->dialogText[currentDialogIndex];
    const auto window = characterWindowMap.find(engine::ToLower(entry->characterName));
    if (entry->lines.Size() == 0 || window == characterWindowMap.end())
    {
        return false;
    }
    currentWindow = lineWindows[window->second];
    currentWindow->PlayMessage(entry);
    return true;
}

void StoryManager::HandleDialogFinished()
{
    // Stops at the first entry that plays. If entry 0 has just ended and entry 1 has no lines,
    // entry 2 comes next; past the last one the windows are closed.
    do
    {
        ++currentDialogIndex;
        if (currentDialogIndex >= currentDialog->dialogText.Size())
        {
            FinishDialog();
            return;
        }
    } while (!PlayLines());
}

void StoryManager::HandleSkipLine(Button&)
{
    // While the windows open or close there is no current window, and the button does nothing.
    if (currentDialog != nullptr && currentWindow != nullptr)
    {
        currentWindow->SkipStep();
    }
}

void StoryManager::SkipDialog()
{
    // What is running decides how it ends: the picture of a lost level and the fade have no open
    // windows to wait for, so they end at once, while a dialogue in its windows has to close them
    // first.
    if (failure != nullptr)
    {
        StopRoutine(failure);
        EndDialog();
    }
    else if (opening != nullptr)
    {
        StopRoutine(opening);
        SetDark(false);
        characterWindowMap.clear();
        EndDialog();
    }
    else if (currentDialog != nullptr)
    {
        FinishDialog();
    }
}

void StoryManager::BreakOff()
{
    // Also stops the wait after a lost level, which would otherwise raise DialogFinished in the
    // next one.
    StopAllRoutines();
    SetDark(false);
    characterWindowMap.clear();
    currentWindow = nullptr;
    currentDialog = nullptr;
    for (const engine::Ref<StoryLineWindow>& window : lineWindows)
    {
        window->Vanish();
    }
    MenuManager::Instance().CloseMenu("StoryMenu", false);
}

void StoryManager::FinishDialog()
{
    if (characterWindowMap.empty())
    {
        return; // it is closing already
    }
    currentWindow = nullptr;
    // Emptying the map marks the dialogue as closing, so another skip returns above instead of
    // restarting the count. With two speakers the count goes from 2 to 0 as they close, and then
    // EndDialog runs.
    const std::size_t count = std::exchange(characterWindowMap, {}).size();
    windowsMoving = static_cast<int>(count);
    for (std::size_t index = 0; index < count; ++index)
    {
        lineWindows[index]->HideWindow();
    }
}

void StoryManager::HandleWindowClosed()
{
    --windowsMoving;
    if (windowsMoving == 0)
    {
        EndDialog();
    }
}

void StoryManager::EndDialog()
{
    // Cleared before the event, so that a listener which starts another dialogue from it does not
    // lose the new one.
    currentDialog = nullptr;
    MenuManager::Instance().CloseMenu("StoryMenu", false);
    DialogFinished();
}

void StoryManager::PlayLvlFailedAnimation()
{
    MenuManager::Instance().OpenMenu("BackgroundMenu", false);
    if (background != nullptr)
    {
        background->Object().SetActive(true);
        ShowPicture(*background, failPicture);
    }
    MenuManager::Instance().OpenMenu("StoryMenu", false);
    // A second call starts the wait afresh, so that two waits do not each raise DialogFinished.
    StopRoutine(failure);
    failure = StartRoutine(FinishAfterFailure());
}

engine::Routine StoryManager::FinishAfterFailure()
{
    co_await engine::RealSeconds(endScreenWaitTime);
    EndDialog();
}

void StorySkipButtonCommand::Describe(engine::TypeBuilder<StorySkipButtonCommand>& type)
{
    type.Base<ButtonCommand>();
}

void StorySkipButtonCommand::HandlePressed(Button&)
{
    StoryManager::Instance()->SkipDialog();
}

} // namespace VorurazIvoz::Story
