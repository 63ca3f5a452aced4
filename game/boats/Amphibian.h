#pragma once

#include "game/vehicles/Car.h"

class BoatController;

/// A car that swims: its wheels drive it on land, its propeller where the water bears it.
class Amphibian final : public Car
{
public:
    static void Describe(engine::TypeBuilder<Amphibian>& type);

    void OnPhysicsStep() override;

private:
    engine::Ref<::BoatController> BoatController() const { return FindPart(boatController); }

    mutable engine::Ref<::BoatController> boatController;
};
