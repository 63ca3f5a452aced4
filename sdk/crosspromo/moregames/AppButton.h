#pragma once

#include "engine/gui/Selectable.h"

#include <string>

/// Something in the more-games window that leads to another application: to its page in the store,
/// or to the application itself where it is on the device.
class AppButton : public engine::Selectable
{
public:
    static void Describe(engine::TypeBuilder<AppButton>& type);

    /// Its store identifier; empty while it stands for none.
    virtual const std::string& AppId() const = 0;
    bool IsInstalled() const;

    void OnSubmit(const engine::CanvasEvent& event) override;
    void OnPointerClick(const engine::CanvasEvent& event) override { OnSubmit(event); }
};
