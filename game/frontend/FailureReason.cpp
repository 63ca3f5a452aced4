#include "game/frontend/FailureReason.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "game/level/ComfortPoints.h"
#include "game/level/GameManager.h"
#include "game/mission/Flood.h"
#include "game/mission/ShipSinking.h"
#include "game/ui/displays/Label.h"
#include "game/vehicles/Vehicle.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Scoring::ComfortPoints;

namespace
{

bool HasShipSunk()
{
    const std::vector<engine::Ref<ShipSinking>> ships = engine::FindAll<ShipSinking>();
    return std::any_of(ships.begin(), ships.end(),
                       [](const auto& ship) { return ship->HasSunk(); });
}

bool HasFloodReached(const engine::Ref<Vehicle>& vehicle)
{
    const engine::Ref<Flood> flood = engine::Find<Flood>();
    return flood != nullptr && vehicle != nullptr &&
           flood->HasReached(vehicle->Transform().Position());
}

std::string Reason()
{
    GameManager& level = *GameManager::Instance();
    if (HasShipSunk())
    {
        return "The ship has sunk.";
    }
    if (HasFloodReached(level.Vehicle()))
    {
        return "The wave was faster.";
    }
    if (!level.IsInfiniteTime() && level.TimeLeft() == 0.0f)
    {
        return "The time is up.";
    }
    const engine::Ref<ComfortPoints> comfort = ComfortPoints::Instance();
    if (comfort != nullptr && comfort->currentPoints <= comfort->minPoints)
    {
        return "That was too rough!";
    }
    return "Not this time.";
}

} // namespace

void FailureReason::OnFirstFrame()
{
    GameManager::Instance()->GameFinished.Add(this, &FailureReason::HandleGameFinished);
}

void FailureReason::HandleGameFinished()
{
    GetComponent<Label>()->SetText(Reason());
}
