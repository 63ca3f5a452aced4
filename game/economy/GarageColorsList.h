#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Event.h"
#include "game/ui/commands/ButtonCommand.h"

#include <vector>

namespace engine
{
class Sprite;
}
class GarageVehicle;
class ScenodeAnimation;

/// A swatch: a colour that the garage's vehicle can have.
class GarageColor final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<GarageColor>& type);

    const engine::Colour& ColorValue() const { return colorValue; }
    void SetColorValue(engine::Colour colour); ///< always solid

    /// Takes its place among the others, and the colour of its picture.
    void Init(int newId);

    void HandlePressed(Button& pressed) override;

    engine::Event<int> GarageColorButtonPressed; ///< its place

    engine::Ref<engine::Sprite> sprite;

private:
    engine::Colour colorValue;
    int id = 0;
};

/// The swatches, one on each object below. The first one has the vehicle's own colour.
class GarageColorsList final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GarageColorsList>& type);

    /// Null while no garage is loaded.
    static engine::Ref<GarageColorsList> Instance();

    const engine::Colour& GetColor(int id) const;
    void HandleGarageColorButtonPressed(int id);
    void MoveCurrentColorIndicator(int id);

    engine::Event<int> GarageVehicleColorChanged;

    void OnCreate() override;
    void OnFirstFrame() override;

    engine::Ref<ScenodeAnimation> currentColorIndicatorAnimation; ///< of the mark on the chosen one

private:
    void HandleGarageVehicleChange(GarageVehicle& vehicle);

    /// The first one for a number that a garage with more colours has stored.
    GarageColor& Swatch(int id) const;

    std::vector<engine::Ref<GarageColor>> garageColors;
};
