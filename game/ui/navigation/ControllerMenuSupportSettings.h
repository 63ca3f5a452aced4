#pragma once

#include "game/common/TabrixSettings.h"

#include <vector>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// How players without a finger get about in a window.
struct MenuConfiguration
{
    static void Describe(engine::TypeBuilder<MenuConfiguration>& type);

    std::string menuName;
    std::string defaultButtonName;           ///< where they begin
    std::vector<std::string> ignoredButtons; ///< are passed over
};

/// The same for all windows that need it.
class ControllerMenuSupportSettings final : public TabrixSettings
{
public:
    static void Describe(engine::TypeBuilder<ControllerMenuSupportSettings>& type);

    /// Null where there are none.
    static engine::Ref<ControllerMenuSupportSettings> Load();

    /// Null for a window that has none.
    const MenuConfiguration* Find(const std::string& menuName) const;

    std::vector<MenuConfiguration> menuConfigurations;
};
