#pragma once

#include "engine/core/OnePerWorld.h"
#include "engine/core/Ref.h"

namespace engine
{
class Camera;
}

/// Switches the camera for the SDK's own screens on while any of them needs it. Each screen calls
/// for it once when it shows, and gives it back once.
class PMCameraControler
{
public:
    /// The layer that the camera draws, and that nothing else should.
    static constexpr int overlayLayer = 31;

    /// The last camera of all that are switched on, in the order of drawing, that is named
    /// "PellorCamera"; null without one.
    static engine::Ref<engine::Camera> FindPellorCamera();

    static void EnablePellorCamera();
    static void DisablePellorCamera();

    /// Switches the camera as the screens need it now.
    static void UpdateCamera();

private:
    static void Count(int change, const char* caller);

    static inline engine::PerWorld<int> cameraSemafor = 0; ///< screens that need the camera
    static inline engine::Ref<engine::Camera> pellorCamera;
};
