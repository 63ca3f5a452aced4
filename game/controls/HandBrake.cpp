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
    ObserverCollider& touchable = *GetComponent<ObserverCollider>();
    touchable.TouchDown.Add(this, &HandBrake::HandleTouchDown);
    touchable.TouchUp.Add(this, &HandBrake::HandleRelease);
    touchable.EndMove.Add(this, &HandBrake::HandleRelease);
    touchable.TouchCancel.Add(this, &HandBrake::HandleRelease);
}

void HandBrake::OnFirstFrame()
{
    startRotation = model->EulerAngles();
}

void HandBrake::HandleTouchDown(ObserverTouch&)
{
    targetValue = 1.0f;
    model->SetEulerAngles(targetRotation);
}

void HandBrake::HandleRelease(ObserverTouch&)
{
    targetValue = 0.0f;
    model->SetEulerAngles(startRotation);
}
