#pragma once

#include "engine/core/Component.h"

class DisplayItemCount;

/// Shows how many coins the present run has brought.
class CollectedCoinsDisplay final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CollectedCoinsDisplay>& type);

    void OnFirstFrame() override;

private:
    void ShowCount();

    engine::Ref<DisplayItemCount> displayCount; ///< the first below unless it is set
};
