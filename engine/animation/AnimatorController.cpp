/*
 * Turns the JSON of a state machine into lists of parameters, states and ways, and finds their
 * entries by name. The order of reading matters, since conditions need the parameters and ways
 * need the states: parameters come first, then the names of the states, their contents, and the
 * ways from any state. References by name become places in the lists while reading, and an unknown
 * name is an error there, so an animator can index the lists without a check. Names that game code
 * passes at run time are found by hash.
 */
#include "engine/animation/AnimatorController.h"

#include "engine/core/Text.h"
#include "engine/core/TypeBuilder.h"
#include "engine/scene/ValueReader.h"

#include <algorithm>

namespace engine
{

namespace
{

using Condition = AnimatorController::Condition;
using Motion = AnimatorController::Motion;
using Parameter = AnimatorController::Parameter;
using ParameterKind = AnimatorController::ParameterKind;
using State = AnimatorController::State;
using Way = AnimatorController::Way;

// The 32-bit FNV-1a hash. It relies on unsigned numbers wrapping around, and on unsigned letters,
// so that bytes above 127 do not spread their sign. The result can be negative as an int, which
// does no harm, as hashes are compared just for equality.
int HashOf(std::string_view text)
{
    std::uint32_t hash = 2166136261u;
    for (const unsigned char letter : text)
    {
        hash = (hash ^ letter) * 16777619u;
    }
    return static_cast<int>(hash);
}

Ref<AnimationClip> LoadClip(const JsonValue& json)
{
    const Ref<AnimationClip> clip = Resources::Load<AnimationClip>(json.Text());
    if (clip == nullptr)
    {
        throw json.Error("there is no animation clip \"" + json.Text() + "\"");
    }
    return clip;
}

// The way the start value is written decides the kind: false makes a flag, 0 an integer, 0.5 a
// fraction. The text "trigger" makes a trigger, which keeps the default start of 0.
Parameter ReadParameter(const JsonMember& json)
{
    Parameter parameter;
    parameter.name = json.name;
    parameter.hash = HashOf(json.name);
    switch (json.value.GetKind())
    {
    case JsonValue::Kind::Flag:
        parameter.kind = ParameterKind::Flag;
        parameter.start = json.value.Flag() ? 1.0f : 0.0f;
        break;
    case JsonValue::Kind::Integer:
    case JsonValue::Kind::Fraction:
        parameter.kind = json.value.GetKind() == JsonValue::Kind::Integer ? ParameterKind::Integer
                                                                          : ParameterKind::Fraction;
        parameter.start = static_cast<float>(json.value.Number());
        break;
    default:
        if (!json.value.IsText() || json.value.Text() != "trigger")
        {
            throw json.value.Error("a parameter is true, false, a number or \"trigger\"");
        }
        parameter.kind = ParameterKind::Trigger;
        break;
    }
    return parameter;
}

// Turns a name into a place in the list, or fails. The json is there to raise the error from the
// value that holds the name.
int ParameterNamed(const AnimatorController& controller, std::string_view name,
                   const JsonValue& json)
{
    const int parameter = controller.FindParameter(name);
    if (parameter == AnimatorController::none)
    {
        throw json.Error("there is no parameter \"" + std::string(name) + "\"");
    }
    return parameter;
}

/// "Move", "!Move", "Speed > 0.1", "Mode == 6".
Condition ReadCondition(const AnimatorController& controller, const JsonValue& json)
{
    // Spaces are needed between the parts: "Speed>0.1" is one word, and is looked up as a
    // parameter of that name.
    const std::vector<std::string> words = Split(json.Text(), " ");
    Condition condition;
    if (words.size() == 1)
    {
        const bool isNegated = words[0].starts_with('!');
        condition.test = isNegated ? Condition::Test::IsNotSet : Condition::Test::IsSet;
        condition.parameter =
            ParameterNamed(controller, std::string_view(words[0]).substr(isNegated ? 1 : 0), json);
        return condition;
    }
    const std::pair<std::string_view, Condition::Test> tests[] = {
        {"==", Condition::Test::Equal},
        {"!=", Condition::Test::NotEqual},
        {">", Condition::Test::Above},
        {"<", Condition::Test::Below},
    };
    // The count of words is tested first, as words[1] may not exist. "Mode == 6" gives Equal and
    // the value 6; a sign that is not in the table, such as ">=", ends in the error below.
    const auto test = std::find_if(std::begin(tests), std::end(tests), [&](const auto& candidate) {
        return words.size() == 3 && candidate.first == words[1];
    });
    const std::optional<float> value =
        words.size() == 3 ? ParseFloat(words[2]) : std::optional<float>();
    if (test == std::end(tests) || !value)
    {
        throw json.Error("a condition reads like \"Move\", \"!Move\" or \"Speed > 0.1\"");
    }
    condition.parameter = ParameterNamed(controller, words[0], json);
    condition.test = test->second;
    condition.value = *value;
    return condition;
}

Way ReadWay(const AnimatorController& controller, const JsonValue& json)
{
    Way way;
    const JsonValue& target = json.At("to");
    way.state = controller.FindState(std::string_view(target.Text()));
    if (way.state == AnimatorController::none)
    {
        throw target.Error("there is no state \"" + target.Text() + "\"");
    }
    if (const JsonValue* conditions = json.Find("when"))
    {
        for (const JsonValue& condition : conditions->Array())
        {
            way.conditions.push_back(ReadCondition(controller, condition));
        }
    }
    // The flag tells an "after" of 0 from none at all: such a way needs no conditions to pass the
    // check below.
    if (const JsonValue* after = json.Find("after"))
    {
        way.after = static_cast<float>(after->Number());
        way.waitsForClip = true;
    }
    if (const JsonValue* fade = json.Find("fade"))
    {
        way.fade = static_cast<float>(fade->Number());
    }
    // An empty list of conditions holds, so without "after" such a way would be open at once and
    // the state would be left in its first step.
    if (way.conditions.empty() && !way.waitsForClip)
    {
        throw json.Error("a way needs \"when\" or \"after\"");
    }
    return way;
}

void ReadState(const AnimatorController& controller, const JsonValue& json, State& state)
{
    const auto parameter = [&](const JsonValue& place, std::string_view name) {
        const JsonValue* text = place.Find(name);
        return text != nullptr ? ParameterNamed(controller, text->Text(), *text)
                               : AnimatorController::none;
    };
    // A plain clip becomes a motion at position 0. As the only one it gets the full weight,
    // whatever the blend value.
    if (const JsonValue* clip = json.Find("clip"))
    {
        state.motions.push_back({0.0f, LoadClip(*clip)});
    }
    if (const JsonValue* blend = json.Find("blend"))
    {
        for (const JsonValue& motion : blend->At("clips").Array())
        {
            if (motion.Array().size() != 2)
            {
                throw motion.Error("a blended clip is a value and a path");
            }
            state.motions.push_back(
                {static_cast<float>(motion.Array()[0].Number()), LoadClip(motion.Array()[1])});
        }
        // MotionWeights does a binary search over the positions, so they must rise, in whatever
        // order the file lists them. Clips at equal positions keep the order of the file.
        std::stable_sort(state.motions.begin(), state.motions.end(),
                         [](const Motion& a, const Motion& b) { return a.position < b.position; });
        state.blendBy = ParameterNamed(controller, blend->At("by").Text(), blend->At("by"));
    }
    // This and the parameter of "speedBy" are multiplied: a speed of 2 and a parameter at 0.5 give
    // normal speed.
    if (const JsonValue* speed = json.Find("speed"))
    {
        state.speed = static_cast<float>(speed->Number());
    }
    state.speedBy = parameter(json, "speedBy");
    state.startBy = parameter(json, "startBy");
    if (const JsonValue* behaviours = json.Find("behaviours"))
    {
        // Read once for its mistakes; each animator reads its own again.
        std::vector<std::shared_ptr<StateBehaviour>> trial;
        ValueReader().Read(*behaviours, TypeOf<decltype(trial)>(), &trial);
        state.behaviours = *behaviours;
    }
    if (const JsonValue* ways = json.Find("next"))
    {
        for (const JsonValue& way : ways->Array())
        {
            state.ways.push_back(ReadWay(controller, way));
        }
    }
}

} // namespace

// Hashes the text once, so that searches compare numbers instead of letters.
AnimatorName::AnimatorName(std::string_view newText) : hash(HashOf(newText)), text(newText) {}

std::unique_ptr<AnimatorController> AnimatorController::Read(const JsonValue& json)
{
    auto controller = std::make_unique<AnimatorController>();
    if (const JsonValue* parameters = json.Find("parameters"))
    {
        for (const JsonMember& parameter : parameters->Object())
        {
            controller->parameters.push_back(ReadParameter(parameter));
        }
    }

    // All names first: ways lead to states further down.
    const JsonValue::Members& states = json.At("states").Object();
    // An animator enters state 0 without asking whether there is one.
    if (states.empty())
    {
        throw json.At("states").Error("a state machine needs at least one state");
    }
    for (const JsonMember& member : states)
    {
        State state;
        state.name = member.name;
        state.nameHash = HashOf(member.name);
        state.pathHash = HashOf("Base." + member.name);
        controller->states.push_back(std::move(state));
    }
    // The states were added in the order of the JSON, so one index fits both lists. The list no
    // longer grows here, which keeps the reference given to ReadState valid.
    for (std::size_t index = 0; index < states.size(); ++index)
    {
        ReadState(*controller, states[index].value, controller->states[index]);
    }
    if (const JsonValue* any = json.Find("any"))
    {
        for (const JsonValue& way : any->Array())
        {
            controller->waysFromAny.push_back(ReadWay(*controller, way));
        }
    }
    return controller;
}

// When a name occurs twice, or two names share a hash, the first entry is found.
int AnimatorController::FindParameter(AnimatorName name) const
{
    for (std::size_t index = 0; index < parameters.size(); ++index)
    {
        if (parameters[index].hash == name.hash)
        {
            return static_cast<int>(index);
        }
    }
    return none;
}

// A state answers to its bare name and to its path, so "Idle" and "Base.Idle" find the same one.
// The first state that matches in either way wins, even if a later one matches too.
int AnimatorController::FindState(AnimatorName name) const
{
    for (std::size_t index = 0; index < states.size(); ++index)
    {
        if (states[index].pathHash == name.hash || states[index].nameHash == name.hash)
        {
            return static_cast<int>(index);
        }
    }
    return none;
}

// A clip that several states use appears once for each use.
std::vector<Ref<AnimationClip>> AnimatorController::Clips() const
{
    std::vector<Ref<AnimationClip>> clips;
    for (const State& state : states)
    {
        for (const Motion& motion : state.motions)
        {
            clips.push_back(motion.clip);
        }
    }
    return clips;
}

} // namespace engine
