#pragma once

#include "engine/core/Component.h"

namespace VorurazIvoz::Traffic_v2
{

/// Changes between the minimap and the full map.
class GPSMapUITmp final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GPSMapUITmp>& type);

    void OpenMap();

    engine::Ref<engine::SceneObject> minimap;
    engine::Ref<engine::SceneObject> map;

private:
    bool isMapOpen = false;
};

} // namespace VorurazIvoz::Traffic_v2
