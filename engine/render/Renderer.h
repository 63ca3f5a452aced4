#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"
#include "engine/render/Material.h"

#include <memory>
#include <vector>

namespace engine
{

class DrawList;

/// Base of everything that cameras see: meshes, sprites, texts, lines, particles. A derived class
/// says how large it is, and hands its triangles over when a camera sees it.
class Renderer : public Component
{
public:
    Renderer();
    ~Renderer() override;

    /// The box around it in the world as it stands now, also while it is switched off.
    engine::Bounds Bounds() const;

    /// The materials, one for each part of the mesh. They may be in use elsewhere as well.
    const std::vector<Ref<Material>>& SharedMaterials() const { return materials; }
    void SetSharedMaterials(std::vector<Ref<Material>> newMaterials);
    Ref<Material> SharedMaterial(int index = 0) const;
    void SetSharedMaterial(Ref<Material> material, int index = 0);

    /// This renderer's own copy of a material, made when it is first asked for.
    Material& OwnMaterial(int index = 0);

    /// Values that hold for this renderer alone, before its materials'.
    const Properties& OwnProperties() const { return ownProperties; }
    void SetOwnProperties(const Properties& properties) { ownProperties = properties; }

    /// Whether it stands where some camera looked in the last frame. Known without a graphics
    /// device too; the components of the object are told when it changes.
    bool IsVisible() const;

    /// Drawn after everything with a lower number. The layer counts before the order.
    int sortingLayer = 0;
    int sortingOrder = 0;

    bool castsShadow = true;
    bool receivesShadow = true;

    /// Which of RenderSettings' light maps lies on it, -1 for none, and where on the map.
    int lightmapIndex = -1;
    Vector4 lightmapScaleOffset{1.0f, 1.0f, 0.0f, 0.0f};

    /// The box around it, in the space that it is drawn in. Empty: never seen.
    virtual engine::Bounds LocalBounds() const = 0;

    /// Whether the local box and the triangles are in the world's space already.
    virtual bool IsInWorldSpace() const { return false; }

    /// Adds what it looks like to a camera's list.
    virtual void Draw(DrawList& list) = 0;

    /// All renderers there are, in the order of their creation; switched off ones and those of
    /// templates too.
    static const std::vector<Renderer*>& All();

    static void Describe(TypeBuilder<Renderer>& type);

private:
    friend class RenderSystem;

    /// Tells the components of the object when this is news.
    void TellVisible(bool isVisible);

    /// A private copy of a material.
    Material& AddOwnMaterial(const Material& original);

    /// For copies of an object: what belongs to the original alone is copied as well.
    void TakeMaterials(std::vector<Ref<Material>> newMaterials);

    std::vector<Ref<Material>> materials;
    std::vector<std::unique_ptr<Material>> ownMaterials;
    Properties ownProperties;
    bool wasToldVisible = false;
    std::int64_t lastDrawn = -1; ///< the frame in which it was last handed to the graphics device
};

} // namespace engine
