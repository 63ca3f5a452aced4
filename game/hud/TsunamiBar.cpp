/*
 * Widens a flood bar as the level's time runs out and plays a scream on the way. DownTimer's event
 * shows the bar in place of the clock and starts the filling routine; a level preload stops it and
 * brings the clock back. Bar and clock are swapped by layer, not by deactivating them.
 */
#include "game/hud/TsunamiBar.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/common/RandomChoice.h"
#include "game/common/Util.h"
#include "game/level/GameManager.h"
#include "game/mission/DownTimer.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

void TsunamiBar::Describe(engine::TypeBuilder<TsunamiBar>& type)
{
    type.Field("bar", &TsunamiBar::bar)
        .Field("timeValue", &TsunamiBar::timeValue)
        .Field("screamSounds", &TsunamiBar::screamSounds)
        .Field("audioSource", &TsunamiBar::audioSource)
        .Field("amoutOfScreamsPerLevel", &TsunamiBar::amoutOfScreamsPerLevel);
}

void TsunamiBar::OnFirstFrame()
{
    GameManager::Instance()->LevelPreload.Add(this, &TsunamiBar::HandleLevelPreload);
    DownTimer::TsunamiAvailble.Add(this, &TsunamiBar::HandleTsunamiAvalable);
    Show(false);
}

void TsunamiBar::HandleLevelPreload()
{
    StopRoutine(filling);
    Show(false);
}

void TsunamiBar::HandleTsunamiAvalable(bool isAvailable)
{
    if (isAvailable)
    {
        Show(true);
        // A second announcement must not leave two routines driving the bar.
        StopRoutine(filling);
        filling = StartRoutine(Fill());
    }
}

void TsunamiBar::Show(bool shown)
{
    const int visibleLayer = engine::Layers::Number("GUI");
    const int invisibleLayer = engine::Layers::Number("GUIInvisible");
    VorurazIvoz::Util::MoveToLayer(Transform(), shown ? visibleLayer : invisibleLayer);
    if (timeValue != nullptr)
    {
        VorurazIvoz::Util::MoveToLayer(*timeValue, shown ? invisibleLayer : visibleLayer);
    }
}

engine::Routine TsunamiBar::Fill()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    const float screamInterval = 1.0f / amoutOfScreamsPerLevel;
    float nextScream = screamInterval;
    float fullTime = 0.0f; // of the level or of its step, s
    float timeLeft = 1.0f; // as a share of that
    // When the time has run out the share is 0, and the loop outlasts the end animation until a
    // preload stops it.
    while (level->GameState() != GameState::EndGameAnimation || timeLeft == 0.0f)
    {
        if (!level->IsLoadingLevel()) // the time is known by then
        {
            // The largest time seen counts as the whole: 45 s of 60 gives a share of 0.75 and a
            // bar a quarter wide. Until a time is known the bar stays empty.
            fullTime = std::max(fullTime, level->TimeLeft());
            timeLeft = fullTime > 0.0f ? level->TimeLeft() / fullTime : 1.0f;
        }
        bar->SetLocalScale({1.0f - timeLeft, 1.0f, 1.0f});
        if (timeLeft < nextScream)
        {
            // With 4 the interval is 0.25: a scream is due when less than a quarter is left, and
            // the mark moves on to 0. It moves even if PlayScream stays silent, so a skipped
            // scream is not made up for.
            nextScream -= screamInterval;
            PlayScream();
        }
        co_await engine::EndOfFrame();
    }
}

void TsunamiBar::PlayScream()
{
    if (audioSource == nullptr || audioSource->IsPlaying() || screamSounds.empty())
    {
        return;
    }
    audioSource->SetClip(OneOf(screamSounds));
    audioSource->Play();
}
