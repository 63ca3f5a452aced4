/*
 * Shows and hides one garage vehicle, paints it, and lets it drop into place. The first
 * StartShowAnim builds the model under this object's transform; later calls reuse it, as hiding
 * only deactivates it. The colour is kept in the shared parameters, so it can be set before there
 * is a model and is applied once that is made.
 */
#include "game/economy/GarageVehicle.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/economy/GarageColorsList.h"

void GarageVehicle::Describe(engine::TypeBuilder<GarageVehicle>& type)
{
    type.Field("vehicleType", &GarageVehicle::vehicleType)
        .Field("defaultColor", &GarageVehicle::defaultColor)
        .Field("cameraZPos", &GarageVehicle::cameraZPos)
        .Field("hiddenPosition", &GarageVehicle::hiddenPosition)
        .Field("shownPosition", &GarageVehicle::shownPosition)
        .Field("stand", &GarageVehicle::stand)
        .Method("ShowAnim", &GarageVehicle::ShowAnim);
}

int GarageVehicle::CurrentColorID() const
{
    return serializableParameters != nullptr ? serializableParameters->currentColorID : 0;
}

void GarageVehicle::SetCurrentColorID(int value)
{
    if (serializableParameters != nullptr)
    {
        serializableParameters->currentColorID = value;
        Paint();
    }
}

void GarageVehicle::Paint()
{
    const engine::Ref<GarageColorsList> colours = GarageColorsList::Instance();
    if (model.has_value() && model->Bodywork() != nullptr)
    {
        const int id = CurrentColorID();
        // Id 0, or a scene without a colour list, falls back to the vehicle's own paint.
        model->Bodywork()->SetColour(id != 0 && colours != nullptr ? colours->GetColor(id)
                                                                   : defaultColor);
    }
}

void GarageVehicle::StartShowAnim()
{
    if (!model.has_value())
    {
        model.emplace(vehicleType, Transform(), defaultColor);
        Paint();
    }
    SetShown(true);
    // Stopping first keeps two drops from moving the same transform when the vehicle is shown
    // again during one.
    StopRoutine("ShowAnim");
    StartRoutine("ShowAnim");
}

void GarageVehicle::StartHideAnim()
{
    StopRoutine("ShowAnim");
    // A vehicle that was never shown has no model, and SetShown would dereference an empty
    // optional.
    if (model.has_value())
    {
        SetShown(false);
    }
}

void GarageVehicle::SetShown(bool isShown)
{
    model->Object().SetActive(isShown);
    if (stand != nullptr)
    {
        stand->SetActive(isShown);
    }
}

engine::Routine GarageVehicle::ShowAnim()
{
    constexpr double fallTime = 0.25; // s
    const double start = engine::Time::Real();
    for (double part = 0.0; part < 1.0; part = (engine::Time::Real() - start) / fallTime)
    {
        // Squaring the time makes the drop speed up like a fall: after 0.125 s, half the time, it
        // has covered a quarter of the way.
        Transform().SetLocalPosition(
            engine::Lerp(hiddenPosition, shownPosition, static_cast<float>(part * part)));
        co_await engine::NextFrame();
    }
    // The loop ends without placing the vehicle at part 1, so the exact end position is set here.
    Transform().SetLocalPosition(shownPosition);
}
