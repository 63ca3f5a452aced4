#pragma once

#include "engine/core/Component.h"
#include "engine/core/Quaternion.h"

#include <memory>

class btGeneric6DofSpring2Constraint;
class btRigidBody;

namespace engine
{

class Rigidbody;

/// Holds the body on its object to another body. What the joint says can be changed at any time; it
/// holds nothing as long as one of the bodies is missing.
class Joint : public Component
{
public:
    ~Joint() override;
    static void Describe(TypeBuilder<Joint>& type);

    Ref<Rigidbody> ConnectedBody() const { return connectedBody; }
    void SetConnectedBody(Ref<Rigidbody> body) { connectedBody = body; }

    /// The point that is held, in the space of this object.
    const Vector3& Anchor() const { return anchor; }
    void SetAnchor(const Vector3& newAnchor) { anchor = newAnchor; }

    /// The point that it is held to, in the space of the connected body's object. Setting it ends
    /// the search for it.
    const Vector3& ConnectedAnchor() const { return connectedAnchor; }
    void SetConnectedAnchor(const Vector3& newAnchor);

    /// Whether the connected anchor is where the anchor is when the bodies are joined.
    bool FindsConnectedAnchor() const { return findsConnectedAnchor; }
    void SetFindsConnectedAnchor(bool finds) { findsConnectedAnchor = finds; }

    /// Whether the two bodies collide with each other.
    bool LetsBodiesCollide() const { return letsBodiesCollide; }
    void SetLetsBodiesCollide(bool collide) { letsBodiesCollide = collide; }

    void OnEnable() override;
    void OnDisable() override;

protected:
    Joint();

    /// How the joint's axes stand on this object.
    virtual Quaternion AxesRotation() const { return {}; }

    /// Hands limits and springs to the library.
    virtual void Limit(btGeneric6DofSpring2Constraint& constraint) const = 0;

private:
    friend class Simulation;

    /// Before each step: joins the bodies or lets them go, and takes up all changes.
    void BeginStep();
    void Join(Rigidbody& body);
    void Release();
    bool Holds(const btRigidBody& body) const;

    Ref<Rigidbody> connectedBody;
    Vector3 anchor;
    Vector3 connectedAnchor;
    bool findsConnectedAnchor = true;
    bool letsBodiesCollide = false;

    std::unique_ptr<btGeneric6DofSpring2Constraint> constraint; ///< while it holds
    Ref<Rigidbody> joinedBody;
    Quaternion joinedRotation; ///< of this object as seen from the connected body, when joined
    Vector3 placeOnBody;       ///< where this object is on its body, when joined
};

} // namespace engine
