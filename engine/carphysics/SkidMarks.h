#pragma once

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace carphysics
{

/// The trails that tyres leave on one kind of ground. The oldest marks make room for new ones.
class SkidMarks final : public engine::Renderer
{
public:
    static void Describe(engine::TypeBuilder<SkidMarks>& type);

    /// Stands for "no section before this one".
    static constexpr int none = -1;

    int mostSections = 1024;
    float shortestSection = 0.25f; ///< m
    float rollingIntensity = 0.0f; ///< of the ruts that tyres press in without slipping, 0..1

    /// Adds a section that goes on from another one, or begins a trail.
    /// @param width of the tyre, m
    /// @param intensity 0 cannot be seen, 1 is darkest
    /// @return the section, to go on from
    int AddMark(const engine::Vector3& point, const engine::Vector3& normal, float width,
                float intensity, int previous);

    /// How many sections there have been. With fewer, the later ones are hidden until new ones
    /// take their place.
    int Count() const { return nextSerial; }
    void SetCount(int count);

    engine::Bounds LocalBounds() const override;
    bool IsInWorldSpace() const override { return true; }
    void Draw(engine::DrawList& list) override;

private:
    struct Section
    {
        engine::Vector3 point;
        engine::Vector3 left;
        engine::Vector3 right;
        engine::Vector3 normal;
        float intensity = 0.0f;
        int previous = none;
        int serial = none; ///< tells a section from an older one in the same place
    };

    const Section* Find(int serial) const;

    /// Gives a section its two edges, so far to each side.
    static void Widen(Section& section, const engine::Vector3& side);
    void BuildMesh() const;

    std::vector<Section> sections; ///< a ring
    int nextSerial = 0;

    mutable bool hasChanged = false; ///< the mesh is older than the sections
    mutable engine::Mesh mesh;
};

} // namespace carphysics
