#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <string>

class BaseSlideList;
class ListElement;

/// Hides the elements of a list that are not in focus, while it is at rest.
class BaseSlideListElementHider : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BaseSlideListElementHider>& type);

    void OnCreate() override;

    std::string guiLayerVisible = "GUI";
    std::string guiLayerInvisible = "GUIInvisible";
    engine::Ref<BaseSlideList> list;  ///< its object's own unless it is set
    bool hideOutsideAreaOnly = false; ///< keeps all that reaches into the window

protected:
    void HandleFocusChange(ListElement& focused);

    /// The size of the window, around the list's middle.
    virtual engine::Vector2 HideAreaSize() const;

private:
    void HandleBeginMove();

    int invisibleLayer = 0;
    int visibleLayer = 0;
};
