#include "engine/animation/AnimationClip.h"

#include "engine/core/Colour.h"
#include "engine/core/Quaternion.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Json.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/ValueReader.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

/// The numbers that a value of an animated field consists of; none when it cannot be animated.
std::vector<float> NumbersOf(const Type& type, const void* value)
{
    if (type.kind == TypeKind::Float)
    {
        return {*static_cast<const float*>(value)};
    }
    if (type.kind == TypeKind::Boolean)
    {
        return {*static_cast<const bool*>(value) ? 1.0f : 0.0f};
    }
    if (type.identity == typeid(Colour))
    {
        const Colour& colour = *static_cast<const Colour*>(value);
        return {colour.r, colour.g, colour.b, colour.a};
    }
    if (type.identity == typeid(Vector2))
    {
        const Vector2& vector = *static_cast<const Vector2*>(value);
        return {vector.x, vector.y};
    }
    if (type.identity == typeid(Vector3))
    {
        const Vector3& vector = *static_cast<const Vector3*>(value);
        return {vector.x, vector.y, vector.z};
    }
    if (type.identity == typeid(Vector4))
    {
        const Vector4& vector = *static_cast<const Vector4*>(value);
        return {vector.x, vector.y, vector.z, vector.w};
    }
    return {};
}

const Type& ValueTypeOf(const AnimationClip::Track& track)
{
    switch (track.target)
    {
    case AnimationClip::Target::Active:
        return TypeOf<bool>();
    case AnimationClip::Target::Field:
        return track.field->ValueType();
    case AnimationClip::Target::Position:
    case AnimationClip::Target::Rotation:
    case AnimationClip::Target::Scale:
        break;
    }
    return TypeOf<Vector3>();
}

/// Finds what "Class.field" names.
void FindField(AnimationClip::Track& track, const std::string& name, const JsonValue& json)
{
    const std::size_t dot = name.rfind('.');
    if (dot == std::string::npos)
    {
        throw json.Error("\"" + name +
                         "\" is neither position, rotation, scale, active nor Class.field");
    }
    track.component = TypeRegistry::Instance().Find(name.substr(0, dot));
    if (track.component == nullptr || !track.component->component)
    {
        throw json.Error("there is no component type \"" + name.substr(0, dot) + "\"");
    }
    track.field = track.component->FindMember(name.substr(dot + 1));
    if (track.field == nullptr)
    {
        throw json.Error(track.component->FullName() + " has no field \"" + name.substr(dot + 1) +
                         "\"");
    }
}

} // namespace

std::unique_ptr<AnimationClip> AnimationClip::Read(const JsonValue& json)
{
    auto clip = std::make_unique<AnimationClip>();
    if (const JsonValue* loop = json.Find("loop"))
    {
        clip->isLooping = loop->Flag();
    }
    if (const JsonValue* tracks = json.Find("tracks"))
    {
        for (const JsonMember& child : tracks->Object())
        {
            for (const JsonMember& property : child.value.Object())
            {
                clip->ReadTrack(child.name, property.name, property.value);
            }
        }
    }
    if (const JsonValue* events = json.Find("events"))
    {
        for (const JsonValue& entry : events->Array())
        {
            Event event;
            event.time = static_cast<float>(entry.At("time").Number());
            event.method = entry.At("call").Text();
            if (const JsonValue* argument = entry.Find("argument"))
            {
                ValueReader().Read(*argument, TypeOf<Value>(), &event.argument);
            }
            clip->length = std::max(clip->length, event.time);
            clip->events.push_back(std::move(event));
        }
        std::stable_sort(clip->events.begin(), clip->events.end(),
                         [](const Event& a, const Event& b) { return a.time < b.time; });
    }
    if (const JsonValue* length = json.Find("length"))
    {
        clip->length = std::max(clip->length, static_cast<float>(length->Number()));
    }

    // Movements that go round without a break are smooth where they start again.
    for (Track& track : clip->tracks)
    {
        for (Curve& curve : track.curves)
        {
            if (clip->isLooping && curve.Keys().front().time == 0.0f &&
                curve.Keys().back().time == clip->length)
            {
                curve.SetAfter(CurveEnd::Repeat);
            }
        }
    }
    return clip;
}

void AnimationClip::ReadTrack(const std::string& path, const std::string& property,
                              const JsonValue& json)
{
    Track track;
    track.path = path;
    if (property == "position")
    {
        track.target = Target::Position;
    }
    else if (property == "rotation")
    {
        track.target = Target::Rotation;
    }
    else if (property == "scale")
    {
        track.target = Target::Scale;
    }
    else if (property == "active")
    {
        track.target = Target::Active;
    }
    else
    {
        track.target = Target::Field;
        FindField(track, property, json);
    }

    const Type& valueType = ValueTypeOf(track);
    const std::shared_ptr<void> value = valueType.Create();
    track.curves.resize(NumbersOf(valueType, value.get()).size());
    if (track.curves.empty())
    {
        throw json.Error("\"" + property + "\" is of a kind that cannot be animated");
    }
    if (json.Array().empty())
    {
        throw json.Error("a track needs at least one key");
    }

    std::vector<std::vector<CurveKey>> keys(track.curves.size());
    for (const JsonValue& key : json.Array())
    {
        if (key.Array().size() != 2)
        {
            throw key.Error("a key is a time and a value");
        }
        const float time = static_cast<float>(key.Array()[0].Number());
        if (time < 0.0f)
        {
            throw key.Error("a key cannot lie before the clip's start");
        }
        ValueReader().Read(key.Array()[1], valueType, value.get());
        const std::vector<float> numbers = NumbersOf(valueType, value.get());
        for (std::size_t index = 0; index < numbers.size(); ++index)
        {
            keys[index].push_back({time, numbers[index]});
        }
        length = std::max(length, time);
    }
    for (std::size_t index = 0; index < keys.size(); ++index)
    {
        track.curves[index].SetKeys(std::move(keys[index]));
    }
    tracks.push_back(std::move(track));
}

void AnimationClip::CallEvents(SceneObject& object, double from, double to, bool loops) const
{
    if (events.empty() || to <= from)
    {
        return;
    }
    const double round = loops && length > 0.0f ? length : 0.0;
    double start = round > 0.0 ? std::floor(std::max(from, 0.0) / round) * round : 0.0;
    const Ref<SceneObject> living = &object;
    do
    {
        for (const Event& event : events)
        {
            const double moment = start + event.time;
            // The very first moment of a clip belongs to its first frame.
            if ((moment > from || (moment == 0.0 && from == 0.0)) && moment <= to &&
                living != nullptr)
            {
                object.SendMessage(event.method, event.argument);
            }
        }
        start += round;
    } while (round > 0.0 && start <= to && living != nullptr);
}

} // namespace engine
