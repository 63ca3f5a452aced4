/*
 * Lets a tester change shadows, draw distance, vertical sync and the performance class while the
 * game runs. There are two ways in: sliders and methods for a canvas, and the window that Draw
 * fills; both end in the same methods, which write to QualitySettings and the cameras. The shadow
 * range and far distance are also kept in fields, so they can be put back or compared later. The
 * canvas and this component are switched on and off with TesterGUI.
 */
#include "game/devtools/DebugMode.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/CanvasControls.h"
#include "engine/gui/Gui.h"
#include "engine/render/Camera.h"
#include "engine/render/QualitySettings.h"
#include "engine/scene/SceneObject.h"
#include "game/performance/DevicePerformance.h"
#include "sdk/config/testing/TesterGUI.h"

#include <algorithm>

using namespace engine;

void DebugMode::Describe(TypeBuilder<DebugMode>& type)
{
    type.Base<PaxelWindow>()
        .Field("slider", &DebugMode::slider)
        .Field("cameraSlider", &DebugMode::cameraSlider)
        .Field("carCamera", &DebugMode::carCamera)
        .Field("interiorCamera", &DebugMode::interiorCamera)
        .Field("debugCanvas", &DebugMode::debugCanvas)
        .Method("ShadowToogle", &DebugMode::ShadowToogle)
        .Method("UpdateSkidmark", &DebugMode::UpdateSkidmark)
        .Method("ShadowRangeChange", &DebugMode::ShadowRangeChange)
        .Method("CameraVievChange", &DebugMode::CameraVievChange);
}

DebugMode::DebugMode()
{
    title = "Picture";
    screenRect = {20.0f, 20.0f, 420.0f, 370.0f};
}

void DebugMode::OnFirstFrame()
{
    TesterGUI::WasShownEvent.Add(this, &DebugMode::TesterGUIShown);
    // Called directly as well, because the event may have been raised before this object listened.
    TesterGUIShown();
    SetupCameraView();
    UpdateShadowSlider();
}

void DebugMode::OnFrame()
{
    // Something else has changed the car camera's distance, so the slider follows it. The exact
    // comparison works because one value is always copied from the other.
    if (carCamera != nullptr && carCamera->farDistance != cameraFarClipPlane)
    {
        SetupCameraView();
    }
}

void DebugMode::TesterGUIShown()
{
    if (debugCanvas != nullptr)
    {
        debugCanvas->SetActive(TesterGUI::WasShown);
        SetEnabled(TesterGUI::WasShown);
    }
}

void DebugMode::ShadowToogle()
{
    constexpr int withShadows = 4;
    constexpr int without = 5;
    shadowToogle = !shadowToogle;
    QualitySettings::SetLevel(shadowToogle ? withShadows : without);
    // Another level brings its own settings, so the distance has to be written again after
    // SetLevel.
    ShadowRange(shadowRange);
}

void DebugMode::ShadowRange(int range)
{
    // A range of 5 less a step of 10 ends at 0, not at -5. The range is kept while shadows are
    // off: 50 gives a distance of 0 then, and 50 again once they return.
    shadowRange = std::max(range, 0);
    QualitySettings::Current().shadowDistance =
        shadowToogle ? static_cast<float>(shadowRange) : 0.0f;
}

void DebugMode::UpdateSkidmark()
{
    // The flag holds what this call is to set, and is then turned for the next one: true sets
    // verticalSync to 1 and leaves false behind.
    QualitySettings::Current().verticalSync = showSkidmarks ? 1 : 0;
    showSkidmarks = !showSkidmarks;
}

// --- Sliders

void DebugMode::ShadowRangeChange()
{
    if (slider != nullptr)
    {
        ShadowRange(RoundToInt(slider->Value()));
    }
}

void DebugMode::UpdateShadowSlider()
{
    if (slider != nullptr)
    {
        slider->SetValue(static_cast<float>(shadowRange));
    }
}

void DebugMode::CameraVievChange()
{
    if (cameraSlider == nullptr)
    {
        return;
    }
    // The field is set along with the cameras, or OnFrame would take the change for one from
    // outside. A slider at 249.6 gives 250.
    cameraFarClipPlane = static_cast<float>(RoundToInt(cameraSlider->Value()));
    for (const Ref<Camera>& camera : {carCamera, interiorCamera})
    {
        if (camera != nullptr)
        {
            camera->farDistance = cameraFarClipPlane;
        }
    }
}

void DebugMode::SetupCameraView()
{
    if (carCamera != nullptr)
    {
        // The opposite way to CameraVievChange: here the camera decides and the slider follows.
        cameraFarClipPlane = carCamera->farDistance;
    }
    if (cameraSlider != nullptr)
    {
        cameraSlider->SetValue(cameraFarClipPlane);
    }
}

// --- The window

void DebugMode::DrawClasses() const
{
    using Performance::DevicePerformanceClass;
    Performance::DevicePerformance& device = Performance::DevicePerformance::Instance();
    const GuiRow row;
    for (const DevicePerformanceClass choice :
         {DevicePerformanceClass::Slow, DevicePerformanceClass::Medium_Fast,
          DevicePerformanceClass::Fast})
    {
        const bool isChosen = device.PerformanceClass() == choice;
        // Acts only on a click on a class that isn't chosen yet; a click on the chosen one changes
        // nothing, so the choice can't be cleared.
        if (Gui::Toggle(isChosen, NameOf(choice)) && !isChosen)
        {
            device.SetPerformanceClass(choice);
        }
    }
}

void DebugMode::Draw()
{
    DrawClasses();
    const QualitySettings::Level& level = QualitySettings::Current();
    Gui::Label(Format("Quality level {0}, {1}", QualitySettings::CurrentLevel(), level.name));
    if (const Ref<Camera> camera = Camera::Main())
    {
        Gui::Label(Format("Draw distance {0} m", RoundToInt(camera->farDistance)));
    }
    // The answer is only compared, since ShadowToogle turns the field itself.
    if (Gui::Toggle(shadowToogle, "Shadows") != shadowToogle)
    {
        ShadowToogle();
    }
    const bool waits = level.verticalSync > 0;
    if (Gui::Toggle(waits, "Frames wait for the screen") != waits)
    {
        // Sets the flag to the wanted state first, as it may not match the current level. If
        // frames wait now, it becomes false and UpdateSkidmark writes 0.
        showSkidmarks = !waits;
        UpdateSkidmark();
    }
    constexpr int step = 10; // m
    Gui::Label(Format("They reach {0} m", RoundToInt(level.shadowDistance)));
    const GuiRow row;
    if (Gui::Button("Nearer", {.width = 120.0f}))
    {
        ShadowRange(shadowRange - step);
    }
    if (Gui::Button("Farther", {.width = 120.0f}))
    {
        ShadowRange(shadowRange + step);
    }
}
