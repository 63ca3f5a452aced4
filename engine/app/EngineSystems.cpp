/*
 * Gives a new world its systems; the order of the calls is the order of their turns, so input
 * comes first and the GUI last.
 */
#include "engine/app/EngineSystems.h"

#include "engine/gui/GuiSystem.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/RenderSystem.h"
#include "engine/scene/World.h"

namespace engine
{

void AddEngineSystems(World& world, std::shared_ptr<GraphicsDevice> device)
{
    world.AddSystem(std::make_unique<Input>(world.Outside().input));
    Physics::AddTo(world);
    world.AddSystem(std::make_unique<RenderSystem>(std::move(device)));
    world.AddSystem(std::make_unique<GuiSystem>());
}

} // namespace engine
