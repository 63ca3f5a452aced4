/*
 * Measures the object's bounds once at creation; Size returns that copy until CalculateBounds runs
 * again.
 */
#include "sdk/ui/lists/ListElementPMGUI.h"

#include "engine/core/TypeBuilder.h"
#include "sdk/ui/UtilPMGUI.h"

void ListElementPMGUI::Describe(engine::TypeBuilder<ListElementPMGUI>& type)
{
    type.Base<ListElement>();
}

void ListElementPMGUI::CalculateBounds()
{
    bounds = UtilPMGUI::CalculateObjectBounds(Object());
}
