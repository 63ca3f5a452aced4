#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

/// Tells when the size of the screen has changed.
class ScreenChangeHandler : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ScreenChangeHandler>&) {}

    static inline engine::Event<> ScreenSizeChanged;
    static inline engine::Event<> ScreenSizeChangedForAnimation; ///< after the other one

    void OnCreate() override;
    void OnFrame() override;

protected:
    virtual void OnSizeChange() { ScreenSizeChanged(); }
    virtual void ScreenSizeChangeForAnimation() { ScreenSizeChangedForAnimation(); }

private:
    int screenX = 0;
    int screenY = 0;
};
