#pragma once

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine
{

/// The glare of a lamp: as large on the screen from near as from afar, and gone when something
/// stands before it.
class LensFlare final : public Renderer
{
public:
    LensFlare() { castsShadow = false; }

    Colour colour;
    float brightness = 1.0f; ///< 0: none; also makes it larger

    engine::Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

    static void Describe(TypeBuilder<LensFlare>& type);

private:
    Mesh mesh;
};

} // namespace engine
