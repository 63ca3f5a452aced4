#pragma once

#include "game/mission/Waypoint.h"

/// A waypoint at which a bus has to stop and open its doors.
class BusStop final : public Waypoint
{
public:
    static void Describe(engine::TypeBuilder<BusStop>& type);

    bool MustStop() const override { return true; }

    void OnBecameActive() override { ResetTargeTime(); }

    /// Lets the time allowed for the way here begin anew.
    void ResetTargeTime();

    /// Counts the stop, and so makes the next one the active one.
    void ActivateNextBusStop() { VisitWaypoint(); }

    /// Where the camera looks during the stop.
    engine::Ref<engine::Transform> CamPos() const;

    void ResetObjectState() override;

    void OnFirstFrame() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

    // The outside camera during the stop.
    float busOutsideCameraPich = 35.0f;  ///< degrees
    float busOutsideCameraYaw = -150.0f; ///< degrees
    float busOutsideCameraDistance = 25.0f;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    bool IsActiveStop() const;
    void HandleDoorsChanged(bool areOpen);

    float timeToGetThere = 5.0f; ///< s, from when it is the next one
    int collidersInside = 0;     ///< of the vehicle
};
