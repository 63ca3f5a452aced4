#pragma once

#include "engine/core/Component.h"

class DisplayItemCount;

namespace engine
{
class SpriteFont;
}

/// Shows how many coins the present run has brought, and how many finds of the level are made.
class CollectedCoinsDisplay final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CollectedCoinsDisplay>& type);

    void OnFirstFrame() override;

private:
    void ShowCount();

    engine::Ref<DisplayItemCount> displayCount; ///< the first below unless it is set
    engine::Ref<engine::SpriteFont> finds;      ///< "3 of 24 found"; may be absent
};
