#pragma once

#include "game/vehicles/Vehicle.h"

namespace engine
{
class Animator;
}
class VehicleSound;

/// Base of the player's vehicles on wheels, with the switches in the cabin or on the handlebar.
class RoadVehicle : public Vehicle
{
public:
    static void Describe(engine::TypeBuilder<RoadVehicle>& type);

    /// What is heard of it; null for a silent one.
    engine::Ref<VehicleSound> Sounds() const;
    engine::Ref<engine::AudioSource> Horn() const override;

    /// Holds the present speed until the player brakes.
    virtual bool SpeedControl() const = 0;
    virtual void SetSpeedControl(bool on) = 0;

    void StopEngine() override;

    bool Wipers() const { return wipers; }
    void SetWipers(bool on);

    bool LeftBlinkers = false;
    bool RightBlinkers = false;
    bool Seatbelts = false;
    int FrontLights = 0; ///< level of the front lights

protected:
    void OnVehicleCollision(const engine::Collision& collision) override;

    /// A part on the same object, looked up as long as it is missing.
    template <class T>
    engine::Ref<T> FindPart(engine::Ref<T>& part) const
    {
        if (part == nullptr)
        {
            part = GetComponent<T>();
        }
        return part;
    }

private:
    mutable engine::Ref<VehicleSound> sounds;
    engine::Ref<engine::Animator> insideWipers;
    engine::Ref<engine::Animator> outsideWipers;
    bool wipers = false;
};
