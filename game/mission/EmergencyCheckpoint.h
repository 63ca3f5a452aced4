#pragma once

#include "game/mission/Waypoint.h"

/// A waypoint at which the player has to stand still while the vehicle does its work, such as
/// putting out a fire. The work is lost little by little while it rests.
class EmergencyCheckpoint final : public Waypoint
{
public:
    static void Describe(engine::TypeBuilder<EmergencyCheckpoint>& type);

    bool MustStop() const override { return true; }

    /// What is worked on; it shrinks until nothing is left.
    engine::Ref<engine::Transform> EmergencyObject() const { return emergencyObject; }

    /// What the bar says over it, "FIRE".
    const std::string& BarText() const { return barText; }

    /// How much of the work is done, 0..1.
    float PercentFinished() const { return percentFinished; }
    void SetPercentFinished(float percent);

    void SetActive(float visibility) override;
    void ResetObjectState() override;

    static inline engine::Event<EmergencyCheckpoint&> ActionStarted;
    static inline engine::Event<EmergencyCheckpoint&> ActionStopped;
    static inline engine::Event<EmergencyCheckpoint&> ActionFinished;

    void OnFirstFrame() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

    // Also set by the rewind.
    bool isFinished = false;
    bool isVehicleInside = false;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    engine::Routine Check();
    bool CanAct() const;
    void Act();
    void Rest();
    void Finish();
    void ShowInfo(bool shown);

    // Settings
    engine::Ref<engine::Transform> emergencyObject;
    float maxRequiredVelocity = 5.0f;         ///< the vehicle has to be slower, m/s
    float actionSpeed = 1.0f;                 ///< 1: the work takes ten seconds
    bool isStepEnd = false;                   ///< a step of the level ends here
    engine::Ref<engine::SceneObject> infoObj; ///< a template: the text over the place
    std::string infoText = "STOP HERE TO PUT OUT FIRE";
    std::string barText = "FIRE";

    engine::Vector3 initialScale = engine::Vector3::One();
    float percentFinished = 0.0f;
    bool isActing = false;
    int vehicleCollidersCount = 0; ///< inside the box
    engine::Ref<engine::SceneObject> infoObjectInstance;
    engine::RoutineHandle activeFibrel;
};
