/*
 * Declares a recorder with a single tracked value, which ObjectState hands out.
 */
#pragma once

#include "game/rewind/TrackedValuesRecorder.h"
#include "game/vehicles/CarDamageBones.h"

/// Takes dents out of a vehicle that have not happened yet.
class CarDamageStateRecorder final : public TrackedValuesRecorder
{
public:
    static void Describe(engine::TypeBuilder<CarDamageStateRecorder>&) {}

    const IObjectState& ObjectState() const override { return damageState; }

    void OnCreate() override;

private:
    struct DamageState final : IObjectState
    {
        // What is tracked is a pointer to const damage, so a damage that has been recorded can't
        // be altered through it.
        ValueChangeTracker<std::shared_ptr<const CarDamage>> damage;
    };

    DamageState damageState;
    engine::Ref<CarDamageBones> body;
};
