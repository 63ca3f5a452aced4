#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

namespace engine
{
class Camera;
}

/// In authoring tools: maps a whole picture onto its object, and makes it as large as its pixels.
class MeshMaster final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MeshMaster>& type);

    /// For a rectangle of two separate triangles.
    void SetMesh();
    void makePixelPerfect();

    void OnFrame() override;

    engine::Vector2 SizeForPixelPerfect{1024.0f, 768.0f}; ///< the screen's, in pixels
    engine::Ref<engine::Camera> mainCamera;
    bool pixelPerfect = false;

private:
    bool isSetUVMapping = false;
    bool isSetPixelPerfect = false;
};
