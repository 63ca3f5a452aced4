#pragma once

#include <memory>

namespace engine
{

class GraphicsDevice;
class World;

/// Adds all parts of the engine but sound to a new world, in the order of their turns in a frame.
/// @param device null: nothing is drawn
void AddEngineSystems(World& world, std::shared_ptr<GraphicsDevice> device);

} // namespace engine
