/*
 * Builds a ghost by walking a vehicle template and copying only its looks: meshes, materials,
 * local placement and rider animators. BuildGhost loads the template and creates an object with a
 * GhostPlayer, then CopyLook descends through the children, calling CopyMesh for each object. On
 * the way it collects the wheel models in the player's list. Colliders and rigid bodies are not
 * copied.
 */
#include "game/rewind/ghosts/GhostBody.h"

#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/carphysics/Wheel.h"
#include "engine/core/TypeBuilder.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "game/rewind/ghosts/GhostPlayer.h"
#include "game/vehicles/Vehicle.h"

using engine::MeshFilter;
using engine::MeshRenderer;
using engine::Ref;
using engine::SceneObject;
using engine::Transform;

namespace PellorGhost
{

namespace
{

void CopyMesh(const SceneObject& original, SceneObject& ghost, bool isSolid)
{
    const Ref<MeshFilter> filter = original.GetComponent<MeshFilter>();
    const Ref<MeshRenderer> renderer = original.GetComponent<MeshRenderer>();
    // An object without both parts has nothing to draw and gets no mesh; CopyLook still goes on to
    // its children.
    if (filter == nullptr || renderer == nullptr)
    {
        return;
    }
    ghost.AddComponent<MeshFilter>().SetSharedMesh(filter->SharedMesh());
    MeshRenderer& shown = ghost.AddComponent<MeshRenderer>();
    std::vector<Ref<engine::Material>> materials = renderer->SharedMaterials();
    if (!isSolid)
    {
        // Keeps the number of material slots, so that each part of the mesh is drawn see-through:
        // three materials become three times the ghost material, and an empty list becomes one.
        materials.assign(std::max<std::size_t>(materials.size(), 1),
                         engine::Resources::Load<engine::Material>("Materials/Ghost"));
    }
    shown.SetSharedMaterials(std::move(materials));
    shown.castsShadow = isSolid && renderer->castsShadow;
    // A solid ghost wears the materials of the original, so the change goes through OwnMaterial
    // and not through the shared list. See-through ghosts skip the loop altogether.
    for (int part = 0; isSolid && part < std::ssize(shown.SharedMaterials()); ++part)
    {
        // The player's pedals light the lamps of the player's vehicle only.
        shown.OwnMaterial(part).SetFloat("_Intensity", 0.0f);
    }
}

/// Copies what is seen of an object and of all below it, and finds the wheels.
void CopyLook(const Transform& original, Transform& ghost, GhostPlayer& player, bool isSolid)
{
    CopyMesh(original.Object(), ghost.Object(), isSolid);
    for (const Transform* part : original.Children())
    {
        // An inactive part is left out together with all that hangs below it.
        if (part->Object().IsActive())
        {
            Transform& copy = SceneObject::Create(part->Name(), &ghost).Transform();
            copy.SetLocalPosition(part->LocalPosition());
            copy.SetLocalRotation(part->LocalRotation());
            copy.SetLocalScale(part->LocalScale());
            CopyLook(*part, copy, player, isSolid);
        }
    }
    if (const Ref<engine::Animator> animator = original.GetComponent<engine::Animator>())
    {
        // Riders sit down by an animation.
        engine::Animator& copy = ghost.Object().AddComponent<engine::Animator>();
        copy.SetController(animator->controller);
        // The flag is set only if the controller knows it, as not all animators need to have that
        // parameter.
        if (copy.controller != nullptr &&
            copy.controller->FindParameter("DRIVE") != engine::AnimatorController::none)
        {
            copy.SetBool("DRIVE", true);
        }
    }
    // Has to come after the children are copied, because the wheel's visible model is the ghost's
    // first child. A wheel with no active child has nothing to turn and is not listed. The list
    // follows the order of the walk.
    if (original.GetComponent<carphysics::Wheel>() != nullptr && ghost.ChildCount() > 0)
    {
        player.wheelsTrans.push_back(&ghost.Child(0));
    }
}

} // namespace

Ref<GhostPlayer> BuildGhost(VehicleType vehicle, bool isSolid)
{
    const Ref<SceneObject> original = engine::Templates::Load(
        "Moldins/PerLevel/Vehicles/" + engine::NameOf(vehicle) + "/Normal/Car");
    if (original == nullptr)
    {
        return nullptr;
    }
    GhostPlayer& player = SceneObject::Create("Ghost").AddComponent<GhostPlayer>();
    // The copy starts at the Vehicle component's object, so parts of the template outside it do
    // not appear. The template must contain such a component.
    CopyLook(original->GetComponentInChildren<Vehicle>(true)->Transform(), player.Transform(),
             player, isSolid);
    return &player;
}

} // namespace PellorGhost
