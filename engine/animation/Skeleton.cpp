/*
 * Poses the arms, legs and head of a figure on top of whatever pose it has. The constructor finds
 * the bones by name and stores their local rotations, which Rest puts back, so it has to run while
 * the figure is at rest. Reach bends a limb by turning its two upper bones, which carries the hand
 * or foot along; Turn sets a rotation in the world and so belongs after it.
 */
#include "engine/animation/Skeleton.h"

#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace engine
{

namespace
{

// In the order of Bone, since the index of a name is the number of its bone. The assertion below
// checks only how many there are.
constexpr const char* boneNames[] = {
    "Hips",         "Spine",         "Head",          "LeftUpperArm",  "LeftLowerArm",
    "LeftHand",     "RightUpperArm", "RightLowerArm", "RightHand",     "LeftUpperLeg",
    "LeftLowerLeg", "LeftFoot",      "RightUpperLeg", "RightLowerLeg", "RightFoot"};
static_assert(std::size(boneNames) == static_cast<std::size_t>(Bone::Count));

/// The hand or foot of a limb, and the two bones above it.
constexpr Bone EndOf(Limb limb)
{
    // In the order of Limb, which serves as the index.
    constexpr Bone ends[] = {Bone::LeftHand, Bone::RightHand, Bone::LeftFoot, Bone::RightFoot};
    return ends[static_cast<std::size_t>(limb)];
}

constexpr Bone Above(Bone bone)
{
    // Relies on Bone listing each limb from the top down: LeftHand is 5, LeftLowerArm 4 and
    // LeftUpperArm 3.
    return static_cast<Bone>(static_cast<int>(bone) - 1);
}

constexpr bool IsLeg(Limb limb)
{
    return limb == Limb::LeftFoot || limb == Limb::RightFoot;
}

// Searches depth first, beginning with the place itself; the first object of that name wins.
Transform* FindBone(Transform& place, std::string_view name)
{
    if (place.Object().Name() == name)
    {
        return &place;
    }
    for (Transform* child : place.Children())
    {
        if (Transform* const found = FindBone(*child, name))
        {
            return found;
        }
    }
    return nullptr;
}

/// How far a neck turns, degrees.
constexpr float widestLook = 80.0f;

} // namespace

Skeleton::Skeleton(SceneObject& figure) : root(&figure.Transform())
{
    for (std::size_t index = 0; index < count; ++index)
    {
        if (Transform* const bone = FindBone(figure.Transform(), boneNames[index]))
        {
            bones[index] = bone;
            resting[index] = bone->LocalRotation();
        }
    }
    if (const Transform* const head = Find(Bone::Head))
    {
        // The head's rotation relative to the root. LookAt multiplies it back on, so a head bone
        // whose axes differ from the figure's still faces the right way.
        headInFigure = root->Rotation().Inverse() * head->Rotation();
    }
}

void Skeleton::Rest()
{
    for (std::size_t index = 0; index < count; ++index)
    {
        if (Transform* const bone = bones[index].Get())
        {
            bone->SetLocalRotation(resting[index]);
        }
    }
}

void Skeleton::Reach(Limb limb, const Vector3& point, float weight)
{
    Transform* const end = Find(EndOf(limb));
    Transform* const lower = Find(Above(EndOf(limb)));
    Transform* const upper = Find(Above(Above(EndOf(limb))));
    if (end == nullptr || lower == nullptr || upper == nullptr || weight <= 0.0f)
    {
        return;
    }
    const Vector3 start = upper->Position();
    // The weight moves the goal along a straight line from where the hand or foot is now, so the
    // joint is solved anew for each weight.
    const Vector3 goal = Lerp(end->Position(), point, weight);
    const Vector3 upperBone = lower->Position() - start;
    const float upperLength = upperBone.Length();
    const float lowerLength = Distance(end->Position(), lower->Position());
    const Vector3 way = (goal - start).Normalised();
    if (way == Vector3() || upperLength <= 0.0f || lowerLength <= 0.0f)
    {
        return;
    }

    // A limb can neither stretch beyond its bones nor fold to less than their difference.
    constexpr float almost = 0.999f;
    // Bones of 0.4 and 0.3 allow a reach from about 0.1001 to 0.6993. The small margin keeps the
    // triangle below from going flat.
    const float reach =
        std::clamp(Distance(start, goal), std::abs(upperLength - lowerLength) / almost,
                   (upperLength + lowerLength) * almost);

    // The joint stays on the side to which the limb is bent now; a straight one bends naturally.
    const Quaternion swing = Quaternion::FromTo(end->Position() - start, way);
    // Carries the present bend over to the new direction and keeps only the part across it.
    Vector3 side = ProjectOnPlane(swing * upperBone, way);
    if (side.Length() < 0.01f * upperLength)
    {
        const Vector3 forward = root->Forward();
        // Knees bend forwards, elbows backwards and down.
        side = ProjectOnPlane(IsLeg(limb) ? forward : -forward - root->Up(), way);
    }
    // The law of cosines gives how far along the way the joint lies: bones of 5 and 5 with a reach
    // of 6 give 36 / 12 = 3, and 4 across.
    const float along =
        (upperLength * upperLength + reach * reach - lowerLength * lowerLength) / (2.0f * reach);
    const float across = std::sqrt(std::max(upperLength * upperLength - along * along, 0.0f));
    const Vector3 joint = start + way * along + side.Normalised() * across;

    // The upper bone goes first, because it moves the lower one; the positions for the second turn
    // are read afresh after that.
    upper->SetRotation(Quaternion::FromTo(upperBone, joint - start) * upper->Rotation());
    lower->SetRotation(Quaternion::FromTo(end->Position() - lower->Position(),
                                          start + way * reach - lower->Position()) *
                       lower->Rotation());
}

void Skeleton::Turn(Limb limb, const Quaternion& rotation, float weight)
{
    if (Transform* const end = Find(EndOf(limb)))
    {
        end->SetRotation(Slerp(end->Rotation(), rotation, weight));
    }
}

void Skeleton::LookAt(const Vector3& point, float weight)
{
    Transform* const head = Find(Bone::Head);
    if (head == nullptr || weight <= 0.0f)
    {
        return;
    }
    // The limit counts from the way the figure faces, not from the present head: a point 120
    // degrees aside turns the head to 80.
    const Quaternion look =
        RotateTowards(root->Rotation(),
                      Quaternion::LookRotation(point - head->Position(), root->Up()), widestLook);
    head->SetRotation(Slerp(head->Rotation(), look * headInFigure, weight));
}

} // namespace engine
