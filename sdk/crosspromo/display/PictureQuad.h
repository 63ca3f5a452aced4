#pragma once

#include "engine/core/Component.h"

#include <memory>

namespace engine
{
class Material;
class Texture;
} // namespace engine

/// A picture on one of the SDK's own screens: a rectangle of one unit around its object, which its
/// scale makes as large as it should be. It keeps the picture for as long as it shows it.
class PictureQuad final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<PictureQuad>& type);

    /// Null: none.
    void SetPicture(std::shared_ptr<engine::Texture> newPicture);

    /// One that somebody else keeps.
    void SetPicture(engine::Ref<engine::Texture> newPicture);

    engine::Ref<engine::Texture> Picture() const;
    engine::Material& Material();

    void OnCreate() override;

private:
    std::shared_ptr<engine::Texture> picture;
};
