#pragma once

#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <cstdint>
#include <vector>

namespace engine
{
class FlatRenderer;
class SpriteClipping;
} // namespace engine
class ListElement;
class SlideList;

/// Shows of a list's elements only what lies inside its window.
class ListElementClipping final : public engine::Component
{
public:
    enum class ClipArea : std::int32_t
    {
        ListVisibleArea = 0,
        ListCollider = 1
    };

    static void Describe(engine::TypeBuilder<ListElementClipping>& type);

    void OnCreate() override;

    engine::Ref<SlideList> list; ///< its object's own unless it is set
    ClipArea hideArea = ClipArea::ListVisibleArea;

private:
    void Init();
    void HandleElementAdded(ListElement& element);
    void HandleVisibleAreaChanged(const engine::Vector2& area);

    engine::Ref<engine::SpriteClipping> clipping;
    std::vector<engine::Ref<engine::FlatRenderer>> planeBuffer; ///< wait for the clipping
};
void Describe(engine::TypeBuilder<ListElementClipping::ClipArea>& type);
