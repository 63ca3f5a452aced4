#pragma once

#include "engine/core/Component.h"

class BoundsObject;
class ScenodeAnimation;

/// A part of a window that is animated when the window opens and closes.
class MenuElement : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MenuElement>& type);

    bool IsAnimationPlayable() const;

    void OnCreate() override;

    // Its object's own unless they are set.
    engine::Ref<ScenodeAnimation> scenodeAnimation;
    engine::Ref<BoundsObject> boundsObject;
};
