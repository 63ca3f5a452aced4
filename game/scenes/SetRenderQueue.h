#pragma once

#include "engine/core/Component.h"

#include <vector>

namespace engine
{
template <class T>
class TypeBuilder;
}

/// Says when the materials of its object are drawn.
class SetRenderQueue final : public engine::Component
{
public:
    std::vector<int> m_queues = {3000}; ///< by material; those beyond the list keep their queue

    void OnCreate() override;

    static void Describe(engine::TypeBuilder<SetRenderQueue>& type);
};
