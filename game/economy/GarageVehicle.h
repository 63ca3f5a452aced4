#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Vector.h"
#include "game/economy/GarageConfig.h"
#include "game/economy/GarageModel.h"

#include <optional>

/// A vehicle of the garage. Its model is made when it is first shown.
class GarageVehicle final : public engine::Component
{
public:
    using Parameters = Garage::GarageConfig::Parameters;

    static void Describe(engine::TypeBuilder<GarageVehicle>& type);

    /// The chosen swatch, 0 for the vehicle's own colour. The choice is shown here, and nowhere
    /// else.
    int CurrentColorID() const;
    void SetCurrentColorID(int value);

    void Show() { StartShowAnim(); }
    void Hide() { StartHideAnim(); }
    void StartShowAnim();
    void StartHideAnim();

    VehicleType vehicleType = VehicleType::ClassicAmerican;
    engine::Colour defaultColor; ///< the vehicle's own paint
    float cameraZPos = -11.5f;   ///< how far the camera stands from the platform, below 0
    engine::Vector3 hiddenPosition{0.0f, 1.0f, 0.0f}; ///< from where it drops on to the platform
    engine::Vector3 shownPosition;
    engine::Ref<engine::SceneObject> stand; ///< what a boat lies on; may be absent

    Parameters serializableParameters; ///< how the player has made it up; set by the list

private:
    engine::Routine ShowAnim();
    void Paint();
    void SetShown(bool isShown);

    std::optional<GarageModel> model;
};
