#include "sdk/ui/lists/BaseListManager.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "sdk/ui/lists/BaseSlideList.h"
#include "sdk/ui/lists/ListElement.h"
#include "sdk/ui/placement/BasePlacementManager.h"

void BaseListManager::Describe(engine::TypeBuilder<BaseListManager>& type)
{
    type.Field("matchListWidthToScreen", &BaseListManager::matchListWidthToScreen)
        .Field("widthMargin", &BaseListManager::widthMargin)
        .Field("list", &BaseListManager::list);
}

void BaseListManager::Init()
{
    if (list == nullptr)
    {
        return;
    }
    if (matchListWidthToScreen)
    {
        FitToScreen();
    }
    CreateListElements();
    list->AddElementRange(elements);
}

void BaseListManager::MatchListToScreen()
{
    list->SetVisibleArea(MatchListSizeToScreen(list->VisibleArea()));
}

engine::Vector2 BaseListManager::MatchListSizeToScreen(const engine::Vector2& listSize)
{
    const float screenWidth = Placement().ScreenWorldExtents().x * 2.0f;
    return {screenWidth - widthMargin * 2.0f, listSize.y};
}

void BaseListManager::CreateListElements()
{
    for (engine::Transform* child : Transform().Children())
    {
        elements.emplace_back(&MakeElement(child->Object()));
    }
}

void BaseListManager::ClearList()
{
    elements.clear();
    list->ClearList();
}
