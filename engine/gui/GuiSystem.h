#pragma once

#include "engine/core/Geometry.h"
#include "engine/scene/World.h"

#include <memory>
#include <optional>
#include <string_view>

namespace engine
{

class Component;

/// Runs the GUI passes of all components and draws what they declare. It comes after the rendering
/// in the world's systems. Without a window it does all but the drawing.
class GuiSystem final : public WorldSystem
{
public:
    GuiSystem();
    ~GuiSystem() override;

    void Draw() override;

    /// Where the control with this text was in the last frame, in pixels from the top left; for
    /// tests that press it.
    std::optional<Rect> FindControl(std::string_view text) const;

    /// See Gui::IsControlActive; false where there is no GUI.
    static bool IsControlActive();

    /// See Gui::SetAutomaticLayout.
    static void SetAutomaticLayout(Component& component, bool on);

private:
    class Implementation;

    std::unique_ptr<Implementation> implementation;
};

} // namespace engine
