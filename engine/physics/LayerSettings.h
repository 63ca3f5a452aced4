#pragma once

namespace engine
{

/// Takes over the names of the layers, and which of them pass through each other, from the resource
/// "Layers". Throws what is wrong with it.
void LoadLayerSettings();

} // namespace engine
