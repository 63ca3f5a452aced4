/*
 * Keeps the list of renderers, their materials and what they were last told about being visible.
 * Renderers enter the list when constructed and leave it when destroyed; RenderSystem walks
 * through it to find what a camera sees. Materials are shared references until OwnMaterial swaps
 * one for a copy that the renderer owns.
 */
#include "engine/render/Renderer.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"

namespace engine
{

namespace
{

// Never deleted, so that renderers destroyed while the program ends still find the list.
std::vector<Renderer*>& AllRenderers()
{
    static auto* renderers = new std::vector<Renderer*>;
    return *renderers;
}

} // namespace

Renderer::Renderer()
{
    AllRenderers().push_back(this);
}

Renderer::~Renderer()
{
    // The order stays: it decides between things at the same distance.
    std::vector<Renderer*>& all = AllRenderers();
    // The search runs backwards, which is quick for renderers created lately. A reverse iterator's
    // base() lies one element further on, so std::next is needed to erase the one found.
    all.erase(std::next(std::find(all.rbegin(), all.rend(), this)).base());
}

const std::vector<Renderer*>& Renderer::All()
{
    return AllRenderers();
}

void Renderer::Describe(TypeBuilder<Renderer>& type)
{
    type.Property("materials", &Renderer::SharedMaterials, &Renderer::TakeMaterials)
        .Field("sortingLayer", &Renderer::sortingLayer)
        .Field("sortingOrder", &Renderer::sortingOrder)
        .Field("castsShadow", &Renderer::castsShadow)
        .Field("receivesShadow", &Renderer::receivesShadow)
        .Field("lightmapIndex", &Renderer::lightmapIndex)
        .Field("lightmapScaleOffset", &Renderer::lightmapScaleOffset);
}

engine::Bounds Renderer::Bounds() const
{
    const engine::Bounds local = LocalBounds();
    return IsInWorldSpace() ? local : local.Moved(Transform().LocalToWorld());
}

void Renderer::SetSharedMaterials(std::vector<Ref<Material>> newMaterials)
{
    materials = std::move(newMaterials);
}

Ref<Material> Renderer::SharedMaterial(int index) const
{
    // A negative index turns into a huge number and gives null, like one past the end.
    const std::size_t place = static_cast<std::size_t>(index);
    return place < materials.size() ? materials[place] : nullptr;
}

void Renderer::SetSharedMaterial(Ref<Material> material, int index)
{
    const std::size_t place = static_cast<std::size_t>(index);
    // Gaps are filled with null: setting index 3 in a list of one leaves 1 and 2 null.
    materials.resize(std::max(materials.size(), place + 1));
    materials[place] = material;
}

// The copy takes the place of the shared material, so the next call recognises it by its address
// and returns it. An empty place gets a copy of a default Material. References stay valid when
// more copies are added, as each has its own allocation.
Material& Renderer::OwnMaterial(int index)
{
    const Ref<Material> shared = SharedMaterial(index);
    for (const std::unique_ptr<Material>& own : ownMaterials)
    {
        if (shared == own.get())
        {
            return *own;
        }
    }
    Material& copy = AddOwnMaterial(shared != nullptr ? *shared : Material());
    SetSharedMaterial(&copy, index);
    return copy;
}

Material& Renderer::AddOwnMaterial(const Material& original)
{
    Material& copy = *ownMaterials.emplace_back(std::make_unique<Material>(original));
    copy.isOwnCopy = true;
    return copy;
}

void Renderer::TakeMaterials(std::vector<Ref<Material>> newMaterials)
{
    for (Ref<Material>& material : newMaterials)
    {
        // A copy marked as own belongs to another renderer and would vanish with it, so it is
        // copied again; shared materials are taken as they are.
        if (material != nullptr && material->isOwnCopy)
        {
            material = &AddOwnMaterial(*material);
        }
    }
    SetSharedMaterials(std::move(newMaterials));
}

bool Renderer::IsVisible() const
{
    const RenderSystem* system = World::Current().FindSystem<RenderSystem>();
    return system != nullptr && system->Saw(*this);
}

void Renderer::TellVisible(bool isVisible)
{
    // It starts as false, so a renderer that has not been seen yet is not told that it became
    // invisible.
    if (std::exchange(wasToldVisible, isVisible) == isVisible)
    {
        return;
    }
    Object().ForEachComponent([isVisible](Component& component) {
        World::Guard(component, [&] {
            isVisible ? component.OnBecameVisible() : component.OnBecameInvisible();
        });
    });
}

} // namespace engine
