#pragma once

#include "engine/core/Component.h"
#include "engine/core/Quaternion.h"

#include <cstdint>
#include <vector>

namespace engine
{
class ParticleSystem;
}
enum class RecorderState : std::int32_t;

/// Moves a boat's small parts as the player drives, and its spray.
class BoatVisuals final : public engine::Component
{
public:
    enum class Axis : std::int32_t
    {
        X = 0,
        Y = 1,
        Z = 2
    };

    /// What moves a part.
    enum class InputType : std::int32_t
    {
        Throttle = 0,
        Brake = 1,
        BrakeNThrottle = 2,
        Steer = 3,
        AlwaysAnimate = 4
    };

    struct Visual
    {
        engine::Ref<engine::Transform> visualObject;
        BoatVisuals::Axis axis = BoatVisuals::Axis::X;
        InputType inputType = InputType::Throttle;
        float rotationSpeed = 0.0f;
        float maxAngle = 0.0f;               ///< degrees
        bool isClampedToMaxRotation = false; ///< turns to an angle; else it goes on turning
        bool invert = false;
        bool useDefaultRotation = false; ///< on top of the rotation that it has at first
        engine::Quaternion defaultRotation;

        static void Describe(engine::TypeBuilder<Visual>& type);
    };

    static void Describe(engine::TypeBuilder<BoatVisuals>& type);

    void OnCreate() override;
    void OnPhysicsStep() override;

private:
    void SetRotation(float angle, const Visual& visual);
    void HandleStateChanged(RecorderState state);

    std::vector<Visual> boatVisuals;
    std::vector<engine::Ref<engine::ParticleSystem>> particles;
};
void Describe(engine::TypeBuilder<BoatVisuals::Axis>& type);
void Describe(engine::TypeBuilder<BoatVisuals::InputType>& type);
