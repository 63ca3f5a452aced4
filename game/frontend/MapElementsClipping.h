#pragma once

#include "engine/core/Component.h"

#include <vector>

namespace engine
{
class FlatRenderer;
class SpriteClipping;
} // namespace engine
class MapElement;
class MapTouchSurface;

/// Lets nothing of the map's elements be seen outside of the collider on its object.
class MapElementsClipping final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MapElementsClipping>& type);

    void OnCreate() override;

    engine::Ref<MapTouchSurface> map;

private:
    void HandleElementAdded(MapElement& element);
    void AddClipping();

    engine::Ref<engine::SpriteClipping> clipping;               ///< once there is a camera
    std::vector<engine::Ref<engine::FlatRenderer>> planeBuffer; ///< wait for it
};

/// Puts the map's elements on the visible layer as soon as the map is moved.
class MapElementHider final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MapElementHider>& type);

    void OnCreate() override;

    engine::Ref<MapTouchSurface> mapTouchSurface; ///< its object's own unless it is set
    std::string guiLayerVisible = "GUI";
    std::string guiLayerInvisible = "GUIInvisible";

private:
    void HandleBeginMove();
};
