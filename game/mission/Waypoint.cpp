/*
 * Gives a point of the route its look, its place in the manager's list and its report when a
 * vehicle drives in. The look is built as soon as the vehicle is known, at creation or on the
 * manager's event, and starts hidden. Registration follows on the first frame. A vehicle that
 * enters the box leads through VisitWaypoint to the WaypointVisited event; whether the visit
 * counts is not decided here, and isVisited is set from outside.
 */
#include "game/mission/Waypoint.h"

#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/BoxCollider.h"
#include "engine/scene/Find.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "game/level/GameManager.h"
#include "game/mission/FloatingText.h"
#include "game/mission/ParticleWaypointVisualCircle.h"
#include "game/mission/WaypointManager.h"

using engine::Vector3;
using VorurazIvoz::Gameplay::GameManager;

void Describe(engine::TypeBuilder<WaypointVisualType>& type)
{
    type.Value("Default", WaypointVisualType::Default)
        .Value("Ring", WaypointVisualType::Ring)
        .Value("Letterbox", WaypointVisualType::Letterbox)
        .Value("Column", WaypointVisualType::Column)
        .Value("Other", WaypointVisualType::Other);
}

void Waypoint::Describe(engine::TypeBuilder<Waypoint>& type)
{
    type.Base<LevelElement>()
        .Field("index", &Waypoint::index)
        .Field("waypointVisualType", &Waypoint::waypointVisualType);
}

void Waypoint::OnCreate()
{
    LevelElement::OnCreate();
    // Looked up by name once, for the comparison in IsVehicle.
    vehicleLayer = engine::Layers::Number("Vehicle");
    const engine::Ref<GameManager> level = GameManager::Instance();
    if (level == nullptr)
    {
        return;
    }
    // While a level loads, the vehicle that is there belongs to the last one.
    if (level->Vehicle() != nullptr && !level->IsLoadingLevel())
    {
        SetupVisual();
    }
    else
    {
        // The look has to wait; until InitVisuals runs, Visual() is null and SetActive does
        // nothing.
        level->VehicleLoaded.Add(this, &Waypoint::InitVisuals);
    }
}

void Waypoint::InitVisuals()
{
    // Unsubscribes first, so that a vehicle loaded later does not build a second look.
    GameManager::Instance()->VehicleLoaded.Remove(this, &Waypoint::InitVisuals);
    SetupVisual();
}

void Waypoint::OnFirstFrame()
{
    if (const engine::Ref<WaypointManager> route = WaypointManager::Instance())
    {
        route->RegisterClient(*this);
    }
}

void Waypoint::OnDestroy()
{
    LevelElement::OnDestroy();
    // The manager may be gone already, for instance when the whole scene is torn down.
    if (const engine::Ref<WaypointManager> route = WaypointManager::Instance())
    {
        route->RemoveClient(*this);
    }
}

void Waypoint::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    index = Parameter<int>("index");
    // The look may be missing from the parameters and is then Default. A number that fits no enum
    // value is kept as it is, and SetupVisual treats it like Default.
    const int* look = FindParameter<int>("visualType");
    waypointVisualType =
        look != nullptr ? static_cast<WaypointVisualType>(*look) : WaypointVisualType::Default;
}

void Waypoint::ElementParametersSaving()
{
    LevelElement::ElementParametersSaving();
    elementParameters->Set("index", index);
    elementParameters->Set("visualType", static_cast<int>(waypointVisualType));
}

engine::Ref<engine::BoxCollider> Waypoint::Box() const
{
    // Center and SetupVisual use the box without a check, so a waypoint's object needs one.
    return GetComponent<engine::BoxCollider>();
}

Vector3 Waypoint::Center() const
{
    return Transform().Position() + Box()->Centre();
}

bool Waypoint::IsVehicle(const engine::Collider& collider) const
{
    // Goes by the layer alone: any collider on it counts, whichever vehicle it belongs to.
    return collider.Object().Layer() == vehicleLayer;
}

void Waypoint::OnTriggerEnter(engine::Collider& other)
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    // An entry during a pause is dropped and not made up for later. Without a game manager entries
    // count. Each collider that enters reports by itself and isVisited is not asked, so listeners
    // must cope with repeated visits.
    if (IsVehicle(other) && (level == nullptr || !level->IsPaused()))
    {
        VisitWaypoint();
    }
}

