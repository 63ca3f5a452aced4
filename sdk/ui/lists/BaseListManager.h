#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <vector>

class BasePlacementManager;
class BaseSlideList;
class ListElement;

/// Fills a slide list with the objects below its own.
class BaseListManager : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<BaseListManager>& type);

    virtual void Init();
    virtual void CreateListElements();
    virtual void ClearList();
    virtual engine::Vector2 MatchListSizeToScreen(const engine::Vector2& listSize);

    void OnFirstFrame() override { Init(); }

    bool matchListWidthToScreen = false;
    float widthMargin = 0.0f; ///< kept on each side
    engine::Ref<BaseSlideList> list;

protected:
    /// Makes an object an element of a list.
    virtual ListElement& MakeElement(engine::SceneObject& object) const = 0;

    void MatchListToScreen();

    std::vector<engine::Ref<ListElement>> elements;

private:
    virtual const BasePlacementManager& Placement() const = 0;

    /// Makes the list as wide as the screen, as soon as that is known.
    virtual void FitToScreen() { MatchListToScreen(); }
};
