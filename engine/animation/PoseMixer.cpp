/*
 * Blends animation clips into one pose. Add binds a clip's tracks to channels, one for each thing
 * that is moved, and adds the weighted values to the sums there; clips that move the same thing
 * meet in the same channel. Apply divides each sum by its total weight, writes the result to the
 * transform, object or component field, and clears the sums for the next round. Channels and
 * bindings stay, so the names in a clip are looked up only once. They hold plain pointers to
 * clips, which therefore have to outlive the mixer.
 */
#include "engine/animation/PoseMixer.h"

#include "engine/animation/AnimationClip.h"
#include "engine/core/Colour.h"
#include "engine/core/Log.h"
#include "engine/core/Quaternion.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

#include <algorithm>

namespace engine
{

namespace
{

using Target = AnimationClip::Target;
using Track = AnimationClip::Track;

/// Sets a described field from the numbers that its value consists of.
void WriteField(const Member& field, Component& component, const std::array<float, 4>& numbers)
{
    // The field is written through an untyped pointer, so this takes the address of the whole
    // object; its Component part may lie elsewhere under multiple inheritance.
    void* const owner = dynamic_cast<void*>(&component);
    const auto write = [&](auto value) { field.Write(owner, &value); };
    const Type& type = field.ValueType();
    if (type.kind == TypeKind::Float)
    {
        write(numbers[0]);
    }
    else if (type.kind == TypeKind::Boolean)
    {
        // A mixed boolean is true from one half on: true at weight 0.6 and false at 0.4 give 0.6,
        // which is true.
        write(numbers[0] >= 0.5f);
    }
    else if (type.identity == typeid(Colour))
    {
        write(Colour{numbers[0], numbers[1], numbers[2], numbers[3]});
    }
    else if (type.identity == typeid(Vector2))
    {
        write(Vector2{numbers[0], numbers[1]});
    }
    else if (type.identity == typeid(Vector3))
    {
        write(Vector3{numbers[0], numbers[1], numbers[2]});
    }
    else
    {
        // Whatever type was not named above is written as a Vector4, so another type that tracks
        // may move needs a branch of its own.
        write(Vector4{numbers[0], numbers[1], numbers[2], numbers[3]});
    }
}

Component* FindComponent(SceneObject& object, const Type& type)
{
    for (Component* component : object.Components())
    {
        if (component->GetType().IsA(type))
        {
            return component;
        }
    }
    return nullptr;
}

/// What a track shows at a moment. Rotations become quaternions, which can be mixed.
std::array<float, 4> ValueAt(const Track& track, float time)
{
    std::array<float, 4> numbers = {};
    // There is room for four curves at most; places without a curve stay 0.
    for (std::size_t index = 0; index < track.curves.size(); ++index)
    {
        numbers[index] = track.curves[index].Evaluate(time);
    }
    if (track.target == Target::Rotation)
    {
        const Quaternion rotation = Quaternion::Euler(numbers[0], numbers[1], numbers[2]);
        return {rotation.x, rotation.y, rotation.z, rotation.w};
    }
    return numbers;
}

} // namespace

// Gives the number of the channel for a track, making one if no earlier track moves the same
// thing, or -1 if the child or its component is missing.
int PoseMixer::FindChannel(const AnimationClip& clip, std::size_t trackNumber, SceneObject& object)
{
    const Track& track = clip.Tracks()[trackNumber];
    const Ref<Transform> child = track.path == "." ? Ref<Transform>(&object.Transform())
                                                   : object.Transform().FindChild(track.path);
    Component* const component = child != nullptr && track.component != nullptr
                                     ? FindComponent(child->Object(), *track.component)
                                     : nullptr;
    if (child == nullptr || (track.component != nullptr && component == nullptr))
    {
        LogWarningOnce("the animation clip \"" + clip.Name() + "\" moves \"" + track.path +
                       "\", which " + object.Name() + " lacks");
        return -1;
    }

    // Compares what is moved rather than paths or clips, so that tracks of different clips add up
    // in one channel.
    const auto known = std::find_if(channels.begin(), channels.end(), [&](const Channel& channel) {
        const Track& other = channel.clip->Tracks()[channel.track];
        return channel.object == &child->Object() && other.target == track.target &&
               other.field == track.field && channel.component == component;
    });
    if (known != channels.end())
    {
        return static_cast<int>(known - channels.begin());
    }
    // Clip and track are kept so that Apply can look up the target and field; any track that
    // shares the channel has the same ones.
    channels.push_back({&child->Object(), component, &clip, trackNumber});
    return static_cast<int>(channels.size()) - 1;
}

const PoseMixer::Binding& PoseMixer::Bind(const AnimationClip& clip, SceneObject& object)
{
    const auto known = bindings.find(&clip);
    if (known != bindings.end())
    {
        // The first binding of a clip is final, misses included: a child added later is not found,
        // and the object passed now is not looked at. One mixer thus serves one object.
        return known->second;
    }
    Binding binding;
    for (std::size_t track = 0; track < clip.Tracks().size(); ++track)
    {
        binding.push_back(FindChannel(clip, track, object));
    }
    return bindings[&clip] = std::move(binding);
}

void PoseMixer::Add(const AnimationClip& clip, SceneObject& object, float time, float weight)
{
    if (weight <= 0.0f)
    {
        return;
    }
    const Binding& binding = Bind(clip, object);
    for (std::size_t track = 0; track < binding.size(); ++track)
    {
        if (binding[track] < 0)
        {
            continue;
        }
        Channel& channel = channels[static_cast<std::size_t>(binding[track])];
        const std::array<float, 4> value = ValueAt(clip.Tracks()[track], time);

        // Of the two quaternions for one rotation, the one on the side of the others counts.
        float share = weight;
        if (clip.Tracks()[track].target == Target::Rotation)
        {
            // q and -q are the same rotation but would cancel out in a sum. With a sum of (0, 0,
            // 0, 0.5), adding (0, 0, 0, -1) at weight 0.5 has a dot of -0.5, so its share becomes
            // -0.5 and the sum grows to 1. For the first clip the sum is zero and the weight stays
            // as it is.
            const float dot = value[0] * channel.sum[0] + value[1] * channel.sum[1] +
                              value[2] * channel.sum[2] + value[3] * channel.sum[3];
            share = dot < 0.0f ? -weight : weight;
        }
        for (std::size_t index = 0; index < value.size(); ++index)
        {
            channel.sum[index] += value[index] * share;
        }
        // Adds the weight itself, not the share, whose sign only picks the side of the quaternion.
        channel.weight += weight;
    }
}

void PoseMixer::Apply()
{
    for (Channel& channel : channels)
    {
        // Emptied before the check below, so that skipped channels start anew as well. A channel
        // that no clip added to keeps what it last showed.
        const float weight = std::exchange(channel.weight, 0.0f);
        std::array<float, 4> value = std::exchange(channel.sum, {});
        if (weight <= 0.0f || channel.object == nullptr)
        {
            continue;
        }
        for (float& number : value)
        {
            // Weights need not add up to 1: values 0 and 4 at weights 1 and 3 make 12 / 4 = 3.
            number /= weight;
        }
        Transform& transform = channel.object->Transform();
        const Track& track = channel.clip->Tracks()[channel.track];
        switch (track.target)
        {
        case Target::Position:
            transform.SetLocalPosition({value[0], value[1], value[2]});
            break;
        case Target::Rotation:
            transform.SetLocalRotation({value[0], value[1], value[2], value[3]});
            break;
        case Target::Scale:
            transform.SetLocalScale({value[0], value[1], value[2]});
            break;
        case Target::Active:
            channel.object->SetActive(value[0] >= 0.5f);
            break;
        case Target::Field:
            if (channel.component != nullptr)
            {
                WriteField(*track.field, *channel.component, value);
            }
            break;
        }
    }
}

} // namespace engine
