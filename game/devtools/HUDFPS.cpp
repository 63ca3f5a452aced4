/*
 * Averages the frame rate and shows it as coloured text. OnFrame adds up the rates of the frames,
 * the FPS routine turns the sum into a number at intervals of frequency and clears it, and Draw
 * shows that number until the next. followsConfiguration decides who starts the routine:
 * OnFirstFrame at once, or StartCounter when the configuration is ready or refreshed.
 */
#include "game/devtools/HUDFPS.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/render/Screen.h"
#include "game/online/PluginManagerUtil.h"
#include "game/online/RemoteParamName.h"
#include "game/startup/ApplicationInitialization.h"

#include <algorithm>

void HUDFPS::Describe(engine::TypeBuilder<HUDFPS>& type)
{
    type.Base<PaxelWindow>()
        .Field("followsConfiguration", &HUDFPS::followsConfiguration)
        .Field("frequency", &HUDFPS::frequency)
        .Field("nbDecimal", &HUDFPS::nbDecimal);
}

HUDFPS::HUDFPS()
{
    title.clear();
    screenRect = {static_cast<float>(engine::Screen::Width()) * 0.5f - 60.0f,
                  static_cast<float>(engine::Screen::Height()) - 60.0f, 120.0f, 50.0f};
}

void HUDFPS::OnFirstFrame()
{
    if (!followsConfiguration)
    {
        running = StartRoutine(FPS());
        return;
    }
    SetEnabled(false);
    ApplicationInitialization::Refresh.Add(this, &HUDFPS::StartCounter);
    ApplicationInitialization::WhenInitialized(this, &HUDFPS::StartCounter);
}

void HUDFPS::StartCounter()
{
    SetEnabled(PluginManagerUtil::GetRemoteParamBool(RemoteParamName::ENABLE_FPS));
    // Refresh can come again; without the stop, a second routine would clear the sums that the
    // first still needs.
    StopRoutine(running);
    if (Enabled())
    {
        running = StartRoutine(FPS());
    }
}

void HUDFPS::OnFrame()
{
    // A frame of no duration would divide by zero.
    if (const float seconds = engine::Time::UnscaledDelta(); seconds > 0.0f)
    {
        accum += 1.0f / seconds;
        ++frames;
    }
}

engine::Routine HUDFPS::FPS()
{
    while (true)
    {
        fps = frames > 0 ? accum / static_cast<float>(frames) : 0.0f;
        accum = 0.0f;
        frames = 0;
        co_await engine::Seconds(frequency);
    }
}

void HUDFPS::Draw()
{
    constexpr float good = 30.0f;
    constexpr float bearable = 10.0f;
    // ForCost takes low values as good, so all three are negated: 45 gives -45 <= -30, green; 20
    // gives yellow, and 5 red.
    engine::GuiStyle label = GUIStyles::ForCost(-fps, -good, -bearable);
    label.alignment = engine::GuiAlign::MiddleCentre;
    engine::Gui::Label({0.0f, 0.0f, screenRect.width, screenRect.height},
                       engine::ToFixedText(fps, std::clamp(nbDecimal, 0, 10)) + " FPS", label);
}
