#pragma once

#include "engine/core/Component.h"

/// Lets its camera show the world as in a mirror.
class InvertCamera final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<InvertCamera>& type);

    /// Mirrors the picture, or shows it as it is again.
    void Invert() { invert = !invert; }

    void OnBeforeCamera(engine::Camera& camera) override;

private:
    bool invert = false;
};
