#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <string>
#include <vector>

namespace VorurazIvoz::Traffic_v2
{

class TrafficLineGroup;

/// Writes each street's name on the street, on the full map. Whatever may cover a name comes after
/// it on the map's paper.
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

    using Lanes = std::vector<engine::Ref<TrafficLineGroup>>;

    /// As near to the middle of the street's first lane as other names allow, or else of the next.
    Place FindPlace(const Lanes& street, float width) const;
    bool IsFree(const Place& place) const;

    void Write(const std::string& name, const Lanes& street);

    std::vector<Place> taken; ///< by the names so far
};

} // namespace VorurazIvoz::Traffic_v2
