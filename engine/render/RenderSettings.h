#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"

#include <vector>

namespace engine
{

class Material;
class Texture;

/// How much light maps say: also where the light comes from, or not. Both look alike here; slow
/// devices choose the second.
enum class LightmapMode
{
    CombinedDirectional,
    NonDirectional
};
void Describe(TypeBuilder<LightmapMode>& type);

/// How the air and the light of the loaded scenes are.
struct RenderSettings
{
    /// Light from above, from the sides and from below.
    Colour ambientSky{0.62f, 0.70f, 0.80f, 1.0f};
    Colour ambientEquator{0.55f, 0.53f, 0.50f, 1.0f};
    Colour ambientGround{0.36f, 0.32f, 0.28f, 1.0f};

    Colour skyColour{0.36f, 0.60f, 0.86f, 1.0f}; ///< overhead; the horizon has the fog's

    /// Its "_Tint" and "_Exposure" colour sky and fog; null: nothing does.
    Ref<Material> skybox;

    bool hasFog = true;
    Colour fogColour{0.80f, 0.86f, 0.90f, 1.0f};
    float fogStart = 60.0f; ///< from here on things fade, m
    float fogEnd = 600.0f;  ///< and are gone here, m

    float waves = 1.0f; ///< how steep they are: 1 in a breeze, 0 on a calm lake

    std::vector<Ref<Texture>> lightmaps;
    LightmapMode lightmapMode = LightmapMode::CombinedDirectional;

    static RenderSettings& Current();

    static void Describe(TypeBuilder<RenderSettings>& type);
};

/// Brings a scene's render settings into force when the scene is loaded.
class SceneLighting final : public Component
{
public:
    RenderSettings settings;

    void OnEnable() override;

    static void Describe(TypeBuilder<SceneLighting>& type);
};

} // namespace engine
