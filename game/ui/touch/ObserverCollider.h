#pragma once

#include "sdk/ui/touch/BaseObserverCollider.h"

/// Something of the game's interface that can be touched.
class ObserverCollider : public BaseObserverCollider
{
public:
    static void Describe(engine::TypeBuilder<ObserverCollider>& type);

    void OnFirstFrame() override;
    void OnDestroy() override;

    bool multiColliderTouch = false; ///< can be held while other such colliders are held

private:
    void HandleInstanceLoaded();
};
