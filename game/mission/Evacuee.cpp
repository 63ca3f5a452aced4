#include "game/mission/Evacuee.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/mission/PointOfInterest.h"
#include "game/mission/PointsOfInterestManager.h"

#include <algorithm>

void Evacuee::Describe(engine::TypeBuilder<Evacuee>& type)
{
    type.Base<LevelElement>();
}

void Evacuee::OnFirstFrame()
{
    const engine::Ref<PointsOfInterestManager> manager = PointsOfInterestManager::Instance();
    if (manager == nullptr || !manager->POIAvalable())
    {
        return;
    }
    const auto distance = [this](const engine::Ref<PointOfInterest>& other) {
        return Distance(other->Transform().Position(), Transform().Position());
    };
    point = *std::ranges::min_element(manager->GetAllPoints(), {}, distance);
    manager->PointOfInterestVisited.Add(this, &Evacuee::HandleVisit);
}

void Evacuee::HandleVisit(PointOfInterest& visited)
{
    if (point == &visited)
    {
        Object().SetActive(!visited.IsVisited());
    }
}
