/*
 * Times a camera's drawing and shows the average and the latest time in milliseconds.
 * OnBeforeCamera notes the clock, OnAfterCamera stores the difference in a ring of 30 times, and
 * Draw reads that ring, so the two camera calls have to come in pairs. TreeMultiplicator adds
 * controls for trees and field of view below the same readout, so that their effect on the times
 * can be seen.
 */
#include "game/devtools/RenderTimeInMs.h"

#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/gui/Gui.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <numeric>

using namespace engine;

void RenderTimeInMs::Describe(TypeBuilder<RenderTimeInMs>& type)
{
    type.Base<PaxelWindow>();
}

RenderTimeInMs::RenderTimeInMs()
{
    title = "Drawing";
    screenRect = {20.0f, 20.0f, 330.0f, 160.0f};
}

void RenderTimeInMs::OnBeforeCamera(Camera&)
{
    intervalStart = Time::Real();
}

void RenderTimeInMs::OnAfterCamera(Camera&)
{
    intervalsEnds[index] = Time::Real() - intervalStart;
    index = (index + 1) % intervalsEnds.size();
}

void RenderTimeInMs::DrawTime(const std::string& label, double seconds) const
{
    const auto time = static_cast<float>(seconds * 1000.0);
    const GuiRow row({}, GuiSkin::Current().box);
    Gui::Label(label, {}, GUIStyles::NormalText());
    Gui::Label(ToFixedText(time, 2), {}, GUIStyles::ForCost(time, goodUpTo, bearableUpTo));
}

void RenderTimeInMs::Draw()
{
    // Places not yet filled hold 0 and count too, so the average climbs over the first 30
    // pictures.
    const double sum = std::accumulate(intervalsEnds.begin(), intervalsEnds.end(), 0.0);
    // index is the next place to fill, so the latest time lies one before it. The size is added
    // first because index is unsigned: at 0 this gives 29, where 0 - 1 would wrap round.
    const std::size_t last = (index + intervalsEnds.size() - 1) % intervalsEnds.size();
    DrawTime("AvgFrameTime (ms):", sum / static_cast<double>(intervalsEnds.size()));
    DrawTime("LastFrameTime (ms):", intervalsEnds[last]);
}

void TreeMultiplicator::Describe(TypeBuilder<TreeMultiplicator>& type)
{
    type.Base<RenderTimeInMs>()
        .Field("cam", &TreeMultiplicator::cam)
        .Field("lines", &TreeMultiplicator::lines);
}

TreeMultiplicator::TreeMultiplicator()
{
    goodUpTo = 16.0f;
    bearableUpTo = 20.0f;
    screenRect.height = 450.0f;
}

void TreeMultiplicator::Draw()
{
    RenderTimeInMs::Draw();
    // DrawTrees needs at least one line: with none, its clamp would get an upper bound of -1,
    // below the lower one.
    if (!lines.empty())
    {
        DrawTrees();
    }
    if (cam != nullptr)
    {
        DrawFieldOfView();
    }
}

void TreeMultiplicator::DrawTrees()
{
    const GuiOptions size{.width = static_cast<float>(Screen::Width()) / 10.0f,
                          .height = static_cast<float>(Screen::Height()) / 10.0f};
    const auto switchLine = [this](bool on, int step) {
        if (const Ref<SceneObject>& line = lines[static_cast<std::size_t>(currentIndex)])
        {
            line->SetActive(on);
        }
        currentIndex = std::clamp(currentIndex + step, 0, static_cast<int>(lines.size()) - 1);
    };
    const GuiColumn group({}, GuiSkin::Current().box);
    Gui::Label("Trees");
    const GuiRow row;
    if (Gui::Button("ADD", size))
    {
        switchLine(true, 1);
    }
    if (Gui::Button("REMOVE", size))
    {
        switchLine(false, -1);
    }
}

void TreeMultiplicator::DrawFieldOfView()
{
    constexpr float usual = 60.0f; // degrees
    const GuiOptions size{.width = static_cast<float>(Screen::Width()) / 10.0f,
                          .height = static_cast<float>(Screen::Height()) / 10.0f};
    const GuiColumn group({}, GuiSkin::Current().box);
    Gui::Label("FOV: " + ToText(cam->fieldOfView));
    {
        // The braces end the row before Reset, which therefore doesn't join the two buttons in it.
        const GuiRow row;
        cam->fieldOfView += Gui::RepeatButton("Add FOV", size) ? 1.0f : 0.0f;
        cam->fieldOfView -= Gui::RepeatButton("Subs FOV", size) ? 1.0f : 0.0f;
    }
    if (Gui::Button("Reset", {.height = size.height}))
    {
        cam->fieldOfView = usual;
    }
}
