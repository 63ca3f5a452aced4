/*
 * Saves the local position, rotation and scale of each part in list order, and puts them back by
 * the same index. Reordering the parts would therefore give them each other's places.
 */
#include "game/level/ObstacleWithChild.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/Transform.h"

namespace
{

using PartPlaces = engine::Array<std::shared_ptr<TransformValue>>;

} // namespace

void ObstacleWithChild::Describe(engine::TypeBuilder<ObstacleWithChild>& type)
{
    type.Base<LevelElement>().Field("childTransforms", &ObstacleWithChild::childTransforms);
}

void ObstacleWithChild::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    std::vector<std::shared_ptr<::TransformValue>> places;
    for (const engine::Ref<engine::Transform>& part : childTransforms)
    {
        places.push_back(std::make_shared<::TransformValue>(
            part->LocalPosition(), part->LocalRotation(), part->LocalScale()));
    }
    elementParameters->Set("childrenTransforms", PartPlaces(std::move(places)));
}

void ObstacleWithChild::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    const PartPlaces& places = Parameter<PartPlaces>("childrenTransforms");
    // The stored list and the present parts may differ in number. With 3 stored places and 5
    // parts, the first 3 are arranged and the other 2 stay as they are.
    const std::size_t count = std::min(places.Size(), childTransforms.size());
    for (std::size_t index = 0; index < count; ++index)
    {
        engine::Transform& part = *childTransforms[index];
        part.SetLocalPosition(places[index]->Position());
        part.SetLocalEulerAngles(places[index]->Rotation());
        part.SetLocalScale(places[index]->Scale());
    }
}
