#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"
#include "engine/physics/SurfaceMaterial.h"

#include <memory>

class btCollisionShape;

namespace engine
{

class Rigidbody;
struct ColliderState;

/// A shape that things touch and that rays hit. It belongs to the nearest body on its object or
/// above, which may have many; without one it is fixed scenery. The size follows the object's
/// scale, and a shape that has shrunk to nothing is not there.
class Collider : public Component
{
public:
    ~Collider() override;
    static void Describe(TypeBuilder<Collider>& type);

    /// A trigger notices what enters it, and lets it pass.
    bool IsTrigger() const { return isTrigger; }
    void SetTrigger(bool trigger);

    Ref<SurfaceMaterial> Material() const { return material; }
    void SetMaterial(Ref<SurfaceMaterial> newMaterial) { material = newMaterial; }

    /// The box in the world around the shape as it is now, also while the collider is disabled.
    virtual engine::Bounds Bounds() const = 0;

    /// The body that the collider belongs to, or null.
    Ref<Rigidbody> Body() const;

    void OnEnable() override;
    void OnDisable() override;

protected:
    Collider();

    /// Tells the simulation that the shape has changed.
    void Reshape();

    /// The shape around the origin of its own space, at a scale; null when nothing is left of it.
    virtual std::unique_ptr<btCollisionShape> CreateShape(const Vector3& scale) const = 0;

    /// Where the shape stands on its object.
    virtual Vector3 ShapeCentre() const { return {}; }
    virtual Quaternion ShapeRotation() const { return {}; }

private:
    friend class Simulation;
    friend struct ColliderState;

    bool isTrigger = false;
    Ref<SurfaceMaterial> material;
    std::unique_ptr<ColliderState> state; ///< while it takes part in the simulation
};

} // namespace engine
