/*
 * Turns the focus number that a SlideListPMGUI reports into an element for the shared hiding code.
 */
#include "sdk/ui/lists/SlideListElementHiderPMGUI.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "sdk/ui/lists/ListElement.h"
#include "sdk/ui/lists/SlideListPMGUI.h"

void SlideListElementHiderPMGUI::Describe(engine::TypeBuilder<SlideListElementHiderPMGUI>& type)
{
    type.Base<BaseSlideListElementHider>();
}

void SlideListElementHiderPMGUI::OnCreate()
{
    // Has to come first, since it finds the list when none was set.
    BaseSlideListElementHider::OnCreate();
    list->GetComponent<SlideListPMGUI>()->FocusChange.Add(
        this, &SlideListElementHiderPMGUI::HandleFocusIndexChange);
}

void SlideListElementHiderPMGUI::HandleFocusIndexChange(int item)
{
    // A negative number wraps to a huge one, so the single comparison below rejects it too, as it
    // does every number while the list is empty.
    const auto index = static_cast<std::size_t>(item);
    if (index < list->Elements().size())
    {
        HandleFocusChange(*list->Elements()[index]);
    }
}
