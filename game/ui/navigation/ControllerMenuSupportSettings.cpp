/*
 * Holds, by the name of a menu, the button where navigation begins and the buttons it leaves out,
 * and loads them from a settings resource.
 */
#include "game/ui/navigation/ControllerMenuSupportSettings.h"

#include "engine/core/TypeBuilder.h"

#include <algorithm>

void MenuConfiguration::Describe(engine::TypeBuilder<MenuConfiguration>& type)
{
    type.Field("menuName", &MenuConfiguration::menuName)
        .Field("defaultButtonName", &MenuConfiguration::defaultButtonName)
        .Field("ignoredButtons", &MenuConfiguration::ignoredButtons);
}

void ControllerMenuSupportSettings::Describe(
    engine::TypeBuilder<ControllerMenuSupportSettings>& type)
{
    type.Field("menuConfigurations", &ControllerMenuSupportSettings::menuConfigurations);
}

engine::Ref<ControllerMenuSupportSettings> ControllerMenuSupportSettings::Load()
{
    return LoadSettingsResource<ControllerMenuSupportSettings>("ControllerMenuSupportSettings",
                                                               "ControllerMenuSupport/");
}

const MenuConfiguration* ControllerMenuSupportSettings::Find(const std::string& menuName) const
{
    // Names must match exactly, and the first of several equal ones wins. The result points into
    // the vector, so it must not be kept across a change of menuConfigurations.
    const auto found =
        std::ranges::find(menuConfigurations, menuName, &MenuConfiguration::menuName);
    return found != menuConfigurations.end() ? &*found : nullptr;
}
