#pragma once

#include "sdk/ui/lists/BaseSlideListElementHider.h"

#include <cstdint>

/// Hides the elements of a list that are not in focus, while it is at rest.
class SlideListElementHider final : public BaseSlideListElementHider
{
public:
    enum class HideArea : std::int32_t
    {
        ListVisibleArea = 0,
        ListCollider = 1
    };

    static void Describe(engine::TypeBuilder<SlideListElementHider>& type);

    void OnCreate() override;

    HideArea hideArea = HideArea::ListVisibleArea;

private:
    engine::Vector2 HideAreaSize() const override;
};
void Describe(engine::TypeBuilder<SlideListElementHider::HideArea>& type);
