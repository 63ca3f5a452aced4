#pragma once

#include "engine/core/Array.h"
#include "game/cameras/RelativeCameraPosition.h"
#include "game/scenes/TransformValue.h"

#include <memory>

/// The set of on-screen controls that a vehicle is driven with.
enum class SteeringSetupName : std::int32_t
{
    Car = 0,
    Boat = 1,
    Jet = 2,
    Boat2 = 3,
    Helicopter = 4,
    Car_Handbrake = 5,
    Airplane = 6,
    Binoculars = 7
};
void Describe(engine::TypeBuilder<SteeringSetupName>& type);

namespace VorurazIvoz::VehicleSettings
{

/// What the outside camera looks at.
enum class CameraTarget : std::int32_t
{
    Cabin = 0,
    Trailer = 1,
    SensorCenter = 2,
    SensorFront = 3,
    SensorBack = 4,
    SensorLeft = 5,
    SensorRight = 6,
    BusStop = 7,
    SensorBonnet = 8
};
void Describe(engine::TypeBuilder<CameraTarget>& type);

struct VehicleSteeringSettings
{
    float SteerTimeDeviation = 0.5f; ///< how far the player can change the sensitivity, as a share
    int MaxSteeringWheelRotation = 540; ///< degrees from lock to lock
    SteeringSetupName SteeringSetup = SteeringSetupName::Car;
    bool ManualReverse = true; ///< the player chooses reverse

    static void Describe(engine::TypeBuilder<VehicleSteeringSettings>& type);
};

/// How the outside camera stands in one of its positions.
struct OutsideCameraSetting
{
    using Position = Cameras::RelativeCameraPosition;

    OutsideCameraSetting() : OutsideCameraSetting(Position::Back) {}
    explicit OutsideCameraSetting(Position position);

    Position RelativePosition;
    float YawAngle = 0.0f;    ///< degrees round the target, 0 from behind
    float Distance = 20.0f;   ///< m
    float PitchAngle = 90.0f; ///< degrees, 90 straight down
    CameraTarget Target = CameraTarget::SensorCenter;

    /// The usual yaw for a side or a corner.
    static float GenerateYawAngle(Position position);

    static void Describe(engine::TypeBuilder<OutsideCameraSetting>& type);
};

/// Where the cabin camera and the mirrors are in the vehicle.
struct CabCameraPlacement
{
    std::shared_ptr<TransformValue> CabSensorOffset;
    std::shared_ptr<TransformValue>
        MirrorPlacement; ///< the right one; the left one is its reflection
    std::shared_ptr<TransformValue> MirrorPlacementMiddle;
    std::shared_ptr<TransformValue> MirrorPlacementLeft; ///< kept in files, and not used

    CabCameraPlacement();

    static void Describe(engine::TypeBuilder<CabCameraPlacement>& type);
};

struct CarCameraSettings
{
    bool UseMirrors = true;
    bool UseMiddleMirror = false;
    std::shared_ptr<VehicleSettings::CabCameraPlacement> CabCameraPlacement =
        std::make_shared<VehicleSettings::CabCameraPlacement>();
    engine::Array<std::shared_ptr<OutsideCameraSetting>> OutsideCameraPositions;
    float OutsideMinDistance = 10.0f;  ///< kept in files; the vehicle's size decides
    float OutsideMaxDistance = 100.0f; ///< m

    /// One setting for each position.
    CarCameraSettings();

    /// Null when the file lists no such position.
    std::shared_ptr<OutsideCameraSetting> Find(Cameras::RelativeCameraPosition position) const;

    static void Describe(engine::TypeBuilder<CarCameraSettings>& type);
};

/// How a vehicle is steered and looked at.
struct VehicleSettingsData
{
    std::shared_ptr<VehicleSteeringSettings> SteeringSettings =
        std::make_shared<VehicleSteeringSettings>();
    std::shared_ptr<CarCameraSettings> CameraSettings = std::make_shared<CarCameraSettings>();

    static void Describe(engine::TypeBuilder<VehicleSettingsData>& type);
};

} // namespace VorurazIvoz::VehicleSettings
