/*
 * Scrolls a material's texture by an offset that grows at each physics step. The step itself eases
 * towards a target whose x changes sign on arrival, so the drift sways in x and runs steadily in
 * y.
 */
#include "game/boats/WaterScript.h"

#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

void WaterScript::Describe(engine::TypeBuilder<WaterScript>& type)
{
    type.Field("deltaOffset", &WaterScript::deltaOffset);
}

void WaterScript::OnCreate()
{
    m1 = GetComponent<engine::Renderer>()->SharedMaterial();
    targetDeltaOffset = deltaOffset;
}

void WaterScript::OnPhysicsStep()
{
    m1->SetTextureOffset("_MainTex", offsetTmp);
    offsetTmp += deltaOffset;
    deltaOffset = engine::Lerp(deltaOffset, targetDeltaOffset, engine::Time::Delta());
    constexpr float near = 0.00001f;
    // Easing covers only a part of the remaining gap, so arrival is judged by nearness. Target and
    // step start out equal, which makes the first flip come in the very first physics step.
    if (engine::Distance(deltaOffset, targetDeltaOffset) < near)
    {
        targetDeltaOffset.x = -targetDeltaOffset.x;
    }
}
