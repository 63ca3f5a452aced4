#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <cstdint>
#include <string>

class ListElement;
class SlideList;

/// Hides the elements of a list that are not in focus, while it is at rest.
class SlideListElementHider final : public engine::Component
{
public:
    enum class HideArea : std::int32_t
    {
        ListVisibleArea = 0,
        ListCollider = 1
    };

    static void Describe(engine::TypeBuilder<SlideListElementHider>& type);

    void OnCreate() override;

    std::string guiLayerVisible = "GUI";
    std::string guiLayerInvisible = "GUIInvisible";
    HideArea hideArea = HideArea::ListVisibleArea;
    engine::Ref<SlideList> list;      ///< its object's own unless it is set
    bool hideOutsideAreaOnly = false; ///< keeps all that reaches into the window

private:
    void HandleBeginMove();
    void HandleFocusChange(ListElement& focused);

    engine::Vector2 hideAreaSize;
    int invisibleLayer = 0;
    int visibleLayer = 0;
};
void Describe(engine::TypeBuilder<SlideListElementHider::HideArea>& type);
