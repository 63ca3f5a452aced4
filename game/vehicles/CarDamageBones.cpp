/*
 * Turns collisions into dents, worn parts and lost hit points, and can take all of it back.
 * OnFirstFrame gives each bone a number and has to run before the first collision. A collision
 * that is hard enough goes through the parts, which bend by vertices or by bones, then through the
 * car's own hit points, and ends in a snapshot of the whole damage. SetDamage puts such a snapshot
 * back, while OnFrame moves loose parts and lets dents come out gradually. The lists of parts and
 * bones are matched by index, so their order must not change after the start.
 */
#include "game/vehicles/CarDamageBones.h"

#include "engine/animation/Animation.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collision.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RefineMesh.h"
#include "engine/scene/Find.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/scene/World.h"
#include "game/vehicles/VehicleDamageManager.h"

using engine::Vector3;

namespace
{

// An even height and an even angle spread the directions evenly over the sphere. The result has
// length 1: a height of 0.6 gives a radius of 0.8.
Vector3 RandomDirection(engine::Random& random)
{
    const float height = random.Float(-1.0f, 1.0f);
    const float angle = random.Float(0.0f, 2.0f * engine::pi);
    const float radius = std::sqrt(1.0f - height * height);
    return {radius * std::cos(angle), height, radius * std::sin(angle)};
}

/// The same for all vertices in one place: faces that meet there stay together.
Vector3 RandomDirection(std::uint32_t seed, const Vector3& place)
{
    // Rounding gives vertices the same seed even when their places differ by a tiny rounding
    // error. The step through a signed integer keeps negative coordinates well defined.
    const auto millimetres = [](float metres) {
        return static_cast<std::uint32_t>(static_cast<std::int32_t>(std::lround(metres * 1000)));
    };
    engine::Random random(seed ^ millimetres(place.x) * 73856093u ^
                          millimetres(place.y) * 19349663u ^ millimetres(place.z) * 83492791u);
    return RandomDirection(random);
}

/// How squarely one direction lies on another, 0..1.
float Alignment(const Vector3& a, const Vector3& b)
{
    return std::abs(Dot(a.Normalised(), b.Normalised()));
}

/// The angle between two directions as seen from above, degrees.
float AngleFromAbove(Vector3 a, Vector3 b)
{
    a.y = b.y = 0.0f;
    return Angle(a, b);
}

/// What stands for the side that an impact comes from, which is the front when it comes head-on.
float BySide(const CarDamageBones& car, const Vector3& impact, float front, float side, float back)
{
    // The impact is a relative velocity, so a head-on hit points against Forward, at 180 degrees.
    // With both widths at 45, more than 135 is the front, less than 45 the back and the rest the
    // side.
    const float angle = AngleFromAbove(impact, car.Transform().Forward());
    return angle > 180.0f - car.forntAngleWide ? front : angle < car.backAngleWide ? back : side;
}

Vector3 ClampDistance(const Vector3& point, const Vector3& centre, float mostDistance)
{
    const Vector3 way = point - centre;
    return way.Length() > mostDistance ? centre + way.Normalised() * mostDistance : point;
}

} // namespace

void DeformablePart::Describe(engine::TypeBuilder<DeformablePart>& type)
{
    type.Field("meshFilter", &DeformablePart::meshFilter)
        .Field("hitPoints", &DeformablePart::hitPoints)
        .Field("detachable", &DeformablePart::detachable)
        .Field("critical", &DeformablePart::critical)
        .Field("deformable", &DeformablePart::deformable)
        .Field("bones", &DeformablePart::bones);
}

