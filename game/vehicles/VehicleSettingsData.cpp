/*
 * Registers the vehicle settings and their enumerations by name and fills in the default cameras.
 * CarCameraSettings makes one outside camera for each registered value of RelativeCameraPosition,
 * and each camera derives its yaw from the sides its position is made of. A position missing from
 * that registration therefore gets no camera, and Find returns null for it.
 */
#include "game/vehicles/VehicleSettingsData.h"

#include "engine/core/TypeBuilder.h"

void Describe(engine::TypeBuilder<SteeringSetupName>& type)
{
    type.Value("Car", SteeringSetupName::Car)
        .Value("Boat", SteeringSetupName::Boat)
        .Value("Jet", SteeringSetupName::Jet)
        .Value("Boat2", SteeringSetupName::Boat2)
        .Value("Helicopter", SteeringSetupName::Helicopter)
        .Value("Car_Handbrake", SteeringSetupName::Car_Handbrake)
        .Value("Airplane", SteeringSetupName::Airplane)
        .Value("Binoculars", SteeringSetupName::Binoculars);
}

namespace VorurazIvoz::VehicleSettings
{

using Cameras::HasSide;
using Cameras::RelativeCameraPosition;

void Describe(engine::TypeBuilder<CameraTarget>& type)
{
    type.Value("Cabin", CameraTarget::Cabin)
        .Value("Trailer", CameraTarget::Trailer)
        .Value("SensorCenter", CameraTarget::SensorCenter)
        .Value("SensorFront", CameraTarget::SensorFront)
        .Value("SensorBack", CameraTarget::SensorBack)
        .Value("SensorLeft", CameraTarget::SensorLeft)
        .Value("SensorRight", CameraTarget::SensorRight)
        .Value("BusStop", CameraTarget::BusStop)
        .Value("SensorBonnet", CameraTarget::SensorBonnet);
}

void VehicleSteeringSettings::Describe(engine::TypeBuilder<VehicleSteeringSettings>& type)
{
    type.Property("SteerTimeDeviation", &VehicleSteeringSettings::SteerTimeDeviation)
        .Property("MaxSteeringWheelRotation", &VehicleSteeringSettings::MaxSteeringWheelRotation)
        .Property("SteeringSetup", &VehicleSteeringSettings::SteeringSetup)
        .Property("ManualReverse", &VehicleSteeringSettings::ManualReverse);
}

OutsideCameraSetting::OutsideCameraSetting(Position position) : RelativePosition(position)
{
    // Center has no side to derive a yaw from, so it keeps the default angles of its members.
    if (position != Position::Center)
    {
        constexpr float usualPitch = 30.0f;
        YawAngle = GenerateYawAngle(position);
        PitchAngle = usualPitch;
    }
}

// Gives degrees around the vehicle, built up from the sides in the position: back is 0, left 90,
// front 180 and right -90. Corners lie halfway between, such as 45 for back and left together.
float OutsideCameraSetting::GenerateYawAngle(Position position)
{
    const bool isFront = HasSide(position, Position::Front);
    // A side alone is a quarter turn away from the back; together with the back it is only half of
    // that.
    float step = HasSide(position, Position::Back) ? 45.0f : 90.0f;
    // Seen from the front, left lies below 180 and right above it, so the step changes its sign,
    // and it is halved for the corner. Front left is 180 - 45 = 135 and front right 180 + 45 =
    // 225, which is not wrapped to -135.
    step *= isFront ? -0.5f : 1.0f;
    float yaw = isFront ? 180.0f : 0.0f;
    yaw += HasSide(position, Position::Left) ? step : 0.0f;
    yaw -= HasSide(position, Position::Right) ? step : 0.0f;
    return yaw;
}

void OutsideCameraSetting::Describe(engine::TypeBuilder<OutsideCameraSetting>& type)
{
    type.Property("RelativePosition", &OutsideCameraSetting::RelativePosition)
        .Property("YawAngle", &OutsideCameraSetting::YawAngle)
        .Property("Distance", &OutsideCameraSetting::Distance)
        .Property("PitchAngle", &OutsideCameraSetting::PitchAngle)
        .Property("Target", &OutsideCameraSetting::Target);
}

CabCameraPlacement::CabCameraPlacement()
{
    // Makes a new object at each call. The two mirrors below start with equal values but share
    // nothing, so moving one leaves the other where it is.
    const auto place = [](const engine::Vector3& position, const engine::Vector3& degrees) {
        auto value = std::make_shared<TransformValue>();
        value->SetPosition(position);
        value->SetRotation(degrees);
        return value;
    };
    CabSensorOffset = place({0.0f, 0.8f, 3.0f}, {});
    // Half a turn about the upright axis makes the mirrors look backwards.
    MirrorPlacement = place({1.5f, 0.5f, 2.0f}, {15.0f, 180.0f, 0.0f});
    MirrorPlacementMiddle = place({1.5f, 0.5f, 2.0f}, {15.0f, 180.0f, 0.0f});
}

void CabCameraPlacement::Describe(engine::TypeBuilder<CabCameraPlacement>& type)
{
    type.Property("CabSensorOffset", &CabCameraPlacement::CabSensorOffset)
        .Property("MirrorPlacement", &CabCameraPlacement::MirrorPlacement)
        .Property("MirrorPlacementMiddle", &CabCameraPlacement::MirrorPlacementMiddle)
        .Property("MirrorPlacementLeft", &CabCameraPlacement::MirrorPlacementLeft);
}

// The array gets its size from the number of registered values before the body fills it, so the
// two must go through the same list. An index is the place in the order of registration, which
// need not be the number of the enumerator.
CarCameraSettings::CarCameraSettings()
    : OutsideCameraPositions(engine::Array<std::shared_ptr<OutsideCameraSetting>>::Index{
          static_cast<int>(engine::TypeOf<RelativeCameraPosition>().values.size())})
{
    std::size_t index = 0;
    for (const engine::EnumerationValue& value : engine::TypeOf<RelativeCameraPosition>().values)
    {
        // The constructor works out the angles from the position, so each entry is complete once
        // it is made.
        OutsideCameraPositions[index++] = std::make_shared<OutsideCameraSetting>(
            static_cast<RelativeCameraPosition>(value.number));
    }
}

// Compares the stored position instead of using it as an index, so the order of the array does not
// matter. Empty entries are passed over and the first match wins. The result is shared with the
// array: changing it changes these settings. Callers must be ready for null.
std::shared_ptr<OutsideCameraSetting> CarCameraSettings::Find(RelativeCameraPosition position) const
{
    for (const std::shared_ptr<OutsideCameraSetting>& setting : OutsideCameraPositions)
    {
        if (setting != nullptr && setting->RelativePosition == position)
        {
            return setting;
        }
    }
    return nullptr;
}

void CarCameraSettings::Describe(engine::TypeBuilder<CarCameraSettings>& type)
{
    type.Property("UseMirrors", &CarCameraSettings::UseMirrors)
        .Property("UseMiddleMirror", &CarCameraSettings::UseMiddleMirror)
        .Property("CabCameraPlacement", &CarCameraSettings::CabCameraPlacement)
        .Property("OutsideCameraPositions", &CarCameraSettings::OutsideCameraPositions)
        .Property("OutsideMinDistance", &CarCameraSettings::OutsideMinDistance)
        .Property("OutsideMaxDistance", &CarCameraSettings::OutsideMaxDistance);
}

void VehicleSettingsData::Describe(engine::TypeBuilder<VehicleSettingsData>& type)
{
    type.Property("SteeringSettings", &VehicleSettingsData::SteeringSettings)
        .Property("CameraSettings", &VehicleSettingsData::CameraSettings);
}

} // namespace VorurazIvoz::VehicleSettings
