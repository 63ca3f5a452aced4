#pragma once

#include "engine/core/Colour.h"
#include "engine/core/Component.h"
#include "engine/core/Vector.h"

#include <vector>

// For people who draw maps; in the game they do nothing.

/// Marks a place for an element.
class MapGizmo final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<MapGizmo>&) {}

    static constexpr engine::Vector3 size{20.0f, 25.0f, 0.0f};
    static constexpr engine::Colour color{1.0f, 0.0f, 0.0f, 0.5f};
};

/// Marks a camera of a map.
class CameraNumeric final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<CameraNumeric>&) {}
};

/// The ways between a map's places, as lines of dots.
class MapLineCreator final : public engine::Component
{
public:
    /// Bends towards a third point; straight unless that is set.
    struct Line
    {
        Line() = default;
        Line(const engine::Vector3& start, const engine::Vector3& end)
            : Line(start, end, (start + end) * 0.5f)
        {
        }
        Line(const engine::Vector3& start, const engine::Vector3& end,
             const engine::Vector3& control)
            : p0(start),
              p1(end),
              b0(control)
        {
        }

        static void Describe(engine::TypeBuilder<Line>& type);

        /// @param t 0 at the start, 1 at the end
        engine::Vector3 GetPoint(float t) const;

        engine::Vector3 p0;
        engine::Vector3 p1;
        engine::Vector3 b0;
    };

    static void Describe(engine::TypeBuilder<MapLineCreator>& type);

    engine::Ref<engine::Transform> pointsParent;
    std::vector<Line> lines;
    engine::Ref<engine::SceneObject> dotMoldin; ///< the template of a dot
    bool showMidpointHandles = true;
    float lineWidth = 4.0f;
    double dotStep = 0.1f; ///< along a line of length 1
    double minDistanceFromCenter = 0.3;
};
