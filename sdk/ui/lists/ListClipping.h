#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <string>
#include <vector>

namespace engine
{
class Material;
}
class BaseSlideList;

/// Tells materials where a list's window is, so that they show nothing outside of it.
class ListClipping final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ListClipping>& type);

    void OnFrame() override;

    std::vector<engine::Ref<engine::Material>> elementMaterials;
    engine::Ref<BaseSlideList> list;
    std::string shaderPropertyName = "_ClipRect"; ///< middle x and y, width and height

private:
    engine::Vector4 lastVector;
};

/// Its name in the SDK.
using ListClippingPMGUI = ListClipping;
