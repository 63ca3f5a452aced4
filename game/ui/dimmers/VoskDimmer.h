#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Mesh;
class Renderer;
} // namespace engine
class MenuWindow;

/// Takes the colour that a window asks for, and its own again afterwards. Runs on while the game is
/// paused.
class VoskDimmer final : public engine::Component
{
public:
    struct DimHelperClass
    {
        std::string menuName;
        engine::Colour dimColor;
        bool goToDefaultOnMenuClose = true;

        static void Describe(engine::TypeBuilder<DimHelperClass>& type);
    };

    static void Describe(engine::TypeBuilder<VoskDimmer>& type);

    void OnCreate() override;
    void OnFirstFrame() override;

    engine::Colour defaultColor{0.0f, 0.0f, 0.0f, 0.0f};
    std::vector<DimHelperClass> menus;
    float animationTime = 0.25f; ///< s

private:
    const DimHelperClass* Find(const MenuWindow& menu) const;
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    void FadeTo(const engine::Colour& colour);
    engine::Routine Fade(engine::Colour colour);
    void Show(const engine::Colour& colour);

    engine::Colour shown;
    engine::RoutineHandle fade;
    engine::Ref<engine::Mesh> mesh;
    engine::Ref<engine::Renderer> renderer;
};
