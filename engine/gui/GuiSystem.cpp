/*
 * Each frame's GUI runs here in two passes over the components that answer the Gui hook: measuring
 * fills a layout for each component, and repainting uses that layout. Between the passes the
 * components are sorted by the depth found while measuring, or by the last drawn one where
 * measuring was skipped. The finished overlay then goes to the RenderSystem, if there is one. One
 * GuiPass lives on from frame to frame and carries the pointer and the focus, which the queries
 * from outside read.
 */
#include "engine/gui/GuiSystem.h"

#include "engine/gui/GuiPass.h"
#include "engine/render/RenderSystem.h"
#include "engine/render/Screen.h"

#include <algorithm>
#include <map>

namespace engine
{

namespace
{

/// Components that have switched their measuring pass off.
std::vector<Ref<Component>>& WithoutLayout()
{
    // Never freed, so the Refs in it are not torn down at program exit, after other statics may
    // already be gone.
    static auto* components = new std::vector<Ref<Component>>;
    return *components;
}

} // namespace

class GuiSystem::Implementation
{
public:
    void Draw()
    {
        // Read compares the new pointer with the one still held from the last frame to find
        // presses and movement, so the pass must outlive the frame.
        pass.BeginFrame(Pointer::Read(pass.pointer), {static_cast<float>(Screen::Width()),
                                                      static_cast<float>(Screen::Height())});
        std::vector<Declaration> declarations = CollectComponents();
        for (Declaration& declaration : declarations)
        {
            Measure(declaration);
        }
        // What lies behind is drawn first.
        std::stable_sort(
            declarations.begin(), declarations.end(),
            [](const Declaration& a, const Declaration& b) { return a.depth > b.depth; });
        // Equal depths keep the order in which they were collected: depths 0, 5, 0 are repainted
        // as 5, 0, 0.
        for (Declaration& declaration : declarations)
        {
            Repaint(declaration);
        }
        // The frame is ended even when nothing can draw it.
        const OverlayDrawing& drawing = pass.EndFrame();
        RenderSystem* renderer = World::Current().FindSystem<RenderSystem>();
        if (renderer != nullptr && !drawing.indices.empty())
        {
            renderer->Draw(drawing);
        }
    }

    GuiPass pass;

private:
    struct Declaration
    {
        Ref<Component> component;
        // Filled by Measure and used by Repaint in the same frame; a component that skips
        // measuring is repainted with this empty column.
        GuiLayout layout{GuiLayout::Kind::Column};
        int depth = 0;
    };

    std::vector<Declaration> CollectComponents()
    {
        std::vector<Declaration> declarations;
        World::Current().CallAll(
            Hook::Gui, [&](Component& component) { declarations.push_back({&component}); });
        return declarations;
    }

    void Measure(Declaration& declaration)
    {
        const std::vector<Ref<Component>>& spared = WithoutLayout();
        Component* component = declaration.component.Get();
        if (component == nullptr || !component->IsActiveAndEnabled() ||
            std::find(spared.begin(), spared.end(), component) != spared.end())
        {
            // The component may be gone here, so its id is taken from the Ref.
            declaration.depth = LastDepth(declaration.component.Life());
            return;
        }
        // The pass is shared, so a depth set by the component before must not carry over to this
        // one.
        pass.depth = 0;
        pass.Measure(declaration.layout, component->Life(), [component] { Declare(*component); });
        declaration.depth = pass.depth;
    }

    void Repaint(Declaration& declaration)
    {
        Component* component = declaration.component.Get();
        if (component == nullptr || !component->IsActiveAndEnabled())
        {
            return;
        }
        pass.depth = 0;
        pass.Repaint(declaration.layout, component->Life(), [component] { Declare(*component); });
        // Kept for later frames in which the component is not measured.
        depths[component->Life().index] = pass.depth;
    }

    static void Declare(Component& component)
    {
        World::Guard(component, [&] { component.OnGui(); });
    }

    int LastDepth(LifeId component) const
    {
        const auto known = depths.find(component.index);
        return known != depths.end() ? known->second : 0;
    }

    std::map<std::uint32_t, int> depths; ///< by component, as they were last drawn
};

GuiSystem::GuiSystem() : implementation(std::make_unique<Implementation>()) {}

GuiSystem::~GuiSystem() = default;

void GuiSystem::Draw()
{
    implementation->Draw();
}

std::optional<Rect> GuiSystem::FindControl(std::string_view text) const
{
    const Rect* place = implementation->pass.Find(text);
    return place != nullptr ? std::optional(*place) : std::nullopt;
}

bool GuiSystem::IsControlActive()
{
    const GuiSystem* system = World::Exists() ? World::Current().FindSystem<GuiSystem>() : nullptr;
    // A negative number means that no control has the focus.
    return system != nullptr && (system->implementation->pass.IsAnythingHeld() ||
                                 system->implementation->pass.focused.number >= 0);
}

void GuiSystem::SetAutomaticLayout(Component& component, bool on)
{
    std::vector<Ref<Component>>& spared = WithoutLayout();
    // Removing the component first means that switching off twice leaves one entry, and that
    // switching on needs nothing more. Entries of components that are gone leave with it.
    std::erase_if(spared, [&](const Ref<Component>& entry) {
        return entry == nullptr || entry == &component;
    });
    if (!on)
    {
        spared.emplace_back(&component);
    }
}

} // namespace engine
