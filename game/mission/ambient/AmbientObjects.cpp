/*
 * Small components that bring a scene to life: posed people, a flare that follows the camera
 * distance, turning objects, random animation and sounds with random pauses. They work
 * independently of each other, each on the components of its own object.
 */
#include "game/mission/ambient/AmbientObjects.h"

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/LensFlare.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/cameras/CarCameras.h"
#include "game/common/RandomChoice.h"

void Describe(engine::TypeBuilder<HumanAnimatorController::Mode>& type)
{
    using Mode = HumanAnimatorController::Mode;
    type.Name("HumanAnimatorController+Mode")
        .Value("T_Pose", Mode::T_Pose)
        .Value("Sunbathing", Mode::Sunbathing)
        .Value("Sunbathing_Chair", Mode::Sunbathing_Chair)
        .Value("Sitting", Mode::Sitting)
        .Value("In_Water_Close", Mode::In_Water_Close)
        .Value("In_Water_Far", Mode::In_Water_Far)
        .Value("Yoga", Mode::Yoga)
        .Value("Emergency_Water", Mode::Emergency_Water)
        .Value("Emergency_Land", Mode::Emergency_Land);
}

void HumanAnimatorController::Describe(engine::TypeBuilder<HumanAnimatorController>& type)
{
    type.Base<LevelElement>().Field("mode", &HumanAnimatorController::mode);
}

void HumanAnimatorController::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    // The pose is stored as a number, so renumbering Mode would change the poses in levels already
    // saved.
    mode = static_cast<Mode>(Parameter<int>("Mode"));
}

void HumanAnimatorController::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("Mode", static_cast<int>(mode));
}

void HumanAnimatorController::OnFirstFrame()
{
    if (const engine::Ref<engine::Animator> animator = GetComponent<engine::Animator>())
    {
        // Handed over once; a later change of mode does not reach the animator from here.
        animator->SetInt("Mode", static_cast<int>(mode));
    }
}

void FlareBrightnessDistance::OnFirstFrame()
{
    flare = GetComponent<engine::LensFlare>();
    // Kept so that each frame scales the original brightness; scaling the current one would build
    // up from frame to frame.
    startBrightness = flare->brightness;
    cam = engine::Find<VorurazIvoz::Cameras::CarCameras>();
}

void FlareBrightnessDistance::OnFrame()
{
    if (cam != nullptr)
    {
        // Full brightness at the camera's least distance, half at twice that distance. Without a
        // camera the flare keeps its own.
        flare->brightness = startBrightness * cam->distanceMin / cam->distance;
    }
}

void RotateObject::Describe(engine::TypeBuilder<RotateObject>& type)
{
    type.Field("Axis", &RotateObject::Axis);
}

void RotateObject::OnLateFrame()
{
    // Axis is the turn for 1/60 s, so the speed does not depend on the frame rate: 0.5 about one
    // axis adds up to 30 in a second.
    Transform().Rotate(Axis * engine::Time::FramesAt60());
}

void AnimatorRandom::Describe(engine::TypeBuilder<AnimatorRandom>& type)
{
    type.Base<engine::StateBehaviour>().Field("outputParameterName",
                                              &AnimatorRandom::outputParameterName);
}

void AnimatorRandom::OnEnter(engine::Animator& animator, const engine::AnimatorStateInfo&)
{
    // Drawn anew each time the state is entered, so repeated entries can play out differently.
    animator.SetFloat(outputParameterName, Chance().Float(0.0f, 1.0f));
}

void AudioRandomPlay::Describe(engine::TypeBuilder<AudioRandomPlay>& type)
{
    // A preset audioTimer delays the first sound, unless the source is already playing.
    type.Field("longestPause", &AudioRandomPlay::longestPause)
        .Field("pitchSpread", &AudioRandomPlay::pitchSpread)
        .Field("audioTimer", &AudioRandomPlay::audioTimer);
}

void AudioRandomPlay::OnFirstFrame()
{
    audioSource = GetComponent<engine::AudioSource>();
}

void AudioRandomPlay::OnLateFrame()
{
    if (audioSource->IsPlaying())
    {
        // Drawn again on each frame while the sound plays; the last draw before it ends becomes
        // the pause.
        audioTimer = Chance().Float(0.0f, longestPause);
        return;
    }
    audioTimer -= engine::Time::Delta();
    if (audioTimer <= 0.0f)
    {
        if (pitchSpread > 0.0f)
        {
            // A spread of 0.1 gives a pitch between 0.9 and 1.1; with 0 the source keeps the pitch
            // it has.
            audioSource->SetPitch(Chance().Float(1.0f - pitchSpread, 1.0f + pitchSpread));
        }
        audioSource->Play();
    }
}