void CarDamageBones::Describe(engine::TypeBuilder<CarDamageBones>& type)
{
    type.Field("deformableParts", &CarDamageBones::deformableParts)
        .Field("minForce", &CarDamageBones::minForce)
        .Field("multiplier", &CarDamageBones::multiplier)
        .Field("YforceDamp", &CarDamageBones::YforceDamp)
        .Field("deformRadius", &CarDamageBones::deformRadius)
        .Field("maxDeform", &CarDamageBones::maxDeform)
        .Field("maxBoneDeform", &CarDamageBones::maxBoneDeform)
        .Field("deformNoise", &CarDamageBones::deformNoise)
        .Field("forntAngleWide", &CarDamageBones::forntAngleWide)
        .Field("backAngleWide", &CarDamageBones::backAngleWide)
        .Field("forntDamageMultiplayer", &CarDamageBones::forntDamageMultiplayer)
        .Field("sideDamageMultiplayer", &CarDamageBones::sideDamageMultiplayer)
        .Field("backDamageMultiplayer", &CarDamageBones::backDamageMultiplayer)
        .Field("attackForntDamageMultiplayer", &CarDamageBones::attackForntDamageMultiplayer)
        .Field("attackSideDamageMultiplayer", &CarDamageBones::attackSideDamageMultiplayer)
        .Field("attackBackDamageMultiplayer", &CarDamageBones::attackBackDamageMultiplayer)
        .Field("carMaxHitPoints", &CarDamageBones::carMaxHitPoints)
        .Field("minimalAnimVel", &CarDamageBones::minimalAnimVel)
        .Field("repair", &CarDamageBones::repair)
        .Field("bounceBackSpeed", &CarDamageBones::bounceBackSpeed)
        .Field("bounceBackSleepCap", &CarDamageBones::bounceBackSleepCap);
}

void CarDamageBones::OnFirstFrame()
{
    carHitPoints = carMaxHitPoints;
    body = GetComponent<engine::Rigidbody>();
    for (DeformablePart& part : deformableParts)
    {
        InitPart(part);
    }
    // Needs the full bone list, so it comes after all parts are set up.
    dirtyBones.assign(allBones.size(), false);
    VorurazIvoz::VehicleDamage::VehicleDamageManager::Instance().Init();
}

void CarDamageBones::InitPart(DeformablePart& part)
{
    part.scenode = &part.meshFilter->Object();
    part.maxHitPoints = part.hitPoints;
    for (const engine::Ref<engine::Transform>& bone : part.bones)
    {
        // Parts may share a bone, which then has one number for all of them. For a new bone the
        // search ends at the list's end, which is the very index that it gets below: the third one
        // gets 2.
        const auto known = std::find(allBones.begin(), allBones.end(), bone);
        part.boneIds.push_back(static_cast<int>(known - allBones.begin()));
        if (known == allBones.end())
        {
            allBones.push_back(bone);
            initialBoneTransforms.push_back({bone->LocalPosition(), bone->LocalRotation()});
        }
    }
}

void CarDamageBones::MakeBendable(DeformablePart& part) const
{
    // Filled originalMeshData marks a mesh that is already divided, so this happens once for each
    // part. The vertices are copied after the division, because later code matches them with the
    // mesh by index.
    if (part.bones.empty() && part.originalMeshData.empty())
    {
        engine::RefineMesh(part.meshFilter->OwnMesh(), deformRadius * 0.7f);
        part.originalMeshData = part.meshFilter->SharedMesh()->Vertices();
    }
}

// --- Impacts

void CarDamageBones::OnCollisionEnter(const engine::Collision& collision)
{
    if (collision.contacts.empty())
    {
        return;
    }
    // The first contact stands for the whole collision here; the dents use all of them.
    const Vector3 normal = collision.contacts.front().normal;
    // With YforceDamp at 1, a landing on flat ground has a normal along Up and is reduced to 0,
    // while a wall's level normal leaves the speed as it is.
    colRelVel =
        collision.relativeVelocity * (1.0f - YforceDamp * Alignment(Transform().Up(), normal));
    // This is the speed along the normal, so scrapes are left out: 20 m/s at 80 degrees to the
    // normal counts as about 3.5, below the default 5.
    if (colRelVel.Length() * Alignment(normal, colRelVel) < minForce)
    {
        return;
    }
    other = collision.object != nullptr ? collision.object->GetComponent<CarDamageBones>()
                                        : engine::Ref<CarDamageBones>();
    // Gives Repair something to do again, if repair is on.
    sleep = false;
    // One number serves as the depth of the dents and as the hit points lost: 20 m/s with a
    // multiplier of 0.1 gives 0.2.
    const float magnitude = colRelVel.Length() * multiplier * 0.1f;
    DamageParts(collision.contacts, magnitude);
    DamageCar(magnitude);
    // Comes last so that it holds the result of this impact. Each impact makes a new object and
    // leaves older snapshots as they were.
    damage = NoteDamage();
}

