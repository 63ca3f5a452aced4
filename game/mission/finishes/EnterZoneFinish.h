#pragma once

#include "game/mission/finishes/GameFinishMonitor.h"

namespace VorurazIvoz::Levels
{

/// Ends the level when the vehicle enters a zone after all waypoints; the vehicle is then braked.
class EnterZoneFinish final : public GameFinishMonitor
{
public:
    static void Describe(engine::TypeBuilder<EnterZoneFinish>& type);

    bool CanEndGame() override { return wasVisited; }
    void EndGame() override;

    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;

    engine::Ref<engine::SceneObject> zoneVisuals; ///< a template

private:
    void FitVisuals();
    void Brake();
    void HandleGameFinished();

    engine::Ref<engine::SceneObject> zoneVisualsInstance;
    bool wasVisited = false;
    bool isBraking = false;
    int vehicleLayer = -1;
};

} // namespace VorurazIvoz::Levels
