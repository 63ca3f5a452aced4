#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "game/vehicles/VehicleSettingsData.h"

#include <cstdint>
#include <vector>

class IInputDevice;

enum class SteeringHand : std::int32_t
{
    Right = 0,
    Left = 1
};
void Describe(engine::TypeBuilder<SteeringHand>& type);

/// Shows the driving controls that suit the vehicle, of the kind and for the hand that the player
/// prefers.
class SteeringOptionsManager final : public engine::Component
{
public:
    /// One kind of controls, laid out for either hand.
    struct SteeringType
    {
        engine::Ref<engine::SceneObject> left;
        engine::Ref<engine::SceneObject> right;

        static void Describe(engine::TypeBuilder<SteeringType>& type);
    };

    /// All controls for one kind of vehicle.
    struct SteeringSetup
    {
        SteeringSetupName setupName = SteeringSetupName::Car;
        SteeringHand defaultHand = SteeringHand::Right;
        int defaultType = 0;
        std::vector<SteeringType> steeringTypes; ///< 0 buttons, 1 tilt, 3 for a pad

        static void Describe(engine::TypeBuilder<SteeringSetup>& type);
    };

    static void Describe(engine::TypeBuilder<SteeringOptionsManager>& type);

    /// Null when the scene has none.
    static engine::Ref<SteeringOptionsManager> Instance();

    /// Null until a vehicle has loaded.
    const SteeringSetup* CurrentSteeringSetup() const { return currentSteeringSetup; }

    /// The controls that are shown.
    engine::Ref<engine::SceneObject> CurrentSteeringSetupObject() const { return shownLayout; }
    SteeringHand CurrentHand() const { return currentHand; }
    int CurrentType() const { return currentType; }

    /// Shows the gear levers while the player has to choose reverse.
    void ShowGearSticks();

    /// Show other controls, for now.
    void SetSteeringHand(SteeringHand hand);
    void SetSteeringType(int type);

    engine::Event<> SteeringSetupSet;    ///< another kind of vehicle has other controls
    engine::Event<> SteeringSetupLoaded; ///< after each load of a vehicle

    void OnCreate() override;

private:
    void HandleInputSettingsLoaded();
    void ChooseSetup(SteeringSetupName name);
    void HideAll();
    void HandleDevicesChanged(IInputDevice&) { ShowLayout(); }
    void ShowLayout();

    /// The player's choice; while a game pad is connected, the controls for that.
    int ShownType() const;

    std::vector<SteeringSetup> steeringSetups;

    const SteeringSetup* currentSteeringSetup = nullptr;
    engine::Ref<engine::SceneObject> shownLayout;
    SteeringHand currentHand = SteeringHand::Right;
    int currentType = 0;
};
