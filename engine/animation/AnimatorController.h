#pragma once

#include "engine/animation/AnimationClip.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/files/Json.h"

#include <memory>
#include <string>
#include <vector>

namespace engine
{

/// A state machine that animators run. People write it as PATH.animator.json:
///
///     {
///         "parameters": {"Speed": 0.0, "Mode": 0, "Move": false, "Jump": "trigger"},
///         "states": {
///             "Idle": {"clip": "People/idle", "next": [{"to": "Walk", "when": ["Move"]}]},
///             "Walk": {
///                 "blend": {"by": "Speed", "clips": [[0, "People/walk"], [3, "People/run"]]},
///                 "speedBy": "Speed",
///                 "behaviours": [{"type": "SmoothInput", "speed": 2}],
///                 "next": [{"to": "Idle", "when": ["!Move", "Speed < 0.1"], "fade": 0.3}]
///             },
///             "Jump": {"clip": "People/jump", "next": [{"to": "Idle", "after": 1}]}
///         },
///         "any": [{"to": "Jump", "when": ["Jump"]}]
///     }
///
/// The first state is the one to start with. A way to another state is open when all its conditions
/// hold, and "after" so many plays of the clip; "fade" is the time in which the pose changes over,
/// s. "speed" and the parameter "speedBy" say how fast a state plays, "startBy" where it begins, as
/// a share of its clip. Ways under "any" lead out of every other state.
class AnimatorController final : public Asset
{
public:
    /// Throws a JsonError that tells what is wrong.
    static std::unique_ptr<AnimatorController> Read(const JsonValue& json);

    enum class ParameterKind
    {
        Flag,
        Integer,
        Fraction,
        Trigger
    };

    struct Parameter
    {
        std::string name;
        int hash = 0;
        ParameterKind kind = ParameterKind::Flag;
        float start = 0.0f; ///< flags and triggers: 0 or 1
    };

    struct Condition
    {
        enum class Test
        {
            IsSet,
            IsNotSet,
            Equal,
            NotEqual,
            Above,
            Below
        };
        int parameter = 0; ///< its place in the list
        Test test = Test::IsSet;
        float value = 0.0f;
    };

    struct Way
    {
        int state = 0; ///< the place in the list of the state that it leads to
        std::vector<Condition> conditions;
        float after = 0.0f; ///< plays of the clip
        bool waitsForClip = false;
        float fade = 0.0f; ///< s
    };

    /// A clip, and the value of the blend parameter at which it shows alone.
    struct Motion
    {
        float position = 0.0f;
        Ref<AnimationClip> clip;
    };

    static constexpr int none = -1;

    struct State
    {
        std::string name;
        int nameHash = 0;
        int pathHash = 0;
        std::vector<Motion> motions; ///< by rising position
        int blendBy = none;          ///< parameters, by their place in the list
        int speedBy = none;
        int startBy = none;
        float speed = 1.0f;
        JsonValue behaviours; ///< read anew for each animator
        std::vector<Way> ways;
    };

    /// The place of a parameter or state in its list, or none.
    int FindParameter(AnimatorName name) const;
    int FindState(AnimatorName name) const;

    /// All clips of all states, in order.
    std::vector<Ref<AnimationClip>> Clips() const;

    std::vector<Parameter> parameters;
    std::vector<State> states;
    std::vector<Way> waysFromAny;
};

} // namespace engine
