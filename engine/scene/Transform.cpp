/*
 * Keeps each object's place relative to its parent and works out its world matrix and rotation
 * only when they are asked for. Setters change local values and call Touch, which marks the object
 * and its descendants as outdated; world getters go through Refresh, which brings the ancestors up
 * to date first. The world setters convert into the parent's space and then act like the local
 * ones. SetParent moves an object between the lists of children and scene roots through Detach and
 * Attach.
 */
#include "engine/scene/Transform.h"

#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

#include <algorithm>

namespace engine
{

void Transform::Describe(TypeBuilder<engine::Transform>& type)
{
    type.Property("position", &Transform::LocalPosition, &Transform::SetLocalPosition)
        .Property("rotation", &Transform::LocalRotation, &Transform::SetLocalRotation)
        .Property("scale", &Transform::LocalScale, &Transform::SetLocalScale);
}

void Transform::SetLocalPosition(const Vector3& position)
{
    localPosition = position;
    Touch();
}

void Transform::SetLocalRotation(const Quaternion& rotation)
{
    localRotation = rotation.Normalised();
    Touch();
}

void Transform::SetLocalScale(const Vector3& scale)
{
    localScale = scale;
    Touch();
}

Vector3 Transform::Position() const
{
    const Matrix& matrix = LocalToWorld();
    return {matrix.values[12], matrix.values[13], matrix.values[14]};
}

Quaternion Transform::Rotation() const
{
    Refresh();
    return worldRotation;
}

void Transform::SetPosition(const Vector3& position)
{
    SetLocalPosition(parent != nullptr ? parent->ToLocalPoint(position) : position);
}

void Transform::SetRotation(const Quaternion& rotation)
{
    SetLocalRotation(parent != nullptr ? parent->Rotation().Inverse() * rotation : rotation);
}

void Transform::SetPose(const Vector3& position, const Quaternion& rotation)
{
    // Written without a Touch of its own, because SetRotation ends in one that covers both values.
    localPosition = parent != nullptr ? parent->ToLocalPoint(position) : position;
    SetRotation(rotation);
}

// Multiplies the scales up the chain, axis by axis: 2 below a parent of 3 below one of 0.5 gives
// 3.
Vector3 Transform::LossyScale() const
{
    Vector3 scale = localScale;
    for (const engine::Transform* ancestor = parent; ancestor != nullptr;
         ancestor = ancestor->parent)
    {
        scale = scale.Scaled(ancestor->localScale);
    }
    return scale;
}

const Matrix& Transform::LocalToWorld() const
{
    Refresh();
    return localToWorld;
}

void Transform::Refresh() const
{
    if (!isOutdated)
    {
        return;
    }
    isOutdated = false;
    const Matrix own = Matrix::Pose(localPosition, localRotation, localScale);
    if (parent == nullptr)
    {
        localToWorld = own;
        worldRotation = localRotation;
        return;
    }
    // LocalToWorld refreshes the parent, so its worldRotation can be read directly on the next
    // line. The order of these two lines matters.
    localToWorld = parent->LocalToWorld() * own;
    worldRotation = parent->worldRotation * localRotation;
}

void Transform::WatchMoves(bool watch)
{
    isWatched = watch;
    ReportMove();
}

void Transform::ReportMove()
{
    // The flag keeps a transform that moves repeatedly from being listed again while its entry
    // stands.
    if (isWatched && !isListedAsMoved)
    {
        isListedAsMoved = true;
        World::Current().movedTransforms.emplace_back(this);
    }
}

void Transform::Touch()
{
    ReportMove();
    // An outdated object has only outdated descendants, and those were reported then.
    if (isOutdated)
    {
        return;
    }
    isOutdated = true;
    for (engine::Transform* child : children)
    {
        child->Touch();
    }
}

void Transform::Translate(const Vector3& way, bool alongOwnAxes)
{
    // ToWorldDirection applies only the rotation, so the way keeps its length in world units
    // however the object is scaled.
    SetPosition(Position() + (alongOwnAxes ? ToWorldDirection(way) : way));
}

void Transform::Rotate(const Vector3& degrees, bool aboutOwnAxes)
{
    const Quaternion turn = Quaternion::Euler(degrees);
    if (aboutOwnAxes)
    {
        SetLocalRotation(localRotation * turn);
    }
    else
    {
        SetRotation(turn * Rotation());
    }
}

void Transform::RotateAround(const Vector3& point, const Vector3& axis, float degrees)
{
    const Quaternion turn = Quaternion::AngleAxis(degrees, axis);
    // Turns the offset from the point: from (5, 0, 0) about (2, 0, 0), 180 degrees around (0, 1,
    // 0) turn the offset 3 into -3 and lead to (-1, 0, 0). The object's own rotation turns along.
    SetPose(point + turn * (Position() - point), turn * Rotation());
}

void Transform::LookAt(const Vector3& point, const Vector3& up)
{
    SetRotation(Quaternion::LookRotation(point - Position(), up));
}

void Transform::SetParent(engine::Transform* newParent, bool keepWorldPose)
{
    if (newParent == parent)
    {
        return;
    }
    // These checks come before any change, so a refused move leaves both objects as they were.
    if (newParent != nullptr && (newParent == this || newParent->IsChildOf(*this)))
    {
        throw std::invalid_argument("an object cannot be put below itself");
    }
    if (!IsAlive(Life()) || (newParent != nullptr && !IsAlive(newParent->Life())))
    {
        ThrowMissingReference("engine::Transform");
    }
    // Read before Detach, since afterwards the world values would follow from the new parent.
    const Vector3 position = Position();
    const Quaternion rotation = Rotation();
    const Vector3 scale = LossyScale();

    Detach();
    Attach(newParent);

    if (keepWorldPose)
    {
        const Vector3 parentScale = parent != nullptr ? parent->LossyScale() : Vector3::One();
        const auto ratio = [](float own, float parents) {
            // A world scale of 6 below a parent of 3 becomes a local 2. Below a parent of 0 no
            // ratio exists, and the world value is taken as it is.
            return parents != 0.0f ? own / parents : own;
        };
        localScale = {ratio(scale.x, parentScale.x), ratio(scale.y, parentScale.y),
                      ratio(scale.z, parentScale.z)};
        isOutdated = false; // forces the report below to reach all descendants
        SetPose(position, rotation);
    }
    else
    {
        isOutdated = false;
        Touch();
    }
    // Activity depends on the parents, so it is worked out anew. This comes last because it can
    // run component calls, which then see the final place.
    SceneObject* const moved[] = {&Object()};
    SceneObject::RefreshActivity(moved);
}

void Transform::Attach(engine::Transform* newParent)
{
    SceneObject& object = Object();
    parent = newParent;
    if (parent != nullptr)
    {
        parent->children.push_back(this);
        object.MoveToScene(parent->Object().scene);
    }
    else if (object.scene != nullptr)
    {
        object.scene->roots.push_back(&object);
    }
}

// Has to run before Attach: the old parent and the old scene tell which list the object is in.
void Transform::Detach()
{
    if (parent != nullptr)
    {
        std::erase(parent->children, this);
        parent = nullptr;
    }
    else if (Object().scene != nullptr)
    {
        std::erase(Object().scene->roots, &Object());
    }
}

// Each name is looked for among direct children only, and the first match decides: for "Arm/Hand"
// a second Arm is not tried.
Ref<engine::Transform> Transform::FindChild(std::string_view path) const
{
    const std::size_t separator = path.find('/');
    const std::string_view first = path.substr(0, separator);
    for (engine::Transform* child : children)
    {
        if (child->Name() == first)
        {
            return separator == std::string_view::npos
                       ? Ref<engine::Transform>(child)
                       : child->FindChild(path.substr(separator + 1));
        }
    }
    return {};
}

engine::Transform& Transform::Root()
{
    engine::Transform* root = this;
    while (root->parent != nullptr)
    {
        root = root->parent;
    }
    return *root;
}

// Starts at the parent, so an object is not its own child; SetParent tests that case separately.
bool Transform::IsChildOf(const engine::Transform& other) const
{
    for (const engine::Transform* ancestor = parent; ancestor != nullptr;
         ancestor = ancestor->parent)
    {
        if (ancestor == &other)
        {
            return true;
        }
    }
    return false;
}

} // namespace engine
