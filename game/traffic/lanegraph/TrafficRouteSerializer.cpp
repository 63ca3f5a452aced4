/*
 * Carries the routes and the switched-off lanes between a route container and the parameters of a
 * level element. Saving writes both lists, and loading replaces those that the level has and then
 * sets the lanes of the scene accordingly. Without a container, neither does more than the base
 * class.
 */
#include "game/traffic/lanegraph/TrafficRouteSerializer.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Find.h"
#include "game/traffic/lanegraph/TrafficLineGroup.h"
#include "game/traffic/lanegraph/TrafficRouteContainer.h"

namespace VorurazIvoz::Traffic_v2
{

void TrafficRouteSerializer::Describe(engine::TypeBuilder<TrafficRouteSerializer>& type)
{
    type.Base<LevelElement>().Field("routeContainer", &TrafficRouteSerializer::routeContainer);
}

engine::Ref<TrafficRouteContainer> TrafficRouteSerializer::RouteContainer() const
{
    return routeContainer != nullptr ? routeContainer : GetComponent<TrafficRouteContainer>();
}

void TrafficRouteSerializer::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    if (const engine::Ref<TrafficRouteContainer> container = RouteContainer())
    {
        elementParameters->Set("route", container->routes);
        elementParameters->Set("disabled", container->disabledGroups);
    }
}

void TrafficRouteSerializer::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    const engine::Ref<TrafficRouteContainer> container = RouteContainer();
    if (container == nullptr)
    {
        return;
    }
    // A level without this entry leaves the container's own routes in place; the same goes for the
    // disabled lanes below.
    if (elementParameters->Find("route") != nullptr)
    {
        container->routes = Parameter<std::vector<std::shared_ptr<TrafficRoute>>>("route");
    }
    if (elementParameters->Find("disabled") != nullptr)
    {
        container->disabledGroups = Parameter<std::vector<std::string>>("disabled");
    }
    // Done even if the level brought no list, so the container's own then applies. Lanes and
    // points of new routes are not looked up here; that takes CacheRoutes.
    for (const engine::Ref<TrafficLineGroup>& lane : engine::FindAll<TrafficLineGroup>())
    {
        lane->SetDisabled(container->IsDisabled(*lane));
    }
}

} // namespace VorurazIvoz::Traffic_v2
