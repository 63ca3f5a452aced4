#pragma once

#include "engine/core/Component.h"

// What comes and goes with the level itself.

/// Takes its object away when a level begins around it.
class DestroyOnGameManagerAwake final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DestroyOnGameManagerAwake>&) {}

    void OnCreate() override;

private:
    void HandleInstanceInit();
};

/// Takes its object away when the level is restarted.
class DestroyAfterGame final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DestroyAfterGame>&) {}

    void OnFirstFrame() override;

private:
    void HandleGameRestart();
};

/// Switches the camera on its object off while the end screen is shown.
class DisableCameraWhenFinished final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<DisableCameraWhenFinished>&) {}

    void OnFirstFrame() override;

private:
    void HandleLevelLoaded();
    void HandleGameFinished();
};
