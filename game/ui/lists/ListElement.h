#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

class BoundsObject;
class SlideList;

/// Something in a slide list.
class ListElement final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ListElement>& type);

    /// Width and height, measured now.
    engine::Vector2 Size() const;

    void OnCreate() override;

    engine::Ref<BoundsObject> boundsObject; ///< its object's own unless it is set
    engine::Ref<SlideList> slideList;       ///< the list that has taken it
};
