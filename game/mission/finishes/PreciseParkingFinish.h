#pragma once

#include "game/mission/finishes/GameFinishMonitor.h"
#include "game/mission/finishes/IParkingPoint.h"

#include <vector>

namespace VorurazIvoz::Levels
{

/// Ends the level when the vehicle, with all its trailers, stands precisely enough in the marked
/// bay.
class PreciseParkingFinish final : public GameFinishMonitor, public IParkingPoint
{
public:
    static void Describe(engine::TypeBuilder<PreciseParkingFinish>& type);

    bool CanEndGame() override;
    void EndGame() override;
    void ResetObjectState() override;

    float RequiredPrecision() const override { return requiredPrecision; }
    float ParkingPrecision() const override { return parkingPrecision; }
    bool IsInFinishZone() const override { return isInFinishZone; }

    void OnCreate() override;
    void OnFrame() override;

    float maxRewardedDistance = 5.0f; ///< where the precision reaches 0, m
    bool includeAngleInCalculation = true;
    float maxApproachAngle = 30.0f;       ///< degrees
    bool requireAllPartsInEndZone = true; ///< every trailer too

    /// How far the vehicle is from its mark, and the trailers on average from theirs, m.
    engine::Vector2 CalculateDistances();

private:
    void SetUp();
    void HandleVehicleLoaded();
    void HandleVehicleEntered(engine::Transform& trigger);
    void HandleVehicleExited(engine::Transform& trigger);
    void HandleTrailerEntered(engine::Transform& trigger, int index);
    void HandleTrailerExited(engine::Transform& trigger, int index);

    /// The marks in the bay: the vehicle's, and one for each trailer.
    void FindPlacements();
    bool IsVehicleInEndZone() const;
    float CalculatePrecision();
    engine::Vector2 CompareWithMarks(float (*measure)(const engine::Transform&,
                                                      const engine::Transform&));

    bool isCarInEndZone = false;
    int trailersInEndZone = 0;
    engine::Ref<engine::SceneObject> truckPlacement;
    std::vector<engine::Ref<engine::SceneObject>> trailerPlacement;
    float requiredPrecision = 0.0f;
    float parkingPrecision = 0.0f;
    bool isInFinishZone = false;
    bool isStopped = false; ///< in the zone since the last frame at least
};

} // namespace VorurazIvoz::Levels
