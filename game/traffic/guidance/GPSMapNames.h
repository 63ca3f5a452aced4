#pragma once

#include "engine/core/Component.h"

namespace VorurazIvoz::Traffic_v2
{

/// Writes the names of the streets beside them on the full map. It stands on the map's paper.
class GPSMapNames final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GPSMapNames>& type);

    void OnFirstFrame() override;

    engine::Ref<engine::SceneObject> nameMoldin; ///< one name, level
    float textHeight = 16.0f;                    ///< map units
};

} // namespace VorurazIvoz::Traffic_v2
