/*
 * Each frame packs the list's position and visible area into one vector and writes it to the
 * materials under shaderPropertyName, but only when it differs from the one last sent.
 */
#include "sdk/ui/lists/ListClipping.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/scene/Transform.h"
#include "sdk/ui/lists/BaseSlideList.h"

void ListClipping::Describe(engine::TypeBuilder<ListClipping>& type)
{
    type.FormerName("ListClippingPMGUI")
        .Field("elementMaterials", &ListClipping::elementMaterials)
        .Field("list", &ListClipping::list)
        .Field("shaderPropertyName", &ListClipping::shaderPropertyName);
}

void ListClipping::OnFrame()
{
    if (list == nullptr)
    {
        return;
    }
    const engine::Vector3 position = list->Transform().Position();
    const engine::Vector2 area = list->VisibleArea();
    const engine::Vector4 currentVector{position.x, position.y, area.x, area.y};
    if (currentVector == lastVector)
    {
        return;
    }
    // One value stands for all the materials, so a material added to elementMaterials later is
    // written only when the window next moves or changes size.
    lastVector = currentVector;
    for (const engine::Ref<engine::Material>& material : elementMaterials)
    {
        if (material != nullptr)
        {
            material->SetVector(shaderPropertyName, currentVector);
        }
    }
}
