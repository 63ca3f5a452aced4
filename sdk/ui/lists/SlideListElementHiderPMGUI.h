#pragma once

#include "sdk/ui/lists/BaseSlideListElementHider.h"

/// Hides the elements of a list of the SDK that are not in focus.
class SlideListElementHiderPMGUI final : public BaseSlideListElementHider
{
public:
    static void Describe(engine::TypeBuilder<SlideListElementHiderPMGUI>& type);

    void OnCreate() override;

private:
    void HandleFocusIndexChange(int item);
};
