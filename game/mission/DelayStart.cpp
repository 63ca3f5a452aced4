/*
 * Runs the start lights: the car is locked when it has loaded, and a countdown that begins with
 * the loaded level sets it free. HandleVehicleLoaded stores the car and resets the lights, and
 * WaitForStart then works on both, so the vehicle has to be reported before the level. Both
 * handlers stop an earlier countdown, as it would otherwise unlock the car of the new run too
 * soon.
 */
#include "game/mission/DelayStart.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/sprites/SpriteFont.h"
#include "game/controls/PlayerInput.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;

void DelayStart::Describe(engine::TypeBuilder<DelayStart>& type)
{
    type.Field("number", &DelayStart::number)
        .Field("timeToStart", &DelayStart::timeToStart)
        .Field("RedLights", &DelayStart::RedLights)
        .Field("GreenLights", &DelayStart::GreenLights)
        .Field("LightFrames", &DelayStart::LightFrames)
        .Field("redCol", &DelayStart::redCol)
        .Field("greenCol", &DelayStart::greenCol);
}

void DelayStart::OnCreate()
{
    number->SetText("");
    if (const engine::Ref<GameManager> level = GameManager::Instance())
    {
        level->VehicleLoaded.Add(this, &DelayStart::HandleVehicleLoaded);
        level->LevelLoaded.Add(this, &DelayStart::HandleLevelLoaded);
    }
}

void DelayStart::HandleVehicleLoaded()
{
    StopRoutine(countdown); // of the run before
    car = GameManager::Instance()->Vehicle();
    car->SetCanDrive(false);
    Switch(RedLights, true);
    Switch(GreenLights, false);
    Switch(LightFrames, true);
}

void DelayStart::HandleLevelLoaded()
{
    StopRoutine(countdown);
    countdown = StartRoutine(WaitForStart());
}

// With timeToStart at 3 the number stays blank for a second, then 3, 2 and 1 show for a second
// each; the car is free after 4 s and the lights go off after 5 s.
engine::Routine DelayStart::WaitForStart()
{
    const engine::Seconds beat(1.0);
    ShowNumber("", redCol);
    co_await beat;
    for (int left = timeToStart; left >= 1; --left)
    {
        ShowNumber(std::to_string(left), redCol);
        // The lights go out from the back of the list: number 3 darkens index 2. There must be at
        // least timeToStart red lights, or at() throws.
        RedLights.at(static_cast<std::size_t>(left) - 1)->SetActive(false);
        co_await beat;
    }
    ShowNumber("GO!", greenCol);
    Switch(GreenLights, true);
    if (car != nullptr)
    {
        car->SetCanDrive(true);
        PlayerInput::Instance().GearUp(); // also for who has been on the throttle all the time
    }
    co_await beat;
    ShowNumber("", greenCol);
    Switch(GreenLights, false);
    Switch(LightFrames, false);
}

void DelayStart::ShowNumber(const std::string& text, const engine::Colour& colour)
{
    number->SetTopColour(colour);
    number->SetBottomColour(colour);
    number->SetText(text);
}

void DelayStart::Switch(const Lights& lights, bool on)
{
    for (const engine::Ref<engine::SceneObject>& light : lights)
    {
        light->SetActive(on);
    }
}
