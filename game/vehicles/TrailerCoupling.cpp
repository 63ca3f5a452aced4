/*
 * Waits until the level has loaded, then hangs the trailer on a Vehicle found in the scene. Couple
 * moves the trailer so that the joint's anchor meets the tow bar, takes away its motion, and only
 * then connects the joint, which so starts with no gap to pull shut.
 */
#include "game/vehicles/TrailerCoupling.h"

#include "engine/carphysics/CarController.h"
#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/ConfigurableJoint.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/LevelDataManager.h"
#include "game/vehicles/Vehicle.h"

void TrailerCoupling::Describe(engine::TypeBuilder<TrailerCoupling>& type)
{
    type.Needs<engine::ConfigurableJoint>()
        .Field("towBar", &TrailerCoupling::towBar)
        .Field("maxReverseSpeed", &TrailerCoupling::maxReverseSpeed);
}

void TrailerCoupling::OnCreate()
{
    LevelDataManager::Instance().LevelLoadingFinished.Add(
        this, &TrailerCoupling::HandleLevelLoadingFinished);
}

void TrailerCoupling::HandleLevelLoadingFinished()
{
    if (const engine::Ref<Vehicle> vehicle = engine::Find<Vehicle>())
    {
        Couple(*vehicle);
    }
}

void TrailerCoupling::Couple(Vehicle& vehicle)
{
    const engine::Ref<engine::Transform> bar = vehicle.Transform().FindChild(towBar);
    if (bar == nullptr)
    {
        engine::LogWarning(vehicle.Name() + " has no " + towBar + " for " + Name());
        return;
    }
    const engine::Ref<engine::ConfigurableJoint> joint = GetComponent<engine::ConfigurableJoint>();
    const engine::Quaternion rotation = vehicle.Transform().Rotation();
    // The trailer becomes a sibling of the vehicle, not its child, so the vehicle's transform does
    // not carry it along and it can swing on the joint.
    Transform().SetParent(vehicle.Transform().Parent().Get());
    // Taking the turned anchor off the bar's position puts the anchor on the bar: without
    // rotation, a bar at z = 10 and an anchor at z = 3 place the trailer at z = 7.
    Transform().SetPose(bar->Position() - rotation * joint->Anchor(), rotation);
    const engine::Ref<engine::Rigidbody> body = GetComponent<engine::Rigidbody>();
    body->SetVelocity({});
    body->SetAngularVelocity({});
    joint->SetConnectedAnchor(bar->LocalPosition());
    joint->SetConnectedBody(vehicle.Rigidbody());
    if (const auto driver = vehicle.GetComponent<carphysics::CarController>())
    {
        // The lower limit wins: with the default of 3, a vehicle that allows 8 drops to 3, and one
        // that allows 2 keeps it.
        driver->maxReverseSpeed = std::min(driver->maxReverseSpeed, maxReverseSpeed);
    }
}
