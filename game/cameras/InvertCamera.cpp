#include "game/cameras/InvertCamera.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"

void InvertCamera::Describe(engine::TypeBuilder<InvertCamera>& type)
{
    type.Field("invert", &InvertCamera::invert);
}

void InvertCamera::OnBeforeCamera(engine::Camera& camera)
{
    camera.ResetProjectionMatrix(); // the picture may have another shape by now
    if (invert)
    {
        camera.SetProjectionMatrix(camera.ProjectionMatrix() *
                                   engine::Matrix::Pose({}, {}, {-1.0f, 1.0f, 1.0f}));
    }
    // What was seen from the front is drawn the other way round in a mirror.
    camera.hasInvertedCulling = invert;
}
