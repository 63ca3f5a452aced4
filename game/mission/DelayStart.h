#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"

#include <vector>

namespace engine
{
class SpriteFont;
}
class Vehicle;

/// Start lights: count down after the level has loaded, and let the car drive at the end.
class DelayStart final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DelayStart>& type);

    void OnCreate() override;

private:
    using Lights = std::vector<engine::Ref<engine::SceneObject>>;

    void HandleVehicleLoaded();
    void HandleLevelLoaded();
    engine::Routine WaitForStart();
    void ShowNumber(const std::string& text, const engine::Colour& colour);
    static void Switch(const Lights& lights, bool on);

    engine::Ref<engine::SpriteFont> number;
    int timeToStart = 3; ///< the first number, and how many red lights there are
    Lights RedLights;
    Lights GreenLights;
    Lights LightFrames; ///< their housings
    engine::Colour redCol{1.0f, 0.0f, 0.0f, 1.0f};
    engine::Colour greenCol{0.0f, 1.0f, 0.0f, 1.0f};

    engine::Ref<Vehicle> car;
    engine::RoutineHandle countdown;
};
