#pragma once

#include <memory>
#include <string>

namespace engine
{

class Mesh;

/// Reads meshes that people describe by a few solids, PATH.mesh.json:
///
///     {"solids": [
///         // One solid each. Lengths are metres; "at" is its middle, "turn" degrees about x, y, z.
///         {"box": [1.8, 0.5, 4.2], "at": [0, 0.6, 0], "bevel": 0.1, "colour": "red"},
///         {"ball": [2, 2, 2], "detail": 1},
///         {"cylinder": [0.3, 0.2], "sides": 12, "turn": [0, 0, 90]}, // radius and height
///         {"lathe": [[0, 0], [0.4, 0.1], [0.3, 1]], "sides": 10}, // distances from axis, heights
///         {"extrude": [[0, 0], [0, 1], [2, 0]], "length": 1.6, "along": "x"},
///         {"ground": [60, 40], "cells": [24, 16], "hills": 0.5, // random ones, so high
///          "bumps": [[4, -8, 10, -2]],                          // x, z, radius and height
///          "bands": [[-0.2, "sand"], [3, "grass"]]},            // colours up to these heights
///         {"mesh": "Meshes/Wheel", "at": [0.8, 0.3, 1.2]}
///     ]}
///
/// An outline's points are (x, y) when it is extruded along z, (z, y) along x, (x, z) along y. Each
/// solid can also have
/// - "scale": [x, y, z], and "taper": [x, z], its width and depth at the top compared to its foot;
/// - "smooth": true for round things, "rough": by how many metres its corners are off, as on trees;
/// - "shade": how much darker it is at its foot, 0..1, "mottle": how much its faces differ;
/// - "mirror": "x", "y" or "z" for a second one on the other side;
/// - "repeat": 5 with "step": [1, 0, 0] and "stepTurn": [0, 10, 0] for a row or ring of them;
/// - "part": the number of the material that it is drawn with, 0 for the first.
///
/// A texture covers a square metre of each face. A light map covers the whole mesh, seen from
/// above.
///
/// A mesh for a SkinnedRenderer also says where its bones are at rest, "bones": [[0, 1, 0], ...]. A
/// solid follows one of them, "bone": 0 for the first, or bends, "bone": [0, 1], from the one that
/// moves its foot to the one that moves its top. The renderer's "bones" name the objects, in the
/// same order.
/// Throws what is wrong, and where.
std::unique_ptr<Mesh> ReadMesh(const std::string& file);

} // namespace engine
