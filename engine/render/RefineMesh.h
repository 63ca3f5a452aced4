#pragma once

namespace engine
{

class Mesh;

/// Divides the triangles of a mesh until no side is longer, m. It looks the same, and can be bent.
/// Neighbours divide the sides that they share alike, so that no gap opens between them.
void RefineMesh(Mesh& mesh, float longestSide);

} // namespace engine
