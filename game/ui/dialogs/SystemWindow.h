#pragma once

#include "engine/core/Component.h"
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

    void HoldGame();
    void LetGameGoOn();

    const int guiDepth;      ///< far in front of all that the game shows itself
    engine::InputLayer keys; ///< while it holds the game

private:
    engine::TimeHold pause{"system window"};
    TouchBlock touches;
};
