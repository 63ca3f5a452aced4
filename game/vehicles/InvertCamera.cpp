#include "game/vehicles/InvertCamera.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

void InvertCamera::Describe(engine::TypeBuilder<InvertCamera>&) {}

void InvertCamera::Invert()
{
    const engine::Ref<engine::Camera> camera = GetComponent<engine::Camera>();
    if (camera == nullptr)
    {
        return;
    }
    invert = !invert;
    camera->SetProjectionMatrix(camera->ProjectionMatrix() *
                                engine::Matrix::Pose({}, {}, {-1.0f, 1.0f, 1.0f}));

    // What was seen from the front is now drawn the other way round.
    camera->hasInvertedCulling = invert;
}
