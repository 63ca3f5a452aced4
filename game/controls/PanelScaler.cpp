/*
 * Scales a panel for the device and puts it at its edge of the screen. OnFirstFrame only
 * subscribes; the panel is placed by SetScales once a level loads or restarts or the steering
 * changes. A new screen size places it again, but not before one of these has done so first.
 */
#include "game/controls/PanelScaler.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/controls/SteeringButtonsControll.h"
#include "game/level/GameManager.h"
#include "game/performance/DevicePerformance.h"
#include "game/ui/placement/PlacementManager.h"

#include <algorithm>

void PanelScaler::QualityDeviceChange::Describe(engine::TypeBuilder<QualityDeviceChange>& type)
{
    type.Field("deviceType", &QualityDeviceChange::deviceType)
        .Field("Scale", &QualityDeviceChange::Scale)
        .Field("Margin", &QualityDeviceChange::Margin);
}

void PanelScaler::Describe(engine::TypeBuilder<PanelScaler>& type)
{
    type.Base<QualityLevelSwitch>()
        .Field("HookPanelTo", &PanelScaler::HookPanelTo)
        .Field("Margin", &PanelScaler::Margin)
        .Field("SetLocalPosition", &PanelScaler::SetLocalPosition)
        .Field("DevicesClass", &PanelScaler::DevicesClass)
        .Field("deviceIndentifier", &PanelScaler::deviceIndentifier);
}

void PanelScaler::OnFirstFrame()
{
    // The level and the steering are looked up this once, so they have to exist by the first frame
    // for their events to arrive here.
    if (const auto level = VorurazIvoz::Gameplay::GameManager::Instance())
    {
        level->GameRestart.Add(this, &PanelScaler::SetScales);
        level->LevelLoaded.Add(this, &PanelScaler::SetScales);
    }
    ScreenChangeHandler::ScreenSizeChanged.Add(this, &PanelScaler::HandleScreenSizeChanged);
    if (const engine::Ref<SteeringButtonsControll> steering = SteeringButtonsControll::Instance())
    {
        steering->SteeringTypeChanged.Add(this, &PanelScaler::HandleTypeChanged);
        steering->SteeringTypeSet.Add(this, &PanelScaler::HandleTypeChanged);
        steering->SteeringHandChanged.Add(this, &PanelScaler::HandleHandChanged);
    }
}

void PanelScaler::HandleScreenSizeChanged()
{
    if (wasPlaced)
    {
        SetScales();
    }
}

// May run any number of times: the scale is set, not multiplied, and a margin taken from the
// device's entry stays the same when it is taken again.
void PanelScaler::SetScales()
{
    wasPlaced = true;
    const Performance::iOSDeviceType device =
        Performance::DevicePerformance::Instance().DeviceType();
    // The first entry for a device wins. Without one the panel keeps its scale and margin.
    const auto own = std::ranges::find(DevicesClass, device, &QualityDeviceChange::deviceType);
    if (own != DevicesClass.end())
    {
        if (own->Scale > 0.0f && own->Scale != 1.0f)
        {
            Transform().SetLocalScale({own->Scale, own->Scale, 1.0f});
        }
        Margin = own->Margin;
        engine::LogInfo("panel setted with specific scale for " + deviceIndentifier);
    }
    // Read after the scale is set, because the panel is placed by the size of its box.
    const engine::Bounds bounds = GetComponent<engine::BoxCollider>()->Bounds();
    PlacementManager::Instance().SetScreenEdgePosition(HookPanelTo, Transform(), bounds, Margin,
                                                       SetLocalPosition);
}

void PanelScaler::InitFunctionalityParams(PerformanceFunctionality)
{
    // Devices have sizes here; a quality level comes from the publisher alone.
}
