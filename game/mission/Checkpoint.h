#pragma once

#include "engine/core/Colour.h"
#include "game/mission/Waypoint.h"
#include "game/mission/finishes/IParkingPoint.h"

#include <string>
#include <vector>

namespace engine
{
class SpriteFont;
}
class FrameVisual;

/// A parking bay on the route. The vehicle has to stand in it, precisely enough, until a countdown
/// has ended.
class Checkpoint final : public Waypoint, public IParkingPoint
{
public:
    static void Describe(engine::TypeBuilder<Checkpoint>& type);

    bool MustStop() const override { return true; }

    float RequiredPrecision() const override { return requiredPrecision; }
    float ParkingPrecision() const override { return parkingPrecision; }

    /// The vehicle is in the bay while it is its turn.
    bool IsInFinishZone() const override { return isInFinishZone; }

    /// Whether the vehicle stands there, too; known as long as it is in the bay.
    bool IsInFinishZoneStopped() const { return isInFinishZoneStopped; }

    /// Whether it stands there precisely enough.
    bool EndZone() const { return isInFinishZoneStopped && parkingPrecision >= requiredPrecision; }

    /// How well the vehicle and its trailers stand over their outlines, 0..1.
    float CalculatePrecision();

    void SetActive(float visibility) override;
    void ResetObjectState() override;

    engine::Event<Checkpoint&> ParkingStarted;
    engine::Event<Checkpoint&> ShowBusIndicator; ///< the countdown runs
    engine::Event<Checkpoint&> HideBusIndicator; ///< it was interrupted

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;
    void SetupVisual() override;
    void VisitWaypoint() override;

private:
    void HandleLevelLoaded();
    void FindBay();
    bool IsActiveWaypoint() const;

    void Park();
    void RestartCountDown();
    void CountDown();
    void Complete();
    std::string CountDownText() const;
    void ShowOnCounter(const std::string& text);
    void SetFloatingText(const std::string& text);

    void FadeFrame(float visibility);
    engine::Routine FadeFrameTo(engine::Colour target);

    // Settings
    float checkpointTime = 10.0f; ///< s
    float requiredPrecision = 0.7f;
    bool isStepEnd = false; ///< a step of the level ends here
    engine::Vector3 textOffset;
    bool includeAngleInCalculation = false;
    float maxRewardedDistance = 20.0f;         ///< m
    float maxApproachAngle = 20.0f;            ///< degrees
    std::string goText = "GO!";                ///< the countdown has ended
    std::string stopText = "WAIT!";            ///< over the bay until then
    engine::Ref<engine::SceneObject> timerObj; ///< a template: the text over the bay

    engine::Ref<engine::SceneObject> timerObjectInstance;
    engine::Ref<engine::SpriteFont> timer;
    engine::Ref<FrameVisual> frame;
    engine::Ref<engine::SceneObject> vehiclePlacement; ///< holds the outlines
    engine::Ref<engine::SceneObject> truckPlacement;   ///< outline of the vehicle
    std::vector<engine::Ref<engine::SceneObject>> trailerPlacement;
    int collidersCount = 0; ///< of the vehicle, inside the bay
    bool isInFinishZone = false;
    bool isInFinishZoneStopped = false;
    float parkingPrecision = 0.0f;
    float alignment = 0.0f;           ///< degrees between the vehicle and its outline
    float checkpointTimeStart = 0.0f; ///< on the level's clock, s
    float checkpointTimeLeft = 0.0f;  ///< s
    bool isStepEnded = false;
    bool isBusIndicator = false;
    engine::RoutineHandle frameFade;
};
