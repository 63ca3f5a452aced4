/*
 * Runs a timer on the back of an animation, which does the counting, the pausing and the reporting
 * of its end. No time is kept here, so the queries read the animation and its end is passed on as
 * TimePassed.
 */
#include "game/ui/displays/RoundProgress.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/TimeHold.h"
#include "game/ui/tween/ScenodeAnimation.h"

void RoundProgress::Describe(engine::TypeBuilder<RoundProgress>& type)
{
    type.Field("scenodeAnimation", &RoundProgress::scenodeAnimation);
}

void RoundProgress::OnCreate()
{
    scenodeAnimation->AnimationFinished.Add(this, &RoundProgress::HandleAnimationFinished);
}

void RoundProgress::OnFrame()
{
    // Repeated each frame, so for a level's timer a pause made by hand lasts only while time is
    // held. Unpausing from here relies on IsPlaying staying true during a pause.
    if (belongsToLevel && scenodeAnimation->IsPlaying())
    {
        engine::TimeHold::IsStopped() ? PauseProgress() : UnPauseProgress();
    }
}

void RoundProgress::HandleAnimationFinished(ScenodeAnimation&)
{
    TimePassed();
}

void RoundProgress::PlayProgress(float seconds)
{
    // Set before Play, so that the run starts with its new length.
    scenodeAnimation->animationTime = seconds;
    scenodeAnimation->Play();
}

void RoundProgress::StopProgress()
{
    scenodeAnimation->Stop();
}

void RoundProgress::ResetProgress()
{
    scenodeAnimation->Stop();
    scenodeAnimation->Rewind();
}

void RoundProgress::PauseProgress()
{
    scenodeAnimation->Pause();
}

void RoundProgress::UnPauseProgress()
{
    scenodeAnimation->UnPause();
}

bool RoundProgress::IsRunning() const
{
    return scenodeAnimation->IsPlaying();
}

bool RoundProgress::IsPaused() const
{
    return scenodeAnimation->IsPaused();
}

float RoundProgress::CurrentTime() const
{
    return scenodeAnimation->CurrentTime();
}

float RoundProgress::Progress() const
{
    // Needs a length other than zero; 3 s of 12 give 0.25.
    return CurrentTime() / scenodeAnimation->animationTime;
}
