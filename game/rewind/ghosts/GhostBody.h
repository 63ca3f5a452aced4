#pragma once

#include "engine/core/Ref.h"
#include "game/level/VehicleType.h"

namespace PellorGhost
{

class GhostPlayer;

/// Makes a ghost that looks like one of the game's vehicles, and that nothing touches. One sees
/// through it, unless it is solid. Null when there is no such vehicle.
engine::Ref<GhostPlayer> BuildGhost(VehicleType vehicle, bool isSolid);

} // namespace PellorGhost
