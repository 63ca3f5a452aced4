/*
 * Hooks a panel to an edge of the screen by the bounds of its box collider. OnFirstFrame places
 * nothing itself: it ties SetScales to the restart and loading of levels and, through two small
 * handlers, to changes of the steering type and hand.
 */
#include "game/ui/placement/PanelScaler.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "game/controls/SteeringButtonsControll.h"
#include "game/level/GameManager.h"
#include "game/ui/placement/PlacementManager.h"

void PanelScaler::Describe(engine::TypeBuilder<PanelScaler>& type)
{
    type.Field("HookPanelTo", &PanelScaler::HookPanelTo)
        .Field("Margin", &PanelScaler::Margin)
        .Field("SetLocalPosition", &PanelScaler::SetLocalPosition);
}

void PanelScaler::OnFirstFrame()
{
    // Either source of events may be absent; the other is still connected.
    if (const auto level = VorurazIvoz::Gameplay::GameManager::Instance())
    {
        level->GameRestart.Add(this, &PanelScaler::SetScales);
        level->LevelLoaded.Add(this, &PanelScaler::SetScales);
    }
    if (const engine::Ref<SteeringButtonsControll> steering = SteeringButtonsControll::Instance())
    {
        steering->SteeringTypeChanged.Add(this, &PanelScaler::HandleTypeChanged);
        steering->SteeringTypeSet.Add(this, &PanelScaler::HandleTypeChanged);
        steering->SteeringHandChanged.Add(this, &PanelScaler::HandleHandChanged);
    }
}

void PanelScaler::SetScales()
{
    // The bounds move with the panel, so they are read anew for each placement instead of being
    // kept.
    const engine::Bounds bounds = GetComponent<engine::BoxCollider>()->Bounds();
    PlacementManager::Instance().SetScreenEdgePosition(HookPanelTo, Transform(), bounds, Margin,
                                                       SetLocalPosition);
}
