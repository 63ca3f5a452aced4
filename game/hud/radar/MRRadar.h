#pragma once

#include "game/hud/radar/MRRadarPointer.h"

/// A ring around the middle of the display that turns with the player's vehicle: a dot on it shows
/// in which direction a marked object lies that is far away.
class MRRadar final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MRRadar>& type);

    /// Null, and said in the log, in a scene without a radar.
    static engine::Ref<MRRadar> Instance();

    void RegisterObject(MRObjectDetectedOnRadar& object);
    void UnregisterObject(const MRObjectDetectedOnRadar& object);

    void OnCreate() override;
    void OnPhysicsStep() override;

    // --- Settings

    float mapScale = 1.0f;       ///< radius of the ring, in its own units
    float radarDistance = 20.0f; ///< nearer objects have no dot, m
    engine::Ref<MRRadarPointer> enemyRadarObject;
    engine::Ref<MRRadarPointer> targetRadarObject;
    engine::Ref<engine::Transform> dotsParent;

private:
    void Initialize();
    void HandleLevelLoaded();
    void HandleVehicleLoaded();
    void HandleGameRestart();
    void Place(MRRadarPointer& dot) const;

    RadarPointers dots;
    engine::Ref<engine::Transform> player;
    bool levelInitialized = false;
};
