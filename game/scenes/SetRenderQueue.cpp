/*
 * Gives each material of the object's renderer the queue at the same index, once, on creation.
 * Without a renderer it does nothing.
 */
#include "game/scenes/SetRenderQueue.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

void SetRenderQueue::Describe(engine::TypeBuilder<SetRenderQueue>& type)
{
    type.Field("m_queues", &SetRenderQueue::m_queues);
}

void SetRenderQueue::OnCreate()
{
    const engine::Ref<engine::Renderer> renderer = GetComponent<engine::Renderer>();
    if (renderer == nullptr)
    {
        return;
    }
    // The shorter list decides: three queues and two materials set two, and the third queue is
    // unused.
    const std::size_t count = std::min(m_queues.size(), renderer->SharedMaterials().size());
    for (std::size_t index = 0; index < count; ++index)
    {
        renderer->OwnMaterial(static_cast<int>(index)).SetRenderQueue(m_queues[index]);
    }
}
