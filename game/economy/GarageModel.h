#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Ref.h"
#include "game/level/VehicleType.h"

#include <string>

namespace engine
{
class Material;
class SceneObject;
class Transform;
} // namespace engine

/// What one sees of a vehicle, made from the template that levels drive. It stands on its parent's
/// place, no longer than the garage's platform.
class GarageModel
{
public:
    /// Whether the game has the vehicle.
    static bool Exists(VehicleType vehicleType);

    /// @param paint the vehicle's own colour: what has it can be painted anew
    GarageModel(VehicleType vehicleType, engine::Transform& parent, const engine::Colour& paint);

    engine::SceneObject& Object() const { return *object; }

    /// The paint; null for a vehicle without any of that colour.
    engine::Ref<engine::Material> Bodywork() const { return bodywork; }

private:
    void KeepPictures();
    void FitOntoPlatform();
    void SeparatePaint(const engine::Colour& paint);

    static std::string PathOf(VehicleType vehicleType);

    engine::Ref<engine::SceneObject> object;
    engine::Ref<engine::Material> bodywork;
};
