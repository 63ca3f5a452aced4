/*
 * Opens and closes a speech bubble and plays a message in it line by line. ShowWindow and
 * HideWindow run one animation forwards or backwards and report its end through events.
 * PlayMessage starts the routine ShowLines, which waits for waitTime after the box and after each
 * line; SkipStep ends the present wait by setting that to 0. Vanish and HideWindow break the
 * routine off.
 */
#include "game/mission/StoryLineWindow.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/Sprite.h"
#include "game/mission/StoryManager.h"
#include "game/ui/displays/exSpriteFontLayout.h"
#include "game/ui/tween/ScenodeAnimation.h"

#include <algorithm>
#include <cctype>

namespace VorurazIvoz::Story
{

void StoryLineWindow::Describe(engine::TypeBuilder<StoryLineWindow>& type)
{
    type.Field("avatar", &StoryLineWindow::avatar)
        .Field("linesFont", &StoryLineWindow::linesFont)
        .Field("textDisplayMode", &StoryLineWindow::textDisplayMode)
        .Field("showAnimation", &StoryLineWindow::showAnimation)
        .Field("linesBoxAnimation", &StoryLineWindow::linesBoxAnimation);
}

void StoryLineWindow::OnFirstFrame()
{
    for (const engine::Ref<ScenodeAnimation>& animation : {showAnimation, linesBoxAnimation})
    {
        if (animation != nullptr)
        {
            animation->Rewind();
        }
    }
}

void StoryLineWindow::ShowWindow()
{
    Animate(true);
}

void StoryLineWindow::HideWindow()
{
    StopTalking();
    Animate(false);
}

void StoryLineWindow::StopTalking()
{
    // A message broken off here doesn't reach the end of ShowLines, so DialogFinished isn't raised
    // for it.
    StopRoutine(showing);
    linesBoxAnimation->Stop();
    linesBoxAnimation->Rewind();
}

void StoryLineWindow::Vanish()
{
    StopTalking();
    if (showAnimation != nullptr)
    {
        // Both handlers go before the animation is stopped, so that neither can report an opening
        // or closing.
        showAnimation->AnimationFinished.Remove(this, &StoryLineWindow::HandleOpened);
        showAnimation->AnimationFinished.Remove(this, &StoryLineWindow::HandleClosed);
        showAnimation->Stop();
        showAnimation->Rewind();
    }
    isAnimating = false;
}

void StoryLineWindow::Animate(bool open)
{
    if (showAnimation == nullptr || !showAnimation->IsDefined())
    {
        // Without an animation the event is raised before ShowWindow or HideWindow returns, so
        // listeners have to be added beforehand.
        open ? WindowOpened() : WindowClosed();
        return;
    }
    // A change of direction halfway drops the old handler: a window hidden while it still opens
    // reports just the closing.
    showAnimation->AnimationFinished.Remove(this, &StoryLineWindow::HandleOpened);
    showAnimation->AnimationFinished.Remove(this, &StoryLineWindow::HandleClosed);
    showAnimation->Stop();
    isAnimating = true;
    if (open)
    {
        showAnimation->AnimationFinished.Add(this, &StoryLineWindow::HandleOpened);
        showAnimation->Play();
    }
    else
    {
        showAnimation->AnimationFinished.Add(this, &StoryLineWindow::HandleClosed);
        showAnimation->PlayReverse();
    }
}

void StoryLineWindow::HandleOpened(ScenodeAnimation& animation)
{
    animation.AnimationFinished.Remove(this, &StoryLineWindow::HandleOpened);
    // The state is settled before the event, so a listener may start the next animation from
    // within it.
    isAnimating = false;
    WindowOpened();
}

void StoryLineWindow::HandleClosed(ScenodeAnimation& animation)
{
    animation.AnimationFinished.Remove(this, &StoryLineWindow::HandleClosed);
    isAnimating = false;
    WindowClosed();
}

float StoryLineWindow::PlayMessage(std::shared_ptr<LineData> message)
{
    // A box of 0.5 s and lines of 2 s and 3 s make 5.5 s. This is the length without skips;
    // SkipStep makes the real one shorter.
    float time = linesBoxAnimation->animationTime;
    for (const std::string& line : message->lines)
    {
        time += TimeOf(line);
    }
    StopRoutine(showing);
    showing = StartRoutine(ShowLines(std::move(message)));
    return time;
}

void StoryLineWindow::DisplayText(const std::string& text)
{
    linesFont->SetText(text);
}

void StoryLineWindow::HideMessage()
{
    linesBoxAnimation->PlayReverse();
}

engine::Routine StoryLineWindow::ShowLines(std::shared_ptr<LineData> message)
{
    // The wait can be cut short at any time, and stands still behind a pause menu.
    double start = 0.0;
    // Both values are read anew at each check, which is how a skip takes effect in the middle of a
    // wait.
    const auto isOver = [this, &start] { return engine::Time::Now() - start >= waitTime; };
    const auto show = [this, &message](std::size_t line) {
        DisplayText(TextUtils::ApplyDisplayMode(message->lines[line], textDisplayMode));
    };

    linesBoxAnimation->Stop();
    linesBoxAnimation->Rewind();
    linesBoxAnimation->Play();
    // The first line is written while the box still opens, so the message must have at least one
    // line.
    show(0);
    start = engine::Time::Now();
    waitTime = linesBoxAnimation->animationTime;
    co_await engine::Until([&] { return isOver(); });
    // A 0 here means that the opening was skipped, so the box jumps to its open state.
    if (waitTime == 0.0f)
    {
        linesBoxAnimation->Stop();
        linesBoxAnimation->SetLastFrame();
    }

    for (std::size_t line = 0; line < message->lines.Size(); ++line)
    {
        show(line);
        start = engine::Time::Now();
        // Setting the time anew for each line limits a skip to the present one.
        waitTime = TimeOf(message->lines[line]);
        co_await engine::Until([&] { return isOver(); });
    }
    HideMessage();
    DialogFinished();
}

float StoryLineWindow::TimeOf(const std::string& line)
{
    // The unsigned parameter matters: std::isspace isn't defined for negative values, which a
    // plain char may hold beyond ASCII.
    const auto isBlank = [](unsigned char letter) { return std::isspace(letter) != 0; };
    int words = 1;
    for (std::size_t index = 0; index < line.size(); ++index)
    {
        // A run of blanks counts once, at its first one: "Come  here now" gives 3 words. At 2
        // words per second that is 1.5 s, unless the minimum is longer; an empty line counts as
        // one word.
        words += isBlank(line[index]) && (index == 0 || !isBlank(line[index - 1])) ? 1 : 0;
    }
    const StoryManager& story = *StoryManager::Instance();
    return std::max(story.minimumLineTime, static_cast<float>(words) / story.worldsPerSecond);
}

void StoryLineWindow::SetAvatar(const std::string& path)
{
    if (avatar != nullptr)
    {
        avatar->Object().SetActive(!path.empty());
        StoryManager::ShowPicture(*avatar, path);
    }
}

} // namespace VorurazIvoz::Story
