#include "game/economy/AdvertIconManager.h"

#include "engine/core/TypeBuilder.h"
#include "game/ui/placement/PlacementManager.h"
#include "sdk/core/PluginManager.h"

void Describe(engine::TypeBuilder<AdIconScreenVariant>& type)
{
    type.Value("Aspect_Any", AdIconScreenVariant::Aspect_Any)
        .Value("Aspect_16x9", AdIconScreenVariant::Aspect_16x9)
        .Value("Aspect_4x3", AdIconScreenVariant::Aspect_4x3)
        .Value("Aspect_21x9", AdIconScreenVariant::Aspect_21x9);
}

bool AdvertIconManager::IconsAvailable()
{
    return PluginManager::IsFunctionalityEnable(PMFunctionality::interactive_icons);
}

bool AdvertIconManager::ScreenVariantMatch(AdIconScreenVariant iconScreenVariant)
{
    constexpr float tolerance = 0.05f;
    const float aspect = static_cast<float>(PlacementManager::ScreenWidth()) /
                         static_cast<float>(PlacementManager::ScreenHeight());
    const AdIconScreenVariant screen =
        aspect >= 21.0f / 9.0f - tolerance   ? AdIconScreenVariant::Aspect_21x9
        : aspect >= 16.0f / 9.0f - tolerance ? AdIconScreenVariant::Aspect_16x9
                                             : AdIconScreenVariant::Aspect_4x3;
    return iconScreenVariant == AdIconScreenVariant::Aspect_Any || iconScreenVariant == screen;
}
