#pragma once

#include "game/level/PlacedElement.h"

#include <memory>

/// Base of everything that belongs to a scenery rather than to one level.
class NestedLevelElement : public PlacedElement
{
public:
    static void Describe(engine::TypeBuilder<NestedLevelElement>& type);

    void OnCreate() override;
    void OnDestroy() override;

    std::shared_ptr<Placement> ElementSerializable();
    void SetElementSerializable(const std::shared_ptr<Placement>& placement);

    virtual void ResetObjectState() {}
};
