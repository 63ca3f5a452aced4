#pragma once

#include "engine/core/Geometry.h"
#include "sdk/ui/lists/ListElement.h"

/// Something in a list of the SDK; as large as it was drawn when it was made.
class ListElementPMGUI : public ListElement
{
public:
    static void Describe(engine::TypeBuilder<ListElementPMGUI>& type);

    engine::Vector2 Size() const override { return {bounds.size.x, bounds.size.y}; }
    virtual void CalculateBounds();

    void OnCreate() override { CalculateBounds(); }

    engine::Bounds bounds;
};
