#pragma once

#include "engine/core/Geometry.h"

#include <span>
#include <vector>

namespace engine
{

class Camera;
class Material;
class Mesh;
class Renderer;

/// What one camera is about to draw. Renderers add to it.
class DrawList
{
public:
    struct Item
    {
        const Renderer* renderer = nullptr;
        const Mesh* mesh = nullptr;
        const Material* material = nullptr; ///< null: plain white
        int part = 0;                       ///< of the mesh
        Matrix pose;
        std::span<const Matrix> bones;
        Bounds bounds;         ///< of the renderer, in the world
        float distance = 0.0f; ///< of the bounds' centre along the camera's view, m
    };

    explicit DrawList(const engine::Camera& newCamera) : camera(newCamera) {}

    /// Who looks, for what turns towards the camera.
    const engine::Camera& Camera() const { return camera; }

    /// Lets a renderer add what it looks like.
    /// @param simplicity by how many steps simpler its meshes may be
    void Add(Renderer& renderer, const Bounds& bounds, int simplicity);

    /// For renderers: adds every part of a mesh with the renderer's material for it. The mesh must
    /// stay as it is until the camera has drawn.
    /// @param bones where the bones take the vertices of a mesh with weights, in the world
    void Add(const Renderer& renderer, const Mesh& mesh, const Matrix& pose,
             std::span<const Matrix> bones = {});

    const std::vector<Item>& Items() const { return items; }

private:
    const engine::Camera& camera;
    std::vector<Item> items;
    Bounds bounds; ///< of the renderer that adds at this moment
    float distance = 0.0f;
    int simplicity = 0;
};

} // namespace engine
