#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "sdk/ui/lists/Alignment.h"

#include <vector>

namespace engine
{
class Sprite;
}

/// A bar that grows towards a progress, and changes its colour on the way.
class BarProgress final : public engine::Component
{
public:
    struct ColorZone
    {
        float changeValue = 0.0f;                  ///< the progress above which it begins
        engine::Ref<engine::Sprite> zoneIndicator; ///< is put there
        engine::Colour color;

        static void Describe(engine::TypeBuilder<ColorZone>& type);
    };

    static void Describe(engine::TypeBuilder<BarProgress>& type);

    /// 0 to 1. The bar moves a little with each setting.
    float Progress() const { return progress; }
    void SetProgress(float value);

    /// Puts the marks on the bar anew.
    void InitColorZones();

    engine::Event<int> ZoneChanged; ///< 0 before the first zone

    void OnCreate() override;

    engine::Ref<engine::Transform> bar; ///< its scale of 1 is the full bar
    Alignment alignment = Alignment::Horizontal;
    engine::Ref<engine::Sprite> barSprite; ///< shows the colour; may be absent
    std::vector<ColorZone> colorZones;     ///< in ascending order

private:
    void ScaleBar(float value);
    int ZoneOf(float value) const;

    engine::Colour defaultColor;
    engine::Colour currentColor; ///< the bar changes towards it
    int zone = 0;
    float progress = 0.0f;
};