std::shared_ptr<const CarDamage> CarDamageBones::NoteDamage() const
{
    auto noted = std::make_shared<CarDamage>();
    noted->carHitPoints = carHitPoints;
    for (const DeformablePart& part : deformableParts)
    {
        // Both lists get an entry for each part, so that SetDamage can use the part's index; a
        // mesh that has not been divided yet gets an empty one.
        noted->hitPoints.push_back(part.hitPoints);
        noted->vertices.push_back(part.originalMeshData.empty()
                                      ? std::vector<Vector3>()
                                      : part.meshFilter->SharedMesh()->Vertices());
    }
    for (const engine::Ref<engine::Transform>& bone : allBones)
    {
        noted->bones.push_back(bone->LocalPosition());
    }
    return noted;
}

void CarDamageBones::SetDamage(const std::shared_ptr<const CarDamage>& past)
{
    // Comparing pointers is enough, since a snapshot does not change once it is made.
    if (past == damage)
    {
        return;
    }
    damage = past;
    carHitPoints = past != nullptr ? past->carHitPoints : carMaxHitPoints;
    for (std::size_t index = 0; index < deformableParts.size(); ++index)
    {
        DeformablePart& part = deformableParts[index];
        part.hitPoints = past != nullptr ? past->hitPoints[index] : part.maxHitPoints;
        // The same condition as in DamageParts decides whether the part should be lying on the
        // road; then only a difference from the present state is acted on.
        const bool isOff = part.detachable && part.hitPoints <= 0.0f;
        if (isOff && part.fallen == nullptr)
        {
            DetachPart(part);
        }
        else if (!isOff && part.fallen != nullptr)
        {
            engine::Destroy(*part.fallen);
            part.fallen = nullptr;
            part.scenode->SetActive(true);
        }
        // A mesh stays divided even when it goes back to a time before its first impact. The
        // snapshot has no vertices for it then, so it gets its undented ones.
        if (!part.originalMeshData.empty())
        {
            const bool wasDented = past != nullptr && !past->vertices[index].empty();
            engine::Mesh& mesh = part.meshFilter->OwnMesh();
            mesh.SetVertices(wasDented ? past->vertices[index] : part.originalMeshData);
            mesh.RecalculateNormals();
        }
    }
    // Dents shift bones without turning them, so positions are all that has to be put back.
    for (std::size_t index = 0; index < allBones.size(); ++index)
    {
        allBones[index]->SetLocalPosition(past != nullptr ? past->bones[index]
                                                          : initialBoneTransforms[index].position);
    }
}

void CarDamageBones::DamageParts(const Contacts& contacts, float magnitude)
{
    // Lets each bone move once in this collision, however many contacts or parts reach it.
    std::fill(dirtyBones.begin(), dirtyBones.end(), false);
    for (DeformablePart& part : deformableParts)
    {
        // Also passes over parts whose settings give them no hit points: they are not dented
        // either.
        if (part.hitPoints <= 0.0f)
        {
            continue;
        }
        // Has to come before the test for a hit, which looks for vertices near the contact: a
        // large face may have none there until it is divided.
        MakeBendable(part);
        if (!(part.deformable ? DeformPart(part, contacts, magnitude) : WasPartHit(part, contacts)))
        {
            continue;
        }
        if (!part.critical)
        {
            part.hitPoints = std::max(part.hitPoints - magnitude, 0.0f);
        }
        // With 1 hit point and impacts of 0.2, the part comes loose at the third, with 0.4 left,
        // and falls off at the fifth. One that is not detachable stays loose at 0.
        if (part.hitPoints <= 0.0f && part.detachable)
        {
            DetachPart(part);
        }
        else if (part.hitPoints <= part.maxHitPoints * 0.5f)
        {
            LoosenPart(part);
        }
    }
}

