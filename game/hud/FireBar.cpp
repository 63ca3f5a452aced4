/*
 * Follows the work at emergency checkpoints through their static events. A start stores the
 * checkpoint, sets the text and plays the border in; a stop or finish drops the checkpoint and
 * plays it out. While a checkpoint is stored, OnLateFrame scales the bar by the work that remains.
 */
#include "game/hud/FireBar.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/SpriteFont.h"
#include "game/level/GameManager.h"
#include "game/mission/EmergencyCheckpoint.h"
#include "game/ui/tween/ScenodeAnimation.h"

using VorurazIvoz::Gameplay::GameManager;

void FireBar::Describe(engine::TypeBuilder<FireBar>& type)
{
    type.Field("graphicsAnimation", &FireBar::graphicsAnimation)
        .Field("bar", &FireBar::bar)
        .Field("text", &FireBar::text);
}

void FireBar::OnFirstFrame()
{
    EmergencyCheckpoint::ActionStarted.Add(this, &FireBar::HandleActionStarted);
    EmergencyCheckpoint::ActionStopped.Add(this, &FireBar::HandleActionStopped);
    // Finishing and breaking off look the same here, so they share a handler.
    EmergencyCheckpoint::ActionFinished.Add(this, &FireBar::HandleActionStopped);
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->LevelLoaded.Add(this, &FireBar::HandleLevelLoaded);
    }
    // Called once directly, so that the bar starts out rewound even if no load event follows.
    HandleLevelLoaded();
}

void FireBar::HandleLevelLoaded()
{
    emCheckpoint = nullptr;
    if (graphicsAnimation != nullptr)
    {
        // Jumps to the start instead of playing in reverse: a new level begins without the bar
        // still sliding away.
        graphicsAnimation->Stop();
        graphicsAnimation->Rewind();
    }
}

void FireBar::HandleActionStarted(EmergencyCheckpoint& checkpoint)
{
    emCheckpoint = &checkpoint;
    if (text != nullptr)
    {
        text->SetText(checkpoint.BarText());
    }
    AnimateBorder(true);
}

void FireBar::HandleActionStopped(EmergencyCheckpoint&)
{
    emCheckpoint = nullptr;
    AnimateBorder(false);
}

void FireBar::AnimateBorder(bool open)
{
    if (graphicsAnimation != nullptr)
    {
        // Stops a movement that is still under way before the new direction is played.
        graphicsAnimation->Stop();
        open ? graphicsAnimation->Play() : graphicsAnimation->PlayReverse();
    }
}

void FireBar::OnLateFrame()
{
    if (emCheckpoint != nullptr)
    {
        // Progress is a fraction from 0 to 1, so at 0.25 the bar has 0.75 of its width. Height and
        // depth keep their scale.
        bar->SetLocalScale({1.0f - emCheckpoint->PercentFinished(), 1.0f, 1.0f});
    }
}
