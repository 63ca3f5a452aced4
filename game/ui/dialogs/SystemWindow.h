#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Geometry.h"
#include "engine/input/InputLayer.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/TimeHold.h"
#include "game/ui/touch/TouchBlock.h"

/// Base of windows that a phone would show in front of the game. While one is open the game stands
/// still and takes neither touches nor keys.
class SystemWindow : public engine::Component
{
public:
    // The colours of the interface.
    static constexpr engine::Colour cream{0.992f, 0.961f, 0.894f, 1.0f};
    static constexpr engine::Colour ink{0.169f, 0.259f, 0.349f, 1.0f};
    static constexpr engine::Colour sun{0.969f, 0.780f, 0.290f, 1.0f};

    /// The only one of its kind, which lives in all scenes.
    template <class Window>
    static Window& Get(const std::string& name)
    {
        if (const engine::Ref<Window> window = engine::Find<Window>())
        {
            return *window;
        }
        engine::SceneObject& object = engine::SceneObject::Create(name);
        object.KeepAcrossScenes();
        return object.AddComponent<Window>();
    }

protected:
    explicit SystemWindow(int newGuiDepth)
        : guiDepth(newGuiDepth),
          keys(-static_cast<float>(newGuiDepth))
    {
    }

    /// All that there is to draw on.
    static engine::Rect WholeScreen();

    void HoldGame();
    void LetGameGoOn();

    const int guiDepth;      ///< far in front of all that the game shows itself
    engine::InputLayer keys; ///< while it holds the game

private:
    engine::TimeHold pause{"system window"};
    TouchBlock touches;
};
