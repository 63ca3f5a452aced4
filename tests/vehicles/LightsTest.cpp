/*
 * Builds small cars and trucks from JSON, steps the scene frame by frame and reads the lights back
 * as a flare's brightness or a lamp material's "_Intensity". A material is provided before the
 * scene that names it, and the test keeps a reference to watch it. Input reaches the vehicles
 * through car fields, the shared PlayerInput, a button or a direct call to EmergencyLights.
 * PlayerInput, Time and EmergencyLights are reached without going through the scene, so a test has
 * to set what it needs of them before it steps.
 */
#include "engine/carphysics/Drivetrain.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/render/LensFlare.h"
#include "engine/render/Material.h"
#include "game/controls/PlayerInput.h"
#include "game/ui/buttons/SwitchButton.h"
#include "game/vehicles/Car.h"
#include "game/vehicles/EmergencyLights.h"
#include "game/vehicles/VehicleEffects.h"
#include "tests/support/GameScene.h"

#include <gtest/gtest.h>

using namespace engine;
using Mode = EmergencyLights::EmergencyLightMode;

namespace
{

/// A lamp's glass, for the scenes that name it.
Material& ProvideLamp(const char* name)
{
    // Resources takes the material over with the unique_ptr, so the caller holds a plain reference
    // and must not delete it.
    return *Resources::Provide<Material>(name, std::make_unique<Material>("Lamp"));
}

// The 2 is the full brightness that the car's flares are measured against below; the text is
// spliced into the JSON of several scenes.
const std::string flare = R"({"type": "LensFlare", "brightness": 2})";

} // namespace

TEST(CarLights, BlinkersFinishWhatTheyHaveBegun)
{
    ProvideLamp("left");
    const Material& right = ProvideLamp("right");
    GameScene scene(
        R"({"name": "Car", "components": [{"type": "Rigidbody"}, {"type": "Car", "FrontLights": 2},
            {"type": "CarLights", "materialLeft": "left", "materialRight": "right", "leftFlares": ["Left"], "frontFlares": ["Front"]}],
         "children": [{"name": "Left", "components": [)" +
        flare + R"(]}, {"name": "Front", "components": [)" + flare + "]}]}");
    Car& car = scene.Get<Car>("Car");
    const LensFlare& left = scene.Get<LensFlare>("Left");
    scene.Step(5);
    car.LeftBlinkers = true;
    // With the five steps before it, this makes fifty frames in which the switched-on blinker must
    // still be dark.
    scene.Step(45);
    EXPECT_EQ(left.brightness, 0.0f) << "they begin when the cycle does";

    // The highest value of sixty frames is kept, so the check does not depend on which frame the
    // peak falls in.
    float brightest = 0;
    for (int frame = 0; frame < 60; ++frame)
    {
        scene.Step();
        brightest = std::max(brightest, left.brightness);
        if (frame == 15)
        {
            // Switched off after sixteen of the sixty frames, the blinker must nevertheless have
            // reached its full 2 in that time.
            car.LeftBlinkers = false;
        }
    }
    EXPECT_NEAR(brightest, 2.0f, 0.01f);
    EXPECT_EQ(right.Float("_Intensity"), 0.0f);
    // Another sixty frames leave time for a second flash, which must not come; the front flare,
    // which no blinker governs, keeps its 2.
    scene.Step(60);
    EXPECT_EQ(left.brightness, 0.0f);
    EXPECT_NEAR(scene.Get<LensFlare>("Front").brightness, 2.0f, 0.01f) << "full headlights";
}

TEST(BrakeLights, ShineAsQuicklyInSlowMotion)
{
    const Material& lamp = ProvideLamp("brake");
    GameScene scene(R"({"name": "Car", "components": [{"type": "Rigidbody"}, {"type": "Drivetrain"},
            {"type": "TouchScreenCarController"}, {"type": "BrakeLights", "brakeLights": "brake"}]})");
    // The lamp never goes quite dark here: it rests at 0.01, and full brakes add 1 to that, which
    // gives the 1.01 below.
    EXPECT_NEAR(lamp.Float("_Intensity"), 0.01f, 1e-4f);
    PlayerInput::Instance().UseRemote = true;
    PlayerInput::Instance().remoteBrakes = 1.0f;
    // Half speed must not slow the lamp: a rise that ran on scaled time would have only half as
    // much of it in these ten steps.
    Time::SetScale(0.5f);
    scene.Step(10);
    EXPECT_NEAR(lamp.Float("_Intensity"), 1.01f, 1e-3f);
    PlayerInput::Instance().remoteBrakes = 0.0f;
    scene.Step(10);
    EXPECT_NEAR(lamp.Float("_Intensity"), 0.01f, 1e-3f);
}

