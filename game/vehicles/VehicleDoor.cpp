/*
 * Turns the object a little each frame towards its open or shut angle, as the shared door command
 * says, starting from the rotation stored in OnCreate.
 */
#include "game/vehicles/VehicleDoor.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/controls/VehicleCommands.h"

void VehicleDoor::Describe(engine::TypeBuilder<VehicleDoor>& type)
{
    type.Field("openAngle", &VehicleDoor::openAngle).Field("time", &VehicleDoor::time);
}

void VehicleDoor::OnCreate()
{
    shut = Transform().LocalRotation();
}

void VehicleDoor::OnFrame()
{
    const engine::Ref<ChangeDoorCommand> doors = ChangeDoorCommand::Instance();
    // Without a command the door goes shut.
    const float target = doors != nullptr && doors->DoorsOpened ? openAngle : 0.0f;
    if (angle != target)
    {
        // Speed follows from the whole swing: 100 degrees in 0.7 s is about 143 degrees per
        // second, or 2.4 in a frame of 1/60 s. The absolute value keeps the step positive for
        // doors with a negative openAngle.
        const float change = std::abs(openAngle) / time * engine::Time::Delta();
        angle = engine::MoveTowards(angle, target, change);
        Transform().SetLocalRotation(shut * engine::Quaternion::Euler(0.0f, angle, 0.0f));
    }
}
