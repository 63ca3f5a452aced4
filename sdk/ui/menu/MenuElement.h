#pragma once

#include "engine/core/Component.h"

class BaseScenodeAnimation;
class BoundsObject;

/// A part of a window that is animated when the window opens and closes.
class MenuElement : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MenuElement>& type);

    bool IsAnimationPlayable() const;

    void OnCreate() override;

    // Its object's own unless they are set.
    engine::Ref<BaseScenodeAnimation> scenodeAnimation;
    engine::Ref<BoundsObject> boundsObject;
};

/// Its name in the SDK.
using MenuElementPMGUI = MenuElement;
