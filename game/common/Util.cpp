/*
 * Answers questions about the device, and measures and sorts what is drawn, mostly by handing the
 * work to the SDK's functions in the base class.
 */
#include "game/common/Util.h"

#include "engine/core/Device.h"
#include "engine/render/Material.h"
#include "engine/render/SkinnedRenderer.h"
#include "engine/scene/SceneObject.h"

namespace VorurazIvoz
{

bool Util::IsLoMemory(int memory)
{
    const int present = engine::Device::Current().memorySize;
    // The limit itself counts as low: 1024 present against a limit of 1024 gives true.
    return present != 0 && present <= memory;
}

bool Util::IsScreenHD()
{
    return IsScreenLarger(1024, 768);
}

bool Util::IsScreenBig()
{
    return IsScreenLarger(1000, 700);
}

float Util::GetiOSVersion()
{
    // Turns a negative answer of the base class into 0, so that callers can compare versions
    // without a special case.
    return std::max(UtilPMGUI::GetiOSVersion(), 0.0f);
}

engine::Bounds Util::CalculateObjectBoundsSR(const engine::SceneObject& object)
{
    Renderers renderers;
    // The search takes in the children, so a body made of several skinned meshes gets one common
    // box.
    for (const auto& renderer : object.GetComponentsInChildren<engine::SkinnedRenderer>())
    {
        renderers.push_back(renderer);
    }
    return CalculateObjectBounds(renderers);
}

engine::Bounds Util::CalculateObjectBoundsSR(const Renderers& renderers)
{
    return CalculateObjectBounds(renderers);
}

void Util::setBackStandardShaderRenderQueue(engine::Material& material)
{
    static const engine::PropertyId modeProperty("_Mode");
    if (!material.HasProperty(modeProperty))
    {
        return;
    }
    const float mode = material.Float(modeProperty);
    // The mode is a number with a fraction, so it is compared with some tolerance: 1.95 still
    // counts as 2.
    const auto is = [mode](float value) { return std::abs(mode - value) < 0.1f; };
    if (is(1.0f) || is(3.0f))
    {
        material.SetRenderQueue(3000);
    }
    else
    {
        material.SetRenderQueue(is(2.0f) ? 2450 : 2000);
    }
}

} // namespace VorurazIvoz
