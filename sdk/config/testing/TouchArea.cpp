/*
 * Checks on each frame whether a touch ended inside the monitored area and, if so, fires the
 * event, once for each such finger.
 */
#include "sdk/config/testing/TouchArea.h"

#include "engine/core/TypeBuilder.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "sdk/config/ZQLogger.h"

using namespace engine;

void TouchArea::Describe(TypeBuilder<TouchArea>&) {}

void TouchArea::OnFrame()
{
    // The mouse counts as a finger here.
    for (const Touch& touch : Input::Touches())
    {
        if (touch.phase == TouchPhase::Ended)
        {
            ReportRelease(touch.position);
        }
    }
}

void TouchArea::ReportRelease(const Vector2& screenPosition)
{
    const auto height = static_cast<float>(Screen::Height());
    // Touches count from the bottom and the area from the top: at height 800, y = 700 becomes 100.
    if (monitoredArea.Contains({screenPosition.x, height - screenPosition.y}))
    {
        ZQLogger::Info(LogPriority::Low, "Touch up on ", Name());
        AreaTouchUpEvent();
    }
}
