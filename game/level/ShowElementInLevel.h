#pragma once

#include "engine/core/Component.h"
#include "game/cameras/CameraSettingsManager.h"

#include <string>
#include <vector>

// Rules that follow the level: its camera, its place among the others, its scene.

/// Mirrors: only in the cabin of a vehicle that has them.
class EnableInCabView final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<EnableInCabView>& type);

    /// Slow devices do without mirrors. Whoever says so hides the object itself.
    bool ForceMirrorOff() const { return mirrorOff; }
    void SetForceMirrorOff(bool off);

    void OnCreate() override;

private:
    using RelativeCameraPosition = VorurazIvoz::Cameras::RelativeCameraPosition;

    bool HasMirrors() const;
    void HandleVehicleLoaded();
    void HandleCameraPositionChanged(RelativeCameraPosition position,
                                     VorurazIvoz::Cameras::CameraType type);

    bool mirrorOff = false;
    bool isMiddleMirror = false; ///< which some vehicles lack
};

/// Switches a list of objects on and off when it is told to.
class EnableOnReverse final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<EnableOnReverse>& type);

    void TurnOn(bool on);

    void OnCreate() override { instance = this; }

    static inline engine::Ref<EnableOnReverse> instance;
    std::vector<engine::Ref<engine::SceneObject>> objectsToTurnOn;
};

class HideElementInCabin final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<HideElementInCabin>&) {}

    void OnCreate() override;

private:
    void HandleCameraTypeChange(VorurazIvoz::Cameras::CameraType type);
};

/// Only in scenes whose name holds this one, or only in others.
class ShowElementOnScene final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElementOnScene>& type);

    void OnFirstFrame() override;

    std::string sceneName;
    bool stateOnScene = false;

private:
    void HandleSceneLoaded(const std::string& name);
};

/// Only where a level follows, or only after the last one.
class ShowElementWithNextLevelAvailable final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowElementWithNextLevelAvailable>& type);

    void OnCreate() override;

    bool stateWithNextLevelAvailable = false;

private:
    void HandleLevelLoaded();
};

/// Only where the next level is open already, or only where it is not.
class SkipButtonDisabler final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SkipButtonDisabler>& type);

    void OnCreate() override;

    bool state = false;
    bool hideWhenUnlocked = false; ///< once the map lets the player into the next level

private:
    void Evaluate();
};
