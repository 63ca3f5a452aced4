#pragma once

#include "engine/animation/Curve.h"
#include "engine/core/Value.h"
#include "engine/files/Resources.h"

#include <memory>
#include <string>
#include <vector>

namespace engine
{

class JsonValue;
class Member;
class SceneObject;

/// Key frames for an object and its descendants. People write them as PATH.clip.json:
///
///     {
///         "loop": true,
///         "tracks": {
///             ".": {"position": [[0, [0, 0, 0]], [1, [0, 2, 0]]]},
///             "Arm/Hand": {"rotation": [[0, [0, 0, 0]], [2, [0, 360, 0]]], "active": [[0, true]]},
///             "Lamp": {"Light.colour": [[0, "#ffffff"], [0.5, "#ff0000"]]}
///         },
///         "events": [{"time": 0.5, "call": "Splash", "argument": 3}]
///     }
///
/// Tracks belong to a child, by its path from the animated object, and to its position, rotation
/// (degrees), scale, active flag or a described field of one of its components. Every key is a time
/// in seconds and a value. Events call a method by name on the animated object. "length" may make
/// the clip longer than its last key.
class AnimationClip final : public Asset
{
public:
    /// Throws a JsonError that tells what is wrong.
    static std::unique_ptr<AnimationClip> Read(const JsonValue& json);

    /// Seconds.
    float Length() const { return length; }
    bool IsLooping() const { return isLooping; }

    /// What a track moves.
    enum class Target
    {
        Position,
        Rotation,
        Scale,
        Active,
        Field
    };

    struct Track
    {
        std::string path; ///< of the child; "." for the animated object itself
        Target target = Target::Position;
        const Type* component = nullptr; ///< for a field: the class that has it
        const Member* field = nullptr;
        std::vector<Curve> curves; ///< one for each number that the value consists of
    };

    const std::vector<Track>& Tracks() const { return tracks; }

    /// Calls the methods whose moment lies after one time and not after another; both count on
    /// through the rounds of a looping clip.
    void CallEvents(SceneObject& object, double from, double to, bool loops) const;

private:
    struct Event
    {
        float time = 0.0f;
        std::string method;
        Value argument;
    };

    void ReadTrack(const std::string& path, const std::string& property, const JsonValue& json);

    float length = 0.0f;
    bool isLooping = false;
    std::vector<Track> tracks;
    std::vector<Event> events; ///< in the order of their times
};

} // namespace engine
