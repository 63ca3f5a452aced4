#pragma once

#include "game/vehicles/Vehicle.h"

#include <cstdint>
#include <vector>

/// A jet on a spaceship. Its forward axis points where the exhaust goes.
class Thruster final : public engine::Component
{
public:
    /// What it answers to.
    enum class ThrusterType : std::int32_t
    {
        Forward = 0,
        Brakes = 1,
        Horizontal = 2,
        Vertical = 3
    };

    static void Describe(engine::TypeBuilder<Thruster>& type);

    float maxForce = 0.0f; ///< N; for those that turn the ship, Nm
    ThrusterType type = ThrusterType::Forward;
};
void Describe(engine::TypeBuilder<Thruster::ThrusterType>& type);

/// What a pilot asks of a spaceship.
struct SpaceshipInput
{
    float throttle = 0.0f;
    float brakes = 0.0f;
    float spinAngle = 0.0f;
    float verticalTurn = 0.0f;
    float horizontalTurn = 0.0f; ///< -1 left, 1 right
};

/// Says what the pilot asks for. Derived classes know from whom.
class SpaceshipController : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SpaceshipController>& type);

    virtual SpaceshipInput GetInput() = 0;
};

/// The player flies it, with the controls of a car.
class TouchSpaceshipController final : public SpaceshipController
{
public:
    static void Describe(engine::TypeBuilder<TouchSpaceshipController>& type);

    SpaceshipInput GetInput() override;
};

/// A vehicle that is moved by its thrusters alone.
class Spaceship final : public Vehicle
{
public:
    /// How the thrusters act.
    enum class ThrustersType : std::int32_t
    {
        AtPosition = 0, ///< where they are: they also turn the ship
        Relative = 1,   ///< on the ship's centre of mass
        Simple = 2      ///< on its speed and heading, whatever its mass
    };

    static void Describe(engine::TypeBuilder<Spaceship>& type);

    const std::vector<engine::Ref<Thruster>>& Thrusters() const { return thrusters; }

    void OnCreate() override;
    void OnFrame() override;
    void OnPhysicsStep() override;

private:
    void Push(const Thruster& thruster, float strength);
    void Turn(const Thruster& thruster, float strength);

    ThrustersType type = ThrustersType::AtPosition;
    engine::Ref<engine::Transform> centerOfMass; ///< an object that stands there
    std::vector<engine::Ref<Thruster>> thrusters;
    engine::Ref<SpaceshipController> controller;
    SpaceshipInput input;
};
void Describe(engine::TypeBuilder<Spaceship::ThrustersType>& type);
