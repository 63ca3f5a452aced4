#pragma once

#include "sdk/ui/UtilPMGUI.h"

namespace engine
{
class Material;
}

namespace VorurazIvoz
{

/// Small functions that the whole game calls: those of the SDK, and some of its own.
class Util : public UtilPMGUI
{
public:
    /// Whether the device has no more memory than this, MB. One that doesn't say has enough.
    static bool IsLoMemory(int memory);

    static bool IsScreenHD();
    static bool IsScreenBig();

    /// The first digit of the version on such a device; 0 on all others.
    static float GetiOSVersion();

    /// The box in the world around the skinned meshes of an object and all below it.
    static engine::Bounds CalculateObjectBoundsSR(const engine::SceneObject& object);
    static engine::Bounds CalculateObjectBoundsSR(const Renderers& renderers);

    /// Draws a material when its mode wants it: solid, cut out, faded or transparent.
    static void setBackStandardShaderRenderQueue(engine::Material& material);
};

} // namespace VorurazIvoz
