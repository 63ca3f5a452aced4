#pragma once

#include "game/ui/commands/ButtonCommand.h"

#include <vector>

class InvertCamera;

/// Mirrors the whole picture, and the steering with it.
class InverseCameraCommand final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<InverseCameraCommand>& type);

    /// Counts every press, however quickly one follows the other.
    void HandleButtonUp(Button& pressed) override;

    void OnCreate() override;

private:
    std::vector<engine::Ref<InvertCamera>> camerasToInvert;
};