void CarDamageBones::LoosenPart(DeformablePart& part)
{
    const engine::Ref<engine::Animation> flapping = part.scenode->GetComponent<engine::Animation>();
    // A part that already flaps must not enter its clips in partsAnimations a second time.
    if (flapping == nullptr || flapping->IsPlaying())
    {
        return;
    }
    flapping->SetLooping(true);
    flapping->Play();
    for (const engine::Ref<engine::ClipState>& state : flapping->States())
    {
        state->speed = 0.0f; // until the car moves
        partsAnimations.push_back(state);
    }
}

void CarDamageBones::DetachPart(DeformablePart& part)
{
    engine::LogInfo("part " + part.scenode->Name() + " has come off " + Name());
    // The part is about to be hidden, so OnFrame must no longer set the speed of its clips.
    if (const auto flapping = part.scenode->GetComponent<engine::Animation>())
    {
        flapping->Stop();
        for (const engine::Ref<engine::ClipState>& state : flapping->States())
        {
            std::erase(partsAnimations, state);
        }
    }
    // What falls is a copy: a rewind puts the part itself back.
    engine::SceneObject& piece = engine::Instantiate(*part.scenode, &Transform().Root());
    // The copy hangs under the root instead of the part's own parent, so it is given the part's
    // place in the world.
    piece.Transform().SetPose(part.scenode->Transform().Position(),
                              part.scenode->Transform().Rotation());
    part.fallen = &piece;
    part.scenode->SetActive(false);
    piece.SetLayer(
        engine::Layers::Number("IgnoreVehicleCollisions")); // driving over it is no crash
    engine::MeshCollider& shape = piece.AddComponent<engine::MeshCollider>();
    shape.SetConvex(true);
    shape.SetMesh(part.meshFilter->SharedMesh());
    engine::Rigidbody& mass = piece.AddComponent<engine::Rigidbody>();
    mass.SetMass(1.0f);
    // Added after the Rigidbody, which DetachedPart looks up in OnCreate.
    piece.AddComponent<DetachedPart>();
}

void CarDamageBones::DamageCar(float magnitude)
{
    float share = BySide(*this, colRelVel, forntDamageMultiplayer, sideDamageMultiplayer,
                         backDamageMultiplayer);
    if (other != nullptr)
    {
        // Seen from the other vehicle the velocity is reversed, so this finds the side that it hit
        // with. A hit of 0.2 on the front costs 0.2 * 1.1 = 0.22, times the other's factor for
        // that side.
        share *= BySide(*other, -colRelVel, other->attackForntDamageMultiplayer,
                        other->attackSideDamageMultiplayer, other->attackBackDamageMultiplayer);
    }
    carHitPoints = std::max(carHitPoints - magnitude * share, 0.0f);
    if (carHitPoints <= 0.0f)
    {
        engine::LogInfo(Name() + "CAR DESTROYED");
    }
}

// --- What was hit, and how it bends

bool CarDamageBones::WasPartHit(const DeformablePart& part, const Contacts& contacts) const
{
    return part.bones.empty() ? WereVerticesHit(part, contacts) : WereBonesHit(part, contacts);
}

