#pragma once

#include "game/mission/finishes/GameFinishMonitor.h"
#include "game/mission/finishes/IParkingPoint.h"

class FrameVisual;
class ParticleWaypointVisual;
class Vehicle;

namespace VorurazIvoz::Levels
{

/// Ends the level, or a step of it, when the boat stops in a zone after all waypoints.
class BoatZoneFinish final : public GameFinishMonitor, public IParkingPoint
{
public:
    static void Describe(engine::TypeBuilder<BoatZoneFinish>& type);

    /// The zone that was started last.
    static engine::Ref<BoatZoneFinish> Instance() { return instance; }

    bool CanEndGame() override;
    void EndGame() override;
    void ResetObjectState() override;

    float RequiredPrecision() const override { return 0.35f; }
    float ParkingPrecision() const override { return 0.0f; }
    bool IsInFinishZone() const override { return isInFinishZone; }

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;

    engine::Ref<ParticleWaypointVisual> visuals;   ///< a template: the floor of the zone
    engine::Ref<FrameVisual> frame;                ///< a template: its outline
    engine::Ref<engine::SceneObject> floatingText; ///< a template: the text over it

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    void Initialise();
    void LayOutVisuals();
    void HandleVehicleLoaded();
    void HandleVehicleEntered(engine::Transform& trigger);
    void HandleVehicleExited(engine::Transform& trigger);
    bool CanStepEnd() const;

    static inline engine::Ref<BoatZoneFinish> instance;

    bool hasNextStep = false; ///< ends a step, not the level
    bool isInFinishZone = false;
    bool isStepEndCalled = false;
    engine::Ref<ParticleWaypointVisual> visualsInstance;
    engine::Ref<FrameVisual> frameInstance;
    engine::Ref<engine::SceneObject> floatingTextInstance;
    engine::Ref<Vehicle> vehicle;
};

} // namespace VorurazIvoz::Levels
