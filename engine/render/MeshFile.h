#pragma once

#include "engine/core/Bytes.h"

#include <memory>
#include <string>

namespace engine
{

class Mesh;

/// Meshes as programs write them, PATH.mesh: large ones that were computed during the build and are
/// to be there at once. They have positions, normals, colours and triangles in parts, nothing else.
Bytes PackMesh(const Mesh& mesh);

/// Throws when the file is damaged.
std::unique_ptr<Mesh> ReadPackedMesh(const std::string& file);

} // namespace engine
