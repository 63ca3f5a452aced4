#pragma once

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace engine
{

/// A line through some points, always turned towards the camera.
class LineRenderer final : public Renderer
{
public:
    std::vector<Vector3> points;
    Colour startColour;
    Colour endColour;
    float startWidth = 1.0f; ///< m
    float endWidth = 1.0f;   ///< m
    bool usesWorldSpace = true;
    bool isLoop = false; ///< the last point is joined to the first

    engine::Bounds LocalBounds() const override;
    bool IsInWorldSpace() const override { return usesWorldSpace; }
    void Draw(DrawList& list) override;

    static void Describe(TypeBuilder<LineRenderer>& type);

private:
    Mesh mesh;
};

} // namespace engine
