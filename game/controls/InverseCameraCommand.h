#pragma once

#include "game/controls/LitButtonCommand.h"

#include <vector>

class InvertCamera;

/// Mirrors the whole picture, and the steering with it, as long as its scene is there.
class InverseCameraCommand final : public LitButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<InverseCameraCommand>& type);

    /// Counts every press, however quickly one follows the other.
    void HandleButtonUp(Button& pressed) override;

    void OnCreate() override;
    void OnDestroy() override;

private:
    static void PlaceMirrors();
    bool IsOn() const override;

    std::vector<engine::Ref<InvertCamera>> camerasToInvert;
};
