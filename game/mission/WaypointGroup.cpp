/*
 * Holds the settings of a route as a level element, so that they load and save with the level. It
 * announces itself to the waypoint manager on its first frame and takes itself off when destroyed;
 * both steps are skipped when there is no manager.
 */
#include "game/mission/WaypointGroup.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"
#include "game/mission/WaypointManager.h"

void Describe(engine::TypeBuilder<WaypointGroup::VisitMode>& type)
{
    using VisitMode = WaypointGroup::VisitMode;
    // The registered name is plain text and differs from the C++ spelling, so renaming the enum
    // does not change it.
    type.Name("WaypointGroup+VisitMode")
        .Value("OrderedRequireAll", VisitMode::OrderedRequireAll)
        .Value("OrderedAllowSkipping", VisitMode::OrderedAllowSkipping);
}

void WaypointGroup::Describe(engine::TypeBuilder<WaypointGroup>& type)
{
    type.Base<LevelElement>()
        .Field("id", &WaypointGroup::id)
        .Field("isClosed", &WaypointGroup::isClosed)
        .Field("showWaypointsAhead", &WaypointGroup::showWaypointsAhead)
        .Field("visitMode", &WaypointGroup::visitMode);
}

engine::Vector3 WaypointGroup::Center() const
{
    // The object's own position; unlike a waypoint, a group has no box to ask.
    return Transform().Position();
}

void WaypointGroup::OnFirstFrame()
{
    if (const engine::Ref<WaypointManager> route = WaypointManager::Instance())
    {
        route->RegisterGroup(*this);
    }
}

void WaypointGroup::OnDestroy()
{
    LevelElement::OnDestroy();
    if (const engine::Ref<WaypointManager> route = WaypointManager::Instance())
    {
        route->RemoveGroup(*this);
    }
}

void WaypointGroup::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    // The member id goes by the name groupID in the parameters.
    ReadParameter("groupID", id);
    ReadParameter("isClosed", isClosed);
    ReadParameter("showWaypointsAhead", showWaypointsAhead);
    ReadParameter("visitMode", visitMode);
}

void WaypointGroup::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    // The names must match those in ElementParametersLoaded, so a new setting needs a line in
    // both.
    elementParameters->Set("groupID", id);
    elementParameters->Set("isClosed", isClosed);
    elementParameters->Set("showWaypointsAhead", showWaypointsAhead);
    elementParameters->Set("visitMode", visitMode);
}
