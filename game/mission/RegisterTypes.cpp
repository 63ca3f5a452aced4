#include "game/mission/RegisterTypes.h"

#include "engine/core/TypeBuilder.h"
#include "game/mission/Checkpoint.h"
#include "game/mission/FBXWaypointVisual.h"
#include "game/mission/FrameVisual.h"
#include "game/mission/FrameVisualSquare.h"
#include "game/mission/LabeledWaypoint.h"
#include "game/mission/ParticleWaypointVisual.h"
#include "game/mission/ParticleWaypointVisualBuoy.h"
#include "game/mission/ParticleWaypointVisualCircle.h"
#include "game/mission/ParticleWaypointVisualColumn.h"
#include "game/mission/ParticleWaypointVisualLetter.h"
#include "game/mission/VehiclePlacement.h"
#include "game/mission/VehicleVisualPlacement.h"
#include "game/mission/Waypoint.h"
#include "game/mission/WaypointArrow.h"
#include "game/mission/WaypointGroup.h"
#include "game/mission/WaypointManager.h"

void RegisterMissionTypes(engine::TypeRegistry& types)
{
    constexpr std::string_view module = "Game";
    types.Add<LabeledWaypoint::Message>(module);
    types.Add<WaypointGroup::VisitMode>(module);
    types.Add<WaypointVisualType>(module);

    types.Add<Checkpoint>(module);
    types.Add<FBXWaypointVisual>(module);
    types.Add<FrameVisual>(module);
    types.Add<FrameVisualSquare>(module);
    types.Add<LabeledWaypoint>(module);
    types.Add<ParticleWaypointVisual>(module);
    types.Add<ParticleWaypointVisualBuoy>(module);
    types.Add<ParticleWaypointVisualCircle>(module);
    types.Add<ParticleWaypointVisualColumn>(module);
    types.Add<ParticleWaypointVisualLetter>(module);
    types.Add<VehiclePlacement>(module);
    types.Add<VehicleVisualPlacement>(module);
    types.Add<Waypoint>(module);
    types.Add<WaypointArrow>(module);
    types.Add<WaypointGroup>(module);
    types.Add<WaypointManager>(module);
}
