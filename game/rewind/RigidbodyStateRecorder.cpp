/*
 * Copies a body's pose and speeds into a record, and puts them back when a moment is shown. The
 * base class decides when either happens; this class supplies the values. Between two records the
 * pose is blended, while the speeds come from the earlier one.
 */
#include "game/rewind/RigidbodyStateRecorder.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

void RigidbodyStateRecorder::Describe(engine::TypeBuilder<RigidbodyStateRecorder>& type)
{
    DescribeIntervals(type);
}

void RigidbodyStateRecorder::OnCreate()
{
    // Fetched before registering, because CanRecord answers by this reference.
    rigBody = GetComponent<engine::Rigidbody>();
    RegisterIfAllowed();
}

void RigidbodyStateRecorder::SetRecordValue(float time, RigidbodyStateRecord& record)
{
    record.FrameTime = time;
    record.bodyPosition = Transform().LocalPosition();
    record.bodyRotation = Transform().LocalRotation();
    record.velocity = rigBody->Velocity();
    record.angularVelocity = rigBody->AngularVelocity();
}

void RigidbodyStateRecorder::SetObjectState(const RigidbodyStateRecord& record,
                                            const RigidbodyStateRecord* recordNext,
                                            float interpolationProgress)
{
    // The last record has no successor and is blended with itself, which leaves it unchanged.
    // Otherwise x = 2 and x = 4 at progress 0.25 give 2.5.
    const RigidbodyStateRecord& next = recordNext != nullptr ? *recordNext : record;
    Transform().SetLocalPosition(
        Lerp(record.bodyPosition, next.bodyPosition, interpolationProgress));
    Transform().SetLocalRotation(
        Lerp(record.bodyRotation, next.bodyRotation, interpolationProgress));
    SetVelocity(*rigBody, record.velocity);
    rigBody->SetAngularVelocity(record.angularVelocity);
}
