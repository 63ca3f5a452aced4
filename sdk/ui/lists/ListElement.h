#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

class BoundsObject;
class BaseSlideList;

/// Something in a slide list.
class ListElement : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ListElement>& type);

    /// Width and height, measured now.
    virtual engine::Vector2 Size() const;

    void OnCreate() override;

    engine::Ref<BoundsObject> boundsObject; ///< its object's own unless it is set
    engine::Ref<BaseSlideList> slideList;   ///< the list that has taken it
};
