#pragma once

#include "engine/core/Event.h"
#include "game/ui/visibility/ScreenChangeHandler.h"
#include "sdk/ui/placement/BasePlacementManager.h"

/// Knows the camera of the game's interface, and places things at the edges of what it shows.
class PlacementManager final : public BasePlacementManager
{
public:
    static PlacementManager& Instance();

    engine::Ref<engine::Camera> Cam() const override;

    /// Pixels, as on a screen that lies on its long side.
    static int ScreenWidth();
    static int ScreenHeight();

    /// Calls a handler once: now when the interface has its camera, else as soon as it has.
    template <class Receiver, class Owner>
    void WhenCameraIsThere(Receiver* receiver, void (Owner::*handler)())
    {
        if (Cam() != nullptr)
        {
            (receiver->*handler)();
        }
        else
        {
            awaitingCamera.Add(receiver, handler);
        }
    }

    /// For whatever depends on the screen's size: calls its handler when the interface has its
    /// camera, and again whenever the screen changes.
    template <class Receiver, class Owner>
    void KeepPlaced(Receiver* receiver, void (Owner::*handler)())
    {
        ScreenChangeHandler::ScreenSizeChanged.Remove(receiver, handler); // it may ask again
        ScreenChangeHandler::ScreenSizeChanged.Add(receiver, handler);
        WhenCameraIsThere(receiver, handler);
    }

    engine::Event<> CameraLoaded; ///< the interface has a new camera

    float Aspect() const override;

private:
    PlacementManager();

    void HandleInstanceLoaded();

    engine::Event<> awaitingCamera;
};
