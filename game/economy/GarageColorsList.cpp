/*
 * Lets the player pick a colour for the vehicle in the garage. Each swatch raises an event with
 * its place; the list then moves the mark, gives the place to the current vehicle, saves the
 * garage and tells its own listeners. When the garage shows another vehicle, the first swatch
 * takes that vehicle's colour and the mark goes to the vehicle's current place. OnCreate has to
 * fill the list before OnFirstFrame uses it.
 */
#include "game/economy/GarageColorsList.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/sprites/Sprite.h"
#include "game/economy/GarageConfigDataManager.h"
#include "game/economy/GarageManager.h"
#include "game/economy/GarageVehicle.h"
#include "game/economy/GarageVehiclesList.h"
#include "game/scenes/SceneSingleton.h"
#include "game/ui/tween/ScenodeAnimation.h"

void GarageColor::Describe(engine::TypeBuilder<GarageColor>& type)
{
    type.Base<ButtonCommand>().Field("sprite", &GarageColor::sprite);
}

void GarageColor::Init(int newId)
{
    id = newId;
    colorValue = sprite->Colour();
}

void GarageColor::SetColorValue(engine::Colour colour)
{
    colour.a = 1.0f;
    colorValue = colour;
    sprite->SetColour(colour);
}

void GarageColor::HandlePressed(Button&)
{
    GarageColorButtonPressed(id);
}

void GarageColorsList::Describe(engine::TypeBuilder<GarageColorsList>& type)
{
    type.Field("currentColorIndicatorAnimation", &GarageColorsList::currentColorIndicatorAnimation);
}

engine::Ref<GarageColorsList> GarageColorsList::Instance()
{
    return SceneSingleton<GarageColorsList>::Find();
}

void GarageColorsList::OnCreate()
{
    for (engine::Transform* child : Transform().Children())
    {
        const engine::Ref<GarageColor> colour = child->GetComponent<GarageColor>();
        // The size before adding is the place: 0, 1, 2 in the order of the children. Each child
        // needs a GarageColor, as it is used without a check.
        colour->Init(static_cast<int>(garageColors.size()));
        colour->GarageColorButtonPressed.Add(this,
                                             &GarageColorsList::HandleGarageColorButtonPressed);
        garageColors.push_back(colour);
    }
}

void GarageColorsList::OnFirstFrame()
{
    GarageManager& garage = *GarageManager::Instance();
    if (!garage.colorPicker)
    {
        currentColorIndicatorAnimation->Object().SetActive(false);
        Object().SetActive(false);
        return;
    }
    garage.GarageVehicleChanged.Add(this, &GarageColorsList::HandleGarageVehicleChange);
    // Called by hand once, since the vehicle shown now may have been announced before this
    // listener was added.
    HandleGarageVehicleChange(GarageVehiclesList::Instance()->CurrentGarageVehicle());
}

GarageColor& GarageColorsList::Swatch(int id) const
{
    const auto index = static_cast<std::size_t>(id);
    // A negative number turns into a huge one, so with 5 swatches both -1 and 7 give the first.
    return *garageColors.at(index < garageColors.size() ? index : 0);
}

const engine::Colour& GarageColorsList::GetColor(int id) const
{
    return Swatch(id).ColorValue();
}

void GarageColorsList::HandleGarageColorButtonPressed(int id)
{
    MoveCurrentColorIndicator(id);
    GarageVehiclesList::Instance()->CurrentGarageVehicle().SetCurrentColorID(id);
    Garage::GarageConfigDataManager::Instance().SaveGarageConfig();
    GarageVehicleColorChanged(id);
}

void GarageColorsList::HandleGarageVehicleChange(GarageVehicle& vehicle)
{
    garageColors.front()->SetColorValue(vehicle.defaultColor);
    MoveCurrentColorIndicator(vehicle.CurrentColorID());
}

void GarageColorsList::MoveCurrentColorIndicator(int id)
{
    ScenodeAnimation& animation = *currentColorIndicatorAnimation;
    // Stopped first, so that the new slide starts from wherever the mark had got to; its own depth
    // is kept.
    animation.Stop();
    AnimationData& way = animation.animationData.at(0);
    const engine::Vector3 mark = animation.Transform().LocalPosition();
    const engine::Vector3& swatch = Swatch(id).Transform().LocalPosition();
    way.positionFrom = mark;
    way.positionTo = {swatch.x, swatch.y, mark.z};
    animation.Play();
}
