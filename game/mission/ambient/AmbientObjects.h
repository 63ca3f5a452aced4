#pragma once

#include "engine/animation/StateBehaviour.h"
#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "game/level/LevelElement.h"

#include <cstdint>
#include <string>

namespace engine
{
class AudioSource;
class LensFlare;
} // namespace engine
namespace VorurazIvoz::Cameras
{
class CarCameras;
}

// What brings a scenery to life.

/// Somebody on the beach, as the level wants them.
class HumanAnimatorController final : public LevelElement
{
public:
    enum class Mode : std::int32_t
    {
        T_Pose = 0,
        Sunbathing = 1,
        Sunbathing_Chair = 2,
        Sitting = 3,
        In_Water_Close = 4,
        In_Water_Far = 5,
        Yoga = 6,
        Emergency_Water = 7,
        Emergency_Land = 8
    };

    static void Describe(engine::TypeBuilder<HumanAnimatorController>& type);

    void OnFirstFrame() override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    Mode mode = Mode::T_Pose;
};
void Describe(engine::TypeBuilder<HumanAnimatorController::Mode>& type);

/// Lets a lens flare fade as the outside camera moves away from the vehicle.
class FlareBrightnessDistance final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<FlareBrightnessDistance>&) {}

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    engine::Ref<engine::LensFlare> flare;
    float startBrightness = 0.0f;
    engine::Ref<VorurazIvoz::Cameras::CarCameras> cam;
};

class RotateObject final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<RotateObject>& type);

    void OnLateFrame() override;

    engine::Vector3 Axis; ///< degrees in 1/60 s, about the object's own axes
};

/// Gives a state of a state machine another number between 0 and 1 each time it begins.
class AnimatorRandom final : public engine::StateBehaviour
{
public:
    static void Describe(engine::TypeBuilder<AnimatorRandom>& type);

    void OnEnter(engine::Animator& animator, const engine::AnimatorStateInfo& state) override;

private:
    std::string outputParameterName;
};

/// Plays the sound of its object again and again, with pauses of different lengths and, if it is to
/// sound like several voices, at different pitches.
class AudioRandomPlay final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AudioRandomPlay>& type);

    void OnFirstFrame() override;
    void OnLateFrame() override;

    float longestPause = 10.0f; ///< s
    float pitchSpread = 0.0f;   ///< 0.2: up to 20 % higher or lower each time

private:
    engine::Ref<engine::AudioSource> audioSource;
    float audioTimer = 0.0f; ///< until it plays again, or for the first time, s
};
