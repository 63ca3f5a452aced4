/*
 * Works out how high a hand-placed object has to stand on the road, and moves it there. Snap asks
 * the virtual CalculateGroundOffset, and the classes that override it measure the object by its
 * box, its sphere, its child renderers or not at all. The ground is the y of the Road object,
 * which is asked for anew in each calculation. Colliders and the base class's renderer are kept
 * after the first successful search.
 */
#include "game/scenes/MovementHelper.h"

#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/SphereCollider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/scenes/Road.h"

namespace
{

float RoadHeight(const Road& road)
{
    return road.Transform().Position().y;
}

/// A component that is looked up once.
template <class T>
T* FindOnce(engine::Ref<T>& kept, const engine::Component& owner)
{
    // A search that finds nothing leaves the reference null, so it is repeated at each call until
    // the component is there.
    if (kept == nullptr)
    {
        kept = owner.GetComponent<T>();
    }
    return kept.Get();
}

} // namespace

// The private fields can be listed too, because Describe is itself a member.
void MovementHelper::Describe(engine::TypeBuilder<MovementHelper>& type)
{
    type.Field("parentTagName", &MovementHelper::parentTagName)
        .Field("setInHierarchy", &MovementHelper::setInHierarchy)
        .Field("snapRotation", &MovementHelper::snapRotation)
        .Field("snapHeight", &MovementHelper::snapHeight)
        .Field("gridSizeLocal", &MovementHelper::gridSizeLocal)
        .Field("rotationY", &MovementHelper::rotationY);
}

void MovementHelper::SetRotationY(float degrees)
{
    // The angle is kept as given, so -90 stays -90 here whatever form the transform reports it in.
    rotationY = degrees;
    const engine::Vector3 angles = Transform().LocalEulerAngles();
    Transform().SetLocalEulerAngles({angles.x, degrees, angles.z});
}

void MovementHelper::Snap()
{
    // Only the height changes; x and z are written back as they were read.
    const engine::Vector3 position = Transform().LocalPosition();
    Transform().SetLocalPosition({position.x, CalculateGroundOffset(), position.z});
}

float MovementHelper::CalculateGroundOffset()
{
    engine::LogInfo("CALC");
    const engine::Ref<Road> road = Road::Instance();
    if (road == nullptr)
    {
        // Snap writes this value back to the same local position, so without a road the object
        // stays where it is.
        return Transform().LocalPosition().y;
    }
    const engine::Renderer* const renderer = FindOnce(usedRenderer, *this);
    // With the road at 0.5, a renderer extent of 1 and an anchor offset of 0.2, the result is 1.7.
    // Without a renderer the object's origin goes on the road.
    return renderer != nullptr
               ? RoadHeight(*road) + renderer->Bounds().Extents().y + rendererAnchorOffset.y
               : RoadHeight(*road);
}

float MovementHelper::Round(float input, float step)
{
    // The step is tested first to avoid a division by zero, and a zero step gives 0, not the
    // input. For 1.3 with a step of 0.5, the quotient 2.6 becomes 3 and the result 1.5.
    return step == 0.0f ? 0.0f : static_cast<float>(engine::Round(input / step)) * step;
}

void FixedHeightMovementHelper::Describe(engine::TypeBuilder<FixedHeightMovementHelper>& type)
{
    type.Base<MovementHelper>();
}

void ColliderMovementHelper::Describe(engine::TypeBuilder<ColliderMovementHelper>& type)
{
    type.Base<MovementHelper>().Field("gizmoColorBase", &ColliderMovementHelper::gizmoColorBase);
}

float ColliderMovementHelper::CalculateGroundOffset()
{
    const engine::Ref<Road> road = Road::Instance();
    const engine::BoxCollider* const box = FindOnce(collider, *this);
    // Both are needed: a road without a box, or a box without a road, leaves only the present
    // height to return.
    if (road == nullptr || box == nullptr)
    {
        return Transform().Position().y;
    }
    // Half the box, stretched by the object's own scale: a size of 2 at scale 3 gives 2 * 0.5 * 3
    // = 3.
    const float halfHeight = box->Size().y * 0.5f * Transform().LocalScale().y;
    return RoadHeight(*road) + halfHeight - box->Centre().y;
}

void ColliderSphereMovementHelper::Describe(engine::TypeBuilder<ColliderSphereMovementHelper>& type)
{
    type.Base<MovementHelper>().Field("gizmoColorBase",
                                      &ColliderSphereMovementHelper::gizmoColorBase);
}

float ColliderSphereMovementHelper::CalculateGroundOffset()
{
    const engine::Ref<Road> road = Road::Instance();
    const engine::SphereCollider* const sphere = FindOnce(collider, *this);
    if (road == nullptr || sphere == nullptr)
    {
        return Transform().Position().y;
    }
    // Placed levels count on half the radius.
    const float height = sphere->Radius() * 0.5f * Transform().LocalScale().y;
    // With the road at 0, a radius of 2, a scale of 1 and a centre at 0, this gives 1.
    return RoadHeight(*road) + height - sphere->Centre().y;
}

void ChildColliderMovementHelper::Describe(engine::TypeBuilder<ChildColliderMovementHelper>& type)
{
    type.Base<MovementHelper>().Field("gizmoColorBase",
                                      &ChildColliderMovementHelper::gizmoColorBase);
}

// Measures nothing on the object: the road's height is the answer as it stands.
float ChildColliderMovementHelper::CalculateGroundOffset()
{
    const engine::Ref<Road> road = Road::Instance();
    return road != nullptr ? RoadHeight(*road) : Transform().Position().y;
}

void ChildRendererMovementHelper::Describe(engine::TypeBuilder<ChildRendererMovementHelper>& type)
{
    type.Base<MovementHelper>();
}

float ChildRendererMovementHelper::CalculateGroundOffset()
{
    // Has to come first, since both the test for emptiness and the sum below read what it stores.
    CalculateBounds();
    const engine::Ref<Road> road = Road::Instance();
    if (road == nullptr || rendererBounds.IsEmpty())
    {
        return Transform().Position().y;
    }
    // With the road at 0, the object at 2 and bounds with centre 1.5 and extent 1, the offset is
    // 0.5 and the result 1.5. The centre then comes to 1 and the lower edge to 0, on the road.
    return RoadHeight(*road) + boundsOffset.y + rendererBounds.Extents().y;
}

void ChildRendererMovementHelper::CalculateBounds()
{
    // Starts over at each call, so nothing is left from renderers that have moved or gone.
    rendererBounds = {};
    bool isFirst = true;
    for (const engine::Ref<engine::Renderer>& renderer :
         GetComponentsInChildren<engine::Renderer>())
    {
        // True for the first renderer only. Its bounds replace the default ones instead of being
        // merged with them, so the result spans the renderers and nothing else.
        if (std::exchange(isFirst, false))
        {
            rendererBounds = renderer->Bounds();
        }
        else
        {
            rendererBounds.Encapsulate(renderer->Bounds());
        }
    }
    boundsOffset = Transform().Position() - rendererBounds.centre;
}