TEST(BrakeLights, LightTheWayBackInReverseGear)
{
    const Material& lamp = ProvideLamp("back");
    GameScene scene(R"({"name": "Car", "components": [{"type": "Rigidbody"}, {"type": "Drivetrain"},
            {"type": "TouchScreenCarController"}, {"type": "BrakeLights", "reverseLights": "back"}]})");
    auto& drivetrain = scene.Get<carphysics::Drivetrain>("Car");
    drivetrain.gear = drivetrain.firstReverse;
    scene.Step();
    EXPECT_EQ(lamp.Float("_Intensity"), 1.0f);
    // Gears are plain indices, and the one two above firstReverse no longer counts as reverse, so
    // a single step must put the lamp out.
    drivetrain.gear = drivetrain.firstReverse + 2;
    scene.Step();
    EXPECT_EQ(lamp.Float("_Intensity"), 0.0f);
}

TEST(EmergencyLights, BeginInThePatternOfTheirMode)
{
    // One mode and what four lights should show in it at a full brightness of 2; the light's
    // number indexes the vector, so it needs four entries.
    struct Pattern
    {
        Mode mode;
        std::vector<float> brightness;
    };
    // LinearIncrease is 2 * light / 4, so light 3 gets 1.5, and LinearDecrease is what that leaves
    // of 2. SquaredDecrease peaks at light 2 and falls with the square of the distance: light 1
    // gets 2 * (1 - 0.25) = 1.5 and light 0 nothing.
    for (const Pattern& pattern :
         {Pattern{Mode::None, {0, 0, 0, 0}}, Pattern{Mode::LinearIncrease, {0, 0.5f, 1, 1.5f}},
          Pattern{Mode::LinearDecrease, {2, 1.5f, 1, 0.5f}},
          Pattern{Mode::SquaredDecrease, {0, 1.5f, 2, 1.5f}}, Pattern{Mode::Sinusoid, {0, 2, 0, 2}},
          Pattern{Mode::Cosinusoid, {2, 0, 2, 0}}, Pattern{Mode::AlwaysOn, {2, 2, 2, 2}}})
    {
        for (int light = 0; light < 4; ++light)
        {
            EXPECT_FLOAT_EQ(EmergencyLights::GetBrightnessValue(light, pattern.mode, 4, 2.0f),
                            pattern.brightness[static_cast<std::size_t>(light)])
                << static_cast<int>(pattern.mode) << " " << light;
        }
    }
}

