/*
 * Shows as many occupied seats in the vehicle as there are people aboard. Each frame adds those
 * from the level's parameter to those picked up so far and switches the seats to match. The sum is
 * never stored, so it follows the evacuees and points whichever way they change.
 */
#include "game/mission/Passengers.h"

#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/mission/Evacuee.h"
#include "game/mission/PointsOfInterestManager.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;

namespace
{

/// Who waits beside a point of interest counts; else whoever was the point.
int PickedUp()
{
    const auto evacuees = engine::FindAll<Evacuee>();
    const auto points = PointsOfInterestManager::Instance();
    // A single evacuee in the scene is enough to leave the visited points out of the count, so
    // nobody is counted both as a person and as a point.
    if (evacuees.empty())
    {
        return points != nullptr ? points->visitedPoints() : 0;
    }
    return static_cast<int>(
        std::ranges::count_if(evacuees, [](const auto& one) { return one->HasComeAlong(); }));
}

} // namespace

void Passengers::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    ReadParameter("aboard", aboard);
}

void Passengers::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("aboard", aboard);
}

void Passengers::OnFrame()
{
    const engine::Ref<Vehicle> vehicle = GameManager::Instance()->Vehicle();
    const engine::Ref<engine::Transform> seats =
        vehicle != nullptr ? vehicle->Transform().FindChild("Passengers") : nullptr;
    if (seats == nullptr)
    {
        return;
    }
    const int taken = aboard + PickedUp();
    // Seats fill in child order: with 2 aboard and 1 picked up, seats 0 to 2 are shown and the
    // rest hidden. People beyond the last seat aren't shown.
    for (int seat = 0; seat < seats->ChildCount(); ++seat)
    {
        seats->Child(seat).Object().SetActive(seat < taken);
    }
}