void Waypoint::SetupVisual()
{
    // A look that is already among the children wins over waypointVisualType and keeps its own
    // size and place.
    if (const auto own = GetComponentInChildren<WaypointVisual>(true))
    {
        waypointVisualInstance = own; // the template brings its look
        SetActive(0.0f);
        return;
    }
    // The box in world units, as long as no parent is scaled: a box 4 wide at scale 2 gives 8.
    const Vector3 size = Box()->Size().Scaled(Transform().LocalScale());
    const Vector3 position = Transform().Position();

    engine::Ref<WaypointVisual> visual;
    if (waypointVisualType == WaypointVisualType::Column)
    {
        visual = CreateVisual("Moldins/Particles/WayPointColumn");
    }
    else if (waypointVisualType == WaypointVisualType::Letterbox)
    {
        visual = CreateVisual("Moldins/Particles/WayPointLetter");
    }
    else if (waypointVisualType == WaypointVisualType::Ring)
    {
        visual = CreateVisual("Moldins/Particles/WayPointRoundNew");
    }
    // False both for a type without a template of its own and for a template that could not be
    // loaded. The default look then steps in, without the special treatment of column and ring.
    // The default template itself must exist, as its look is used unchecked.
    const bool isOwnLook = visual != nullptr;
    if (!isOwnLook)
    {
        visual = CreateVisual(defaultVisualPath);
    }
    visual->SetSize(size);

    // A column is sunk into the ground.
    const bool isColumn = isOwnLook && waypointVisualType == WaypointVisualType::Column;
    // Read after SetSize, since it depends on the height just given: a column 8 high sinks by 2.
    const float depth = isColumn ? visual->Size().y * 0.25f : 0.0f;
    visual->SetPosition(position - Vector3::Up() * depth);

    AttachVisual(visual);
    if (isOwnLook && waypointVisualType == WaypointVisualType::Ring)
    {
        // Works on waypointVisualInstance, so it has to come after AttachVisual.
        ShrinkRing(size.x);
    }
    SetActive(0.0f);
}

void Waypoint::ShrinkRing(float width)
{
    constexpr float ringScale = 0.1f;
    constexpr float particleShare = 1.0f / 3.0f; // of the waypoint's width
    waypointVisualInstance->Transform().SetLocalScale(Vector3::One() * ringScale);
    if (const auto ring = waypointVisualInstance->GetComponent<ParticleWaypointVisualCircle>())
    {
        for (const engine::Ref<engine::ParticleSystem>& particles : ring->particles)
        {
            // A waypoint 6 wide gets particles of size 2.
            particles->startSize = width * particleShare;
        }
    }
}

engine::Ref<WaypointVisual> Waypoint::CreateVisual(const char* path)
{
    const engine::Ref<engine::SceneObject> original = engine::Templates::Load(path);
    return original != nullptr ? engine::Instantiate(*original).GetComponent<WaypointVisual>()
                               : engine::Ref<WaypointVisual>();
}

void Waypoint::AttachVisual(const engine::Ref<WaypointVisual>& visual)
{
    visual->Transform().SetRotation(Transform().Rotation());
    visual->Transform().SetParent(&Transform());
    // From now on SetActive and Visual() refer to this look.
    waypointVisualInstance = visual;
}

engine::SceneObject& Waypoint::CreateFloatingText(const engine::SceneObject& original,
                                                  const std::string& text,
                                                  const Vector3& offset) const
{
    constexpr float distanceFromCabin = 6.0f; // m, unless the waypoint's size is known
    constexpr float lengthShare = 1.2f;
    // A look 5 deep puts the text 6 ahead.
    const float ahead = Visual() != nullptr ? Visual()->Size().z * lengthShare : distanceFromCabin;
    // The leading colons are needed: without them the name would mean this method, which takes
    // other arguments.
    return ::CreateFloatingText(original, text, Transform(), ahead, offset);
}

void Waypoint::SetActive(float visibility)
{
    if (waypointVisualInstance != nullptr)
    {
        waypointVisualInstance->SetVisibility(visibility);
        // Any visibility other than exactly 0 keeps it shown, however faint. A value given before
        // the look exists is lost, as SetupVisual ends with 0.
        waypointVisualInstance->SetShown(visibility != 0.0f);
    }
}

void Waypoint::ResetObjectState()
{
    LevelElement::ResetObjectState();
    isVisited = false;
    // Stays hidden until SetActive is called again, also if it was the next one to visit.
    SetActive(0.0f);
}