TEST(EmergencyLights, FlashInTurnUntilTheyAreSwitchedOff)
{
    // The component lists no flares of its own here; the two on the truck's children have to be
    // found and driven by it.
    GameScene scene(
        R"({"name": "Truck", "components": [{"type": "EmergencyLights", "lightsMode": "Sinusoid", "flashSpeed": 5}],
        "children": [{"name": "A", "components": [)" +
        flare + R"(]}, {"name": "B", "components": [)" + flare + "]}]}");
    const LensFlare& a = scene.Get<LensFlare>("A");
    const LensFlare& b = scene.Get<LensFlare>("B");
    EXPECT_EQ(a.brightness + b.brightness, 0.0f);

    EmergencyLights::Instance()->SwitchEmergencyLights(true);
    // The pattern shows at once, before any step. The level is the component's and not the
    // flare's: B was made with 2 and stands at 1.
    EXPECT_EQ(b.brightness, 1.0f);
    // Eleven steps are enough for the two to change places, as they flash in opposite phase.
    scene.Step(11);
    EXPECT_GT(a.brightness, 0.8f);
    EXPECT_LT(b.brightness, 0.2f);

    // Called without an argument while the lights are on, this puts them out, again with no step
    // in between.
    EmergencyLights::Instance()->SwitchEmergencyLights();
    EXPECT_EQ(a.brightness + b.brightness, 0.0f);
}

TEST(Siren, ChangesItsColourUntilTheLevelIsRestarted)
{
    const Material& lamp = ProvideLamp("lamp");
    GameScene scene(
        R"({"name": "Truck", "components": [{"type": "Siren", "signalLightMat": "lamp", "light": "Glow"}],
                        "children": [{"name": "Glow", "active": false}]},
        {"name": "Button", "components": [{"type": "SwitchButton"}, {"type": "ToggleSirenCommand"}]})");
    // The test works the siren through the button alone, so ToggleSirenCommand has to pass on each
    // change of its state.
    SwitchButton& button = scene.Get<SwitchButton>("Button");
    button.SetState(true);
    EXPECT_GT(lamp.Float("_Intensity"), 0.0f);
    EXPECT_NE(FindObject("Truck/Glow"), nullptr);
    // The lamp is blue after twenty steps and has lost its blue after forty, so both ends of the
    // colour change are seen.
    scene.Step(20);
    EXPECT_GT(lamp.Colour().b, 0.9f);
    scene.Step(20);
    EXPECT_LT(lamp.Colour().b, 0.1f);

    scene.Level().GameRestart();
    EXPECT_FALSE(button.State());
    EXPECT_EQ(lamp.Float("_Intensity"), 0.0f);

    // The siren must be on again here, or the checks after VehicleLoaded would pass on what
    // GameRestart left behind.
    button.SetState(true);
    scene.Level().VehicleLoaded(); // another level in the same place
    EXPECT_FALSE(button.State());
    EXPECT_EQ(lamp.Float("_Intensity"), 0.0f);
}

TEST(VehicleEffects, SparksFlyOnceInOnePlaceAndTakeTurns)
{
    // Nothing plays on creation, so IsPlaying can only become true through a hit.
    const std::string sparks =
        R"({"type": "ParticleSystem", "playOnCreate": false, "isLooping": false, "duration": 5})";
    GameScene scene(R"({"name": "Car", "components": [{"type": "Rigidbody"}, {"type": "Car"},
            {"type": "VehicleEffectsManager", "vehicle": ".", "collisionEffect": ["A", "B"]}],
         "children": [{"name": "A", "components": [)" +
                    sparks + R"(]}, {"name": "B", "components": [)" + sparks + "]}]}");
    // Raises the car's collision event directly with one contact at x, so no physics is needed,
    // then lets five steps pass before the next hit.
    const auto hit = [&](float x) {
        Collision collision;
        collision.contacts = {{{x, 0, 0}, Vector3::Up(), {}, {}}};
        scene.Get<Car>("Car").VehicleCollision(collision);
        scene.Step(5);
    };
    const ParticleSystem& a = scene.Get<ParticleSystem>("A");
    const ParticleSystem& b = scene.Get<ParticleSystem>("B");
    hit(1);
    EXPECT_TRUE(a.IsPlaying());
    // This is 0.3 m from the first hit and five steps after it, so it must be dropped without
    // using up B's turn.
    hit(1.3f);
    EXPECT_FALSE(b.IsPlaying()) << "too near, too soon";
    // At 2 m from the sparks at 1 the hit counts although it comes soon, and the second system
    // takes it.
    hit(3);
    EXPECT_TRUE(b.IsPlaying());
    scene.Step(10);
    hit(1);
    EXPECT_NEAR(a.Transform().Position().x, 1, 1e-4f);
}
