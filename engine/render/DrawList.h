#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Ref.h"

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
        const Material* material = nullptr;
        int part = 0;
        Matrix pose;
        float distance = 0.0f; ///< along the camera's view, m
        std::span<const Matrix> bones;
    };

    explicit DrawList(const engine::Camera& newCamera) : camera(newCamera) {}

    /// Who looks, for what turns towards the camera.
    const engine::Camera& Camera() const { return camera; }

    /// Adds every part of a mesh with the renderer's material for it. The mesh must stay as it is
    /// until the camera has drawn.
    /// @param bones where the bones stand, for meshes with weights; in the world
    void Add(const Renderer& renderer, const Mesh& mesh, const Matrix& pose,
             std::span<const Matrix> bones = {});

    std::vector<Item>& Items() { return items; }

private:
    const engine::Camera& camera;
    std::vector<Item> items;
};

} // namespace engine
