/*
 * Registers the number of skid marks as a tracked value, so that a rewind can set it back.
 */
#include "game/vehicles/SkidMarksStateRecorder.h"

#include "engine/scene/SceneObject.h"

void SkidMarksStateRecorder::OnCreate()
{
    marks = GetComponent<carphysics::SkidMarks>();
    values.Add(
        marksState.count, [this] { return marks->Count(); },
        [this](int count) { marks->SetCount(count); });
    RegisterIfAllowed();
}
