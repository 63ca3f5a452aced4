/*
 * Builds a picture of a vehicle for the garage from its level template. The constructor's steps
 * depend on their order: the copy is made under an inactive object, stripped of all but its
 * meshes, then repainted, and at last measured and fitted. Triangles in the paint colour get a
 * part of their own, and these parts share one material, bodywork, so that colouring it recolours
 * them together.
 */
#include "game/economy/GarageModel.h"

#include "engine/core/TypeBuilder.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Find.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"

#include <algorithm>
#include <cmath>

using engine::Colour;
using engine::Material;
using engine::MeshFilter;
using engine::MeshRenderer;

namespace
{

constexpr float platformLength = 7.0f; ///< m

bool IsAlike(const Colour& a, const Colour& b)
{
    constexpr float tolerance = 0.01f;
    // Transparency does not count. In steps of 1/255, two apart (0.0078) are alike and three apart
    // (0.0118) are not.
    return std::abs(a.r - b.r) < tolerance && std::abs(a.g - b.g) < tolerance &&
           std::abs(a.b - b.b) < tolerance;
}

/// Moves all triangles of a colour into a part of their own, and makes them white there, so that a
/// material can colour them. False when there are none.
bool MakePartOf(engine::Mesh& mesh, const Colour& paint)
{
    std::vector<Colour> colours = mesh.Colours();
    std::vector<int> painted;
    std::vector<int> others;
    const std::vector<int> triangles = mesh.Triangles();
    // Stops short of an incomplete triangle: of 7 corners, 6 are used.
    for (std::size_t corner = 0; corner + 2 < triangles.size(); corner += 3)
    {
        const auto vertex = static_cast<std::size_t>(triangles[corner]);
        // The first corner decides for the whole triangle; one without a stored colour counts as
        // unpainted.
        const bool isPainted = vertex < colours.size() && IsAlike(colours[vertex], paint);
        std::vector<int>& part = isPainted ? painted : others;
        part.insert(part.end(), triangles.begin() + static_cast<std::ptrdiff_t>(corner),
                    triangles.begin() + static_cast<std::ptrdiff_t>(corner) + 3);
    }
    // Nothing has been written to the mesh yet, so giving up leaves it as it was.
    if (painted.empty())
    {
        return false;
    }
    for (const int vertex : painted)
    {
        colours[static_cast<std::size_t>(vertex)] = Colour::White();
    }
    mesh.SetColours(std::move(colours));
    mesh.SetPartCount(2);
    mesh.SetTriangles(std::move(others), 0);
    mesh.SetTriangles(std::move(painted), 1);
    return true;
}

} // namespace

std::string GarageModel::PathOf(VehicleType vehicleType)
{
    return "Moldins/PerLevel/Vehicles/" + engine::NameOf(vehicleType) + "/Normal/Car";
}

bool GarageModel::Exists(VehicleType vehicleType)
{
    // Loaded rather than looked for: one that is damaged counts as missing.
    return engine::Templates::Load(PathOf(vehicleType)) != nullptr;
}

GarageModel::GarageModel(VehicleType vehicleType, engine::Transform& parent, const Colour& paint)
    : object(&engine::SceneObject::Create("Model", &parent))
{
    object->SetActive(false); // so that nothing of the vehicle starts
    // The template is used without a check, so Exists has to be true for this vehicle beforehand.
    engine::Instantiate(*engine::Templates::Load(PathOf(vehicleType)), &object->Transform());
    object->SetLayerWithChildren(parent.Object().Layer());
    KeepPictures();
    SeparatePaint(paint);
    FitOntoPlatform();
}

void GarageModel::KeepPictures()
{
    for (const auto& part : object->GetComponentsInChildren<engine::Transform>(true))
    {
        // Destroying an object takes its children along, so later entries of this list may be null
        // by now. The list is gathered anew below.
        if (part != nullptr && part->Name() == "Rider")
        {
            engine::DestroyNow(part->Object());
        }
    }
    for (const auto& part : object->GetComponentsInChildren<engine::Transform>(true))
    {
        for (engine::Component* component : part->Object().Components())
        {
            const bool isPicture = component == part.Get() ||
                                   dynamic_cast<MeshFilter*>(component) != nullptr ||
                                   dynamic_cast<MeshRenderer*>(component) != nullptr;
            if (!isPicture)
            {
                engine::DestroyNow(*component);
            }
        }
    }
}

void GarageModel::SeparatePaint(const Colour& paint)
{
    for (const auto& filter : object->GetComponentsInChildren<MeshFilter>(true))
    {
        const engine::Ref<MeshRenderer> renderer = filter->GetComponent<MeshRenderer>();
        const engine::Ref<engine::Mesh> mesh = filter->SharedMesh();
        const bool isPainted = renderer != nullptr && mesh != nullptr && mesh->PartCount() == 1 &&
                               std::ranges::any_of(mesh->Colours(), [&](const Colour& colour) {
                                   return IsAlike(colour, paint);
                               });
        // A matching colour alone is not enough: if no triangle starts with it, MakePartOf refuses
        // and the materials stay.
        if (!isPainted || !MakePartOf(filter->OwnMesh(), paint))
        {
            continue;
        }
        const engine::Ref<Material> solid = engine::Resources::Load<Material>("Materials/Solid");
        // The first painted mesh gets solid twice, then its second material becomes bodywork;
        // later meshes take that same one.
        renderer->SetSharedMaterials({solid, bodywork != nullptr ? bodywork : solid});
        if (bodywork == nullptr)
        {
            bodywork = &renderer->OwnMaterial(1);
        }
    }
}

void GarageModel::FitOntoPlatform()
{
    const engine::Matrix toModel = object->Transform().WorldToLocal();
    std::optional<engine::Bounds> room;
    for (const auto& renderer : object->GetComponentsInChildren<MeshRenderer>(true))
    {
        const engine::Bounds bounds =
            renderer->LocalBounds().Moved(toModel * renderer->Transform().LocalToWorld());
        if (bounds.size == engine::Vector3())
        {
            continue;
        }
        if (room)
        {
            room->Encapsulate(bounds);
        }
        else
        {
            room = bounds;
        }
    }
    if (!room)
    {
        return;
    }
    // Shrinks but never enlarges: a length of 10 m becomes 7 at scale 0.7, while 5 m stays.
    const float scale = std::min(1.0f, platformLength / room->size.z);
    object->Transform().SetLocalScale(engine::Vector3::One() * scale);
    // Puts the middle at zero and the lowest point at height zero. The offset is scaled too, as
    // the position applies after the scale: a centre at z = 2 needs -1.4 at scale 0.7.
    object->Transform().SetLocalPosition(
        engine::Vector3{-room->centre.x, -room->Min().y, -room->centre.z} * scale);
}