bool CarDamageBones::WereVerticesHit(const DeformablePart& part, const Contacts& contacts) const
{
    // Moving the few contacts into the part's space saves moving every vertex out of it. The
    // radius is then measured in the part's own units, which are metres at a scale of 1.
    const engine::Matrix toPart = part.meshFilter->Transform().WorldToLocal();
    const std::vector<Vector3>& vertices = part.meshFilter->SharedMesh()->Vertices();
    return std::any_of(contacts.begin(), contacts.end(), [&](const engine::ContactPoint& contact) {
        const Vector3 point = toPart.Point(contact.point);
        return std::any_of(vertices.begin(), vertices.end(), [&](const Vector3& vertex) {
            return Distance(vertex, point) < deformRadius;
        });
    });
}

bool CarDamageBones::WereBonesHit(const DeformablePart& part, const Contacts& contacts) const
{
    return std::any_of(part.boneIds.begin(), part.boneIds.end(), [&](int id) {
        const auto bone = static_cast<std::size_t>(id);
        const Vector3 place = allBones[bone]->Position();
        // A bone that an earlier part has already moved does not count, so the order of
        // deformableParts decides which of two parts sharing it is hit.
        return !dirtyBones[bone] &&
               std::any_of(contacts.begin(), contacts.end(), [&](const auto& contact) {
                   return Distance(place, contact.point) < deformRadius;
               });
    });
}

bool CarDamageBones::DeformPart(DeformablePart& part, const Contacts& contacts, float magnitude)
{
    return part.bones.empty() ? DeformVertices(part, contacts, magnitude)
                              : DeformBones(part, contacts, magnitude);
}

bool CarDamageBones::DeformVertices(DeformablePart& part, const Contacts& contacts, float magnitude)
{
    const engine::Transform& place = part.meshFilter->Transform();
    const engine::Matrix toPart = place.WorldToLocal();
    // Works on a copy that all contacts change in turn: the second contact measures its distances
    // to vertices that the first has already moved.
    std::vector<Vector3> vertices = part.meshFilter->SharedMesh()->Vertices();
    bool hasMoved = false;
    for (const engine::ContactPoint& contact : contacts)
    {
        // Dents go towards the car's origin, not along the contact normal. The direction is turned
        // into the part's space, where the vertices are.
        const Vector3 inwards =
            place.ToLocalDirection((Transform().Position() - contact.point).Normalised());
        const Vector3 point = toPart.Point(contact.point);
        // One seed for each contact varies the crumpling between impacts, while vertices that
        // share a place still get the same shift.
        const auto seed = static_cast<std::uint32_t>(
            engine::World::Current().Outside().random->Int(0, std::numeric_limits<int>::max()));
        for (std::size_t index = 0; index < vertices.size(); ++index)
        {
            Vector3& vertex = vertices[index];
            const float distance = Distance(vertex, point);
            if (distance >= deformRadius)
            {
                continue;
            }
            const Vector3& original = part.originalMeshData[index];
            // Falls from 1 at the contact to 0 at the edge of the dent. With a radius of 0.5, a
            // vertex 0.1 away gets 0.8, so a magnitude of 0.2 pushes it in by 0.16.
            const float nearness = (deformRadius - distance) / deformRadius;
            vertex +=
                inwards * (magnitude * nearness) + RandomDirection(seed, original) * deformNoise;
            if (maxDeform > 0.0f)
            {
                // Measured from the undented place, so repeated impacts together cannot go deeper
                // than maxDeform.
                vertex = ClampDistance(vertex, original, maxDeform);
            }
            hasMoved = true;
        }
    }
    if (hasMoved)
    {
        engine::Mesh& mesh = part.meshFilter->OwnMesh();
        mesh.SetVertices(std::move(vertices));
        mesh.RecalculateNormals();
    }
    return hasMoved;
}

