/*
 * Writes a line about the cause of a loss on the label of the same object when the level fires
 * GameFinished. Reason() asks the mission's parts, then the clock, then the comfort points, and
 * falls back to a general line. The result of the level is not looked at here.
 */
#include "game/frontend/FailureReason.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "game/level/ComfortPoints.h"
#include "game/level/GameManager.h"
#include "game/mission/Flood.h"
#include "game/mission/ShipSinking.h"
#include "game/mission/finishes/FollowVehicleFinish.h"
#include "game/ui/displays/Label.h"

#include <algorithm>

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Levels::FollowVehicleFinish;
using VorurazIvoz::Scoring::ComfortPoints;

namespace
{

bool HasShipSunk()
{
    const std::vector<engine::Ref<ShipSinking>> ships = engine::FindAll<ShipSinking>();
    return std::any_of(ships.begin(), ships.end(),
                       [](const auto& ship) { return ship->HasSunk(); });
}

// The first cause that holds wins, so the order matters: if the ship has sunk and the time is up
// as well, the ship is named.
std::string Reason()
{
    if (HasShipSunk())
    {
        return "The ship has sunk.";
    }
    if (Flood::HasCaughtPlayer())
    {
        return "The wave was faster.";
    }
    const auto chase = engine::Find<FollowVehicleFinish>();
    // A level may have no vehicle to follow, and an empty text means that the chase was not what
    // failed.
    if (chase != nullptr && !chase->WhyLost().empty())
    {
        return chase->WhyLost();
    }
    GameManager& level = *GameManager::Instance();
    // Without a time limit the clock is no cause, whatever is left on it.
    if (!level.IsInfiniteTime() && level.TimeLeft() == 0.0f)
    {
        return "The time is up.";
    }
    const engine::Ref<ComfortPoints> comfort = ComfortPoints::Instance();
    // Reaching the minimum already counts, not just falling below it.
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
