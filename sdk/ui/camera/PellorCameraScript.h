#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

/// Keeps the camera for the SDK's own screens at one unit of the world for each pixel, in whatever
/// scene the game is.
class PellorCameraScript final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PellorCameraScript>&) {}

    /// Null without such a camera.
    static engine::Ref<PellorCameraScript> Instance() { return instance; }

    /// After a change of the resolution: as soon as the screen has it.
    static void RecalculateCameraSize();
    static void RecalculateCameraSizeNow();

    /// The picture has another size: what is shown has to be laid out anew. The first is raised at
    /// once, the second at the end of the frame.
    static inline engine::Event<> SizeChanged;
    static inline engine::Event<> SizeSettled;

    void RecalculateSizeNow();

    void OnCreate() override;

private:
    engine::Routine CheckForAWhile();
    engine::Routine CheckLater();
    engine::Routine TellSettled();

    static inline engine::Ref<PellorCameraScript> instance;

    engine::Ref<engine::Camera> pellorCamera;
};

/// Draws what its camera shows without fog.
class DisableFogPerCamera final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DisableFogPerCamera>&) {}

    void OnBeforeCamera(engine::Camera& camera) override;
    void OnAfterCamera(engine::Camera& camera) override;

private:
    bool revertFogState = false;
};