bool CarDamageBones::DeformBones(DeformablePart& part, const Contacts& contacts, float magnitude)
{
    engine::Random& random = *engine::World::Current().Outside().random;
    bool hasMoved = false;
    for (const engine::ContactPoint& contact : contacts)
    {
        for (const int id : part.boneIds)
        {
            const auto index = static_cast<std::size_t>(id);
            engine::Transform& bone = *allBones[index];
            const Vector3 place = bone.Position();
            if (dirtyBones[index] || Distance(place, contact.point) >= deformRadius)
            {
                continue;
            }
            // Unlike vertices, bones within the radius get the full push whatever their distance.
            // A magnitude of 0.2 and a radius of 0.5 give 0.4, which the default maxBoneDeform
            // then cuts to 0.1.
            const Vector3 push =
                (Transform().Position() - place).Normalised() * (magnitude / deformRadius) +
                RandomDirection(random) * deformNoise;
            const Vector3& start = initialBoneTransforms[index].position;
            // The starting place is stored relative to the parent, so it is worked out anew for
            // where the car is now.
            const Vector3 startInWorld =
                bone.Parent() != nullptr ? bone.Parent()->ToWorldPoint(start) : start;
            bone.SetPosition(ClampDistance(place + push, startInWorld, maxBoneDeform));
            dirtyBones[index] = true;
            hasMoved = true;
        }
    }
    return hasMoved;
}

// --- Loose parts and repair

void CarDamageBones::OnFrame()
{
    if (!partsAnimations.empty())
    {
        // Loose parts stand still with the car; their clips stay in the list and go on when it
        // moves.
        const float speed = body->Velocity().Length() > minimalAnimVel ? 1.0f : 0.0f;
        for (const engine::Ref<engine::ClipState>& state : partsAnimations)
        {
            state->speed = speed;
        }
    }
    if (!sleep && repair && bounceBackSpeed > 0.0f)
    {
        Repair();
    }
}

void CarDamageBones::Repair()
{
    // Assumes that all is done until a part still has a dent; that part keeps the repair going in
    // the next frame.
    sleep = true;
    for (DeformablePart& part : deformableParts)
    {
        if (part.fallen != nullptr)
        {
            // What has fallen off is not repaired; SetDamage is what brings it back.
            continue;
        }
        part.hitPoints = part.maxHitPoints;
        if (!part.originalMeshData.empty() && !BounceBack(part))
        {
            sleep = false;
        }
    }
    // The request ends with the last dent, so a later impact stays visible until repair is set
    // again.
    repair = !sleep;
}

bool CarDamageBones::BounceBack(DeformablePart& part) const
{
    engine::Mesh& mesh = part.meshFilter->OwnMesh();
    std::vector<Vector3> vertices = mesh.Vertices();
    // A share of what is left in each frame: at 0.02 s and a speed of 2 it is 0.04, so a dent of
    // 0.1 m shrinks to 0.096. It slows down as it closes in, which is why bounceBackSleepCap
    // decides when it is done.
    const float share = engine::Time::Delta() * bounceBackSpeed;
    bool isDone = true;
    for (std::size_t index = 0; index < vertices.size(); ++index)
    {
        const Vector3& original = part.originalMeshData[index];
        vertices[index] = Lerp(vertices[index], original, share);
        // One vertex that is still too far off keeps the whole part unfinished.
        isDone = isDone && Distance(vertices[index], original) < bounceBackSleepCap;
    }
    mesh.SetVertices(std::move(vertices));
    mesh.RecalculateNormals();
    return isDone;
}

void DetachedPart::Describe(engine::TypeBuilder<DetachedPart>&) {}

void DetachedPart::OnCreate()
{
    body = GetComponent<engine::Rigidbody>();
}

void DetachedPart::Pause(bool isPaused)
{
    body->SetKinematic(isPaused);
    isPaused ? body->Sleep() : body->WakeUp();
}

void DetachedPart::OnFrame()
{
    // DetectsCollisions also serves as the mark that this has been done, so it happens once.
    // Gravity goes together with the collider: without one the piece would sink through the road.
    if (body->IsSleeping() && body->DetectsCollisions())
    {
        body->SetDetectsCollisions(false);
        body->SetUsesGravity(false);
        GetComponent<engine::Collider>()->SetEnabled(false);
    }
}
