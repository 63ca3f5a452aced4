#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <string>
#include <vector>

namespace VorurazIvoz::Traffic_v2
{

class TrafficLineGroup;

/// Writes the names of the streets on them on the full map. It stands on the map's
/// paper, below whatever may cover a name.
class GPSMapNames final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<GPSMapNames>& type);

    void OnFirstFrame() override;

    engine::Ref<engine::SceneObject> nameMoldin; ///< one name, level
    float margin = 12.0f;                        ///< beside its letters, map units

private:
    /// A name on the map.
    struct Place
    {
        engine::Vector2 middle;
        engine::Vector2 way; ///< in which it is read
        float width = 0.0f;

        bool Touches(const Place& other) const;
    };

    void Write(const std::string& street, const TrafficLineGroup& lane);

    std::vector<Place> taken;
};

} // namespace VorurazIvoz::Traffic_v2
