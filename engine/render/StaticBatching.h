#pragma once

namespace engine
{

class SceneObject;

/// Merges the meshes below an object that stand still and look alike, so that each neighbourhood is
/// drawn as one. Whatever carries more than a mesh and colliders may move, and stays as it is.
/// @return how many meshes have been merged into others
int CombineStaticMeshes(SceneObject& root);

} // namespace engine
