/*
 * Ties another boat to this one with a joint and watches whether the pair gets stuck. Connecting
 * shows the ropes, limits the player's throttle, moves the camera back and starts a routine that
 * slides the joint's connected anchor to its place over the following frames. While connected,
 * each late frame updates the ropes and adds up the time without progress; after more than three
 * seconds of it the level's crash handling starts. Disconnecting hides the ropes, frees the joint
 * and gives the full throttle range back.
 */
#include "game/boats/BoatTowing.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/ConfigurableJoint.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/boats/BoatController.h"
#include "game/boats/TowingRope.h"
#include "game/cameras/CameraSettingsManager.h"
#include "game/controls/PlayerInput.h"
#include "game/level/CrashHandling.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"
#include "game/vehicles/VehicleSettingsManager.h"

using VorurazIvoz::Gameplay::GameManager;

void BoatTowing::Describe(engine::TypeBuilder<BoatTowing>& type)
{
    type.Field("smoothSpeed", &BoatTowing::smoothSpeed)
        .Field("cameraPitch", &BoatTowing::cameraPitch)
        .Field("ropeMoldin", &BoatTowing::ropeMoldin)
        .Field("ropeConnectors", &BoatTowing::ropeConnectors);
}

void BoatTowing::OnCreate()
{
    joint = GetComponent<engine::ConfigurableJoint>();
}

void BoatTowing::ConnectBoat(engine::Rigidbody& target, engine::Transform& toAnchor)
{
    if (isConnected && targetAnchor != nullptr)
    {
        return;
    }
    ShowRopes(true);
    if (const engine::Ref<BoatController> boat = BoatController::Instance())
    {
        // With 0 as the lowest throttle the boat can't be driven astern into its tow.
        boat->LimitInput(0.0f, 0.5f);
    }
    LookAtBoth(target.Transform());
    targetAnchor = &toAnchor;
    // The joint takes hold where this boat already is, seen from the tow, so the connection begins
    // without a jerk. SmoothConnection reads this point as its start, so it has to be set before
    // the routine runs.
    const engine::Vector3 here = target.Transform().ToLocalPoint(Transform().Position());
    joint->SetConnectedAnchor(here);
    joint->SetAnchor({0.0f, here.y, 0.0f});
    joint->SetConnectedBody(&target);
    StopRoutine(activeSmooth);
    isConnected = true;
    activeSmooth = StartRoutine(SmoothConnection());
}

/// The camera stands as much further back as the tow is long.
void BoatTowing::LookAtBoth(const engine::Transform& tow) const
{
    using VorurazIvoz::VehicleSettings::VehicleSettingsManager;
    constexpr auto behind = VorurazIvoz::Cameras::RelativeCameraPosition::Back;
    const auto& settings = VehicleSettingsManager::Instance().CurrentVehicleSettings;
    if (cameraPitch == 0.0f || settings == nullptr ||
        settings->CameraSettings->Find(behind) == nullptr)
    {
        return;
    }
    // A copy, so that the vehicle's own settings keep their distance: 8 m there and a tow 12 m
    // away give 20 m here.
    VorurazIvoz::VehicleSettings::OutsideCameraSetting view =
        *settings->CameraSettings->Find(behind);
    view.Distance += Distance(tow.Position(), Transform().Position());
    view.PitchAngle = cameraPitch;
    view.Target = VorurazIvoz::VehicleSettings::CameraTarget::SensorBack;
    VorurazIvoz::Cameras::CameraSettingsManager::Instance().ForceCameraPosition(view);
}

void BoatTowing::ShowRopes(bool show)
{
    if (show && ropes.empty() && ropeMoldin != nullptr)
    {
        // Made at the first connection and kept for later ones, in the order of ropeConnectors;
        // OnLateFrame pairs the two by index.
        for (std::size_t i = 0; i < ropeConnectors.size(); ++i)
        {
            engine::SceneObject& rope = engine::Instantiate(*ropeMoldin, &Transform());
            rope.Transform().SetLocalPosition({});
            rope.Transform().SetLocalRotation({});
            ropes.push_back(rope.GetComponent<TowingRope>());
        }
    }
    for (const engine::Ref<TowingRope>& rope : ropes)
    {
        rope->Object().SetActive(show);
    }
}

engine::Routine BoatTowing::SmoothConnection()
{
    const engine::Vector3 start = joint->ConnectedAnchor();
    // Measured from the anchor's parent, so the anchor must be a direct child of the tow to fit
    // the joint's connected anchor.
    const engine::Vector3 end = targetAnchor->LocalPosition();
    // Takes about 1 / smoothSpeed seconds: 2 s at 0.5.
    for (float way = 0.0f; way < 1.0f; way += engine::Time::Delta() * smoothSpeed)
    {
        joint->SetConnectedAnchor(engine::Lerp(start, end, way));
        co_await engine::EndOfFrame();
    }
}

void BoatTowing::OnLateFrame()
{
    if (!isConnected || targetAnchor == nullptr)
    {
        return;
    }
    for (std::size_t i = 0; i < ropes.size(); ++i)
    {
        ropes[i]->UpdateJoints(*ropeConnectors[i], *targetAnchor);
    }
    NoticeWhenStuck();
}

/// With a tow nobody goes astern: who runs aground must go back in time.
void BoatTowing::NoticeWhenStuck()
{
    constexpr float rocking = 0.3f;  // m/s, by the waves
    constexpr float drift = 3.0f;    // m, by them too
    constexpr float patience = 3.0f; // s
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr || level->GameState() != VorurazIvoz::Gameplay::GameState::Playing)
    {
        stuckTime = 0.0f;
        return;
    }
    const float speed = level->Vehicle()->Velocity();
    const engine::Ref<BoatController> boat = BoatController::Instance();
    const engine::Vector3 place = Transform().Position();
    // The place is remembered because waves may lift the boat off the ground for a moment; within
    // 3 m of it the boat still counts as aground.
    if (boat != nullptr && boat->TouchesLand())
    {
        land = place;
    }
    const bool isAtLand = land.has_value() && Distance(*land, place) < drift;

    const PlayerInput& input = PlayerInput::Instance();
    // Away from land, braking to a standstill is ordinary driving, so there the brakes don't count
    // as an attempt to move.
    const bool wantsToMove = input.Throttle() >= 0.5f || (isAtLand && input.Brakes() >= 0.5f);
    if (!wantsToMove || speed > rocking)
    {
        stuckTime = 0.0f;
        return;
    }
    stuckTime += engine::Time::Delta();
    if (stuckTime > patience)
    {
        stuckTime = 0.0f;
        level->StartCrashHandlingProcess(CrashHandling::CrashContext::StuckCrash);
    }
}

void BoatTowing::Disconnect()
{
    if (!isConnected)
    {
        return;
    }
    ShowRopes(false);
    if (const engine::Ref<BoatController> boat = BoatController::Instance())
    {
        boat->LimitInput(-1.0f, 1.0f);
    }
    joint->SetConnectedBody(nullptr);
    isConnected = false;
    // Otherwise the routine would go on moving the anchor of a joint that holds nothing.
    StopRoutine(activeSmooth);
}
