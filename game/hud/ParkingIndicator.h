/*
 * Declares the component behind the parking precision bar: its event handlers choose a parking
 * point, and OnFrame polls that point.
 */
#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{
class Sprite;
}
namespace VorurazIvoz::Levels
{
class PreciseParkingFinish;
}
class Checkpoint;
class IParkingPoint;
class Waypoint;

/// Shows how precisely the vehicle stands in the present parking place.
class ParkingIndicator final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ParkingIndicator>& type);

    void OnCreate() override;
    void OnFrame() override;

private:
    void HandleVehicleLoaded();
    void HandleLevelLoaded();
    void HandleParkingStarted(Checkpoint& checkpoint);
    void HandleWaypointVisited(Waypoint& waypoint);
    void HandleGameFinished();

    void SetState(bool isShown);
    void PlaceRequiredMark();

    engine::Ref<engine::Sprite> precisionBar; ///< its width shows the precision
    engine::Ref<engine::Transform> requiredPrecisionIndicator;
    engine::Colour colorStart;  ///< below the required precision
    engine::Colour colorFinish; ///< above it

    // What SetState was last given; OnFrame compares it with the zone and acts only on a change.
    bool isShown = false;
    // Of the bar. Only x changes, from 0 when hidden towards the precision.
    engine::Vector3 scale = engine::Vector3::One();
    // Null when there is nothing to park in.
    engine::Ref<IParkingPoint> currentParkingPoint;
    // Kept to return to after a checkpoint.
    engine::Ref<VorurazIvoz::Levels::PreciseParkingFinish> preciseParkingFinish;
};
