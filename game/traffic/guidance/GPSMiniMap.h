#pragma once

#include "engine/core/Component.h"

#include <memory>

namespace engine
{
class Mesh;
class Renderer;
class RenderTexture;
} // namespace engine

namespace VorurazIvoz::Traffic_v2
{

/// The small map that the player sees while guided: shows what the guidance's map camera sees, and
/// carries the icons of traffic cars.
class GPSMiniMap final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GPSMiniMap>& type);

    /// A hidden icon that follows a traffic car.
    engine::SceneObject& RegisterTrafficCar(engine::Transform& target);

    GPSMiniMap();
    ~GPSMiniMap() override;

    void OnCreate() override;
    void OnEnable() override { ShowWithPath(); }

    engine::Ref<engine::SceneObject> trafficCarIconMoldin;
    engine::Ref<engine::SceneObject> content; ///< everything that one sees; only there with a way
    engine::Ref<engine::Renderer> picture;    ///< gets what the camera sees
    float pictureSize = 40.0f;                ///< in its own units

private:
    void ShowWithPath();

    std::unique_ptr<engine::RenderTexture> texture;
    std::unique_ptr<engine::Mesh> quad;
};

} // namespace VorurazIvoz::Traffic_v2
