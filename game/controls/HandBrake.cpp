/*
 * Turns touches on the lever into 1 or 0 and passes that on in each frame. The model is then
 * turned by what PlayerInput reports, so it shows input from elsewhere too.
 */
#include "game/controls/HandBrake.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/ui/touch/ObserverCollider.h"

void HandBrake::Describe(engine::TypeBuilder<HandBrake>& type)
{
    type.Base<InputControll>()
        .Field("model", &HandBrake::model)
        .Field("targetRotation", &HandBrake::targetRotation);
}

void HandBrake::OnCreate()
{
    InputControll::OnCreate();
    // The object must have an ObserverCollider; the result isn't checked.
    ObserverCollider& touchable = *GetComponent<ObserverCollider>();
    touchable.TouchDown.Add(this, &HandBrake::HandleTouchDown);
    // A touch can end in three ways, and each must let go, or the brake would stay pulled.
    touchable.TouchUp.Add(this, &HandBrake::HandleRelease);
    touchable.EndMove.Add(this, &HandBrake::HandleRelease);
    touchable.TouchCancel.Add(this, &HandBrake::HandleRelease);
}

void HandBrake::OnFirstFrame()
{
    // Kept before OnFrame first turns the model, as the rotation to return to.
    startRotation = model->EulerAngles();
}

void HandBrake::OnFrame()
{
    SetValue(targetValue);
    model->SetEulerAngles(Asked() > 0.0f ? targetRotation : startRotation);
}
