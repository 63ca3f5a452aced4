#pragma once

#include "game/devtools/PaxelWindow.h"

#include <array>

/// Shows how long the camera on its object takes to draw.
class RenderTimeInMs : public PaxelWindow
{
public:
    static void Describe(engine::TypeBuilder<RenderTimeInMs>& type);

    RenderTimeInMs();

    void OnBeforeCamera(engine::Camera& camera) override;
    void OnAfterCamera(engine::Camera& camera) override;

protected:
    void Draw() override;

    float goodUpTo = 2.0f; ///< ms
    float bearableUpTo = 4.0f;

private:
    void DrawTime(const std::string& label, double seconds) const;

    std::array<double, 30> intervalsEnds{}; ///< the last pictures, s
    std::size_t index = 0;                  ///< the one that comes next
    double intervalStart = 0.0;
};

/// The same, with switches for what stands in the way: rows of trees, and the camera's angle.
class TreeMultiplicator final : public RenderTimeInMs
{
public:
    static void Describe(engine::TypeBuilder<TreeMultiplicator>& type);

    TreeMultiplicator();

    engine::Ref<engine::Camera> cam;
    std::vector<engine::Ref<engine::SceneObject>> lines;

private:
    void Draw() override;
    void DrawTrees();
    void DrawFieldOfView();

    int currentIndex = 0;
};
