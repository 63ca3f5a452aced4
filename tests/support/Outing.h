/*
 * Puts a vehicle of the game into a physics world and drives it through the remote inputs of
 * PlayerInput. Types and content are set up first, since loading scenes and vehicles relies on
 * them; then comes the ground, from a scene or from plain boxes, and last the vehicle. Driving
 * sets the inputs and steps the world by hand.
 */
#pragma once

#include "engine/RegisterTypes.h"
#include "engine/core/Log.h"
#include "engine/scene/Templates.h"
#include "game/RegisterTypes.h"
#include "game/boats/WaterSurface.h"
#include "game/controls/PlayerInput.h"
#include "game/vehicles/Vehicle.h"
#include "tests/support/GameContent.h"
#include "tests/support/PhysicsTestWorld.h"

#include <string>

/// One of the game's vehicles in one of its places, driven by the test.
class Outing : public PhysicsTestWorld
{
public:
    Outing(const std::string& scene, const std::string& vehicleName, const engine::Vector3& start,
           float heading)
    {
        UseGame();
        world.Scenes().Load(scene);
        Step();
        Bring(vehicleName, start, heading);
    }

    void Drive(double seconds, float throttle, float brakes, float steer = 0)
    {
        // The inputs stay as set after the call, until the next Drive or Bring.
        PlayerInput::Instance().remoteThrottle = throttle;
        PlayerInput::Instance().remoteBrakes = brakes;
        PlayerInput::Instance().remoteSteer = steer;
        // The cast drops any part of a frame left over.
        Step(static_cast<int>(seconds / frameLength));
    }

    // Replaces the current vehicle, if there is one. Two seconds of world time pass before it
    // returns, so the vehicle may no longer be exactly at the start.
    void Bring(const std::string& vehicleName, const engine::Vector3& start, float heading)
    {
        const engine::Ref<engine::SceneObject> original =
            engine::Templates::Load("Moldins/PerLevel/Vehicles/" + vehicleName + "/Normal/Car");
        if (vehicle != nullptr)
        {
            // The Vehicle component may sit below the top of its copy, so the whole tree goes, and
            // at once, before the new one is made.
            engine::DestroyNow(vehicle->Transform().Root().Object());
        }
        vehicle = engine::Instantiate(*original, start, engine::Quaternion::Euler(0, heading, 0))
                      .GetComponentInChildren<Vehicle>();
        PlayerInput::Instance().UseRemote = true;
        Drive(2, 0, 0); // it settles
    }

    engine::Vector3 Place() const { return vehicle->Transform().Position(); }
    float Lean() const { return Angle(vehicle->Transform().Up(), engine::Vector3::Up()); }

    engine::LogCapture log;
    engine::Ref<Vehicle> vehicle;

protected:
    // For worlds that build their own ground: they must call Bring before using the vehicle.
    Outing() { UseGame(); }

private:
    static void UseGame()
    {
        engine::RegisterEngineTypes();
        RegisterGameTypes();
        UseGameContent();
    }
};

/// A vehicle on an endless flat, on land or on water, heading along z.
class ProvingGround : public Outing
{
public:
    enum class Surface
    {
        Road,
        Water
    };

    ProvingGround(const std::string& vehicleName, Surface surface)
    {
        constexpr float extent = 12000.0f; // m
        constexpr float depth = 20.0f;
        const bool onRoad = surface == Surface::Road;
        // The position is the middle of the top: the water lies at 0, or 20 m down when there is a
        // road above it.
        engine::BoxCollider& sea = AddGround({0, onRoad ? -depth : 0, 0}, {extent, depth, extent});
        sea.Object().SetLayer(engine::Layers::Number("WaterSurface"));
        sea.Object().AddComponent<WaterSurface>();

        // Slabs, since rays meet a box less exactly the larger it is.
        constexpr int slabs = 8; // along each side
        constexpr float slab = extent / slabs;
        for (int index = 0; onRoad && index < slabs * slabs; ++index)
        {
            const auto middle = [](int place) {
                // Centres the grid on the origin: with slabs of 1500 m, places 0 and 7 have their
                // middles at -5250 and 5250, so the edges lie at 6000 either way.
                return (static_cast<float>(place) - (slabs - 1) * 0.5f) * slab;
            };
            AddGround({middle(index % slabs), 0, middle(index / slabs)}, {slab, 1, slab});
        }
        Step();
        Bring(vehicleName, {}, 0);
    }
};
