#pragma once

#include <string>
#include <string_view>

namespace engine
{

class Animator;

/// The name of a parameter or state, or the number that stands for it.
struct AnimatorName
{
    AnimatorName(int newHash) : hash(newHash) {}
    AnimatorName(std::string_view newText);
    AnimatorName(const char* newText) : AnimatorName(std::string_view(newText)) {}
    AnimatorName(const std::string& newText) : AnimatorName(std::string_view(newText)) {}

    int hash;
    std::string_view text; ///< empty when only the number is known
};

/// Where a state machine is.
struct AnimatorStateInfo
{
    int pathHash = 0; ///< of "Base." and the state's name; 0 without a state
    int nameHash = 0;
    float normalisedTime = 0.0f; ///< 1 for each completed play of its clip
    float length = 0.0f;         ///< s

    /// By name alone or with "Base." before it.
    bool Is(AnimatorName name) const { return name.hash == pathHash || name.hash == nameHash; }
};

/// Something that a state of a state machine does besides showing its clip. State machines name
/// behaviours by their class, with their fields; each animator has its own.
class StateBehaviour
{
public:
    virtual ~StateBehaviour() = default;

    virtual void OnEnter(Animator& /*animator*/, const AnimatorStateInfo& /*state*/) {}

    /// Every frame after the one in which the state was entered.
    virtual void OnUpdate(Animator& /*animator*/, const AnimatorStateInfo& /*state*/) {}
    virtual void OnExit(Animator& /*animator*/, const AnimatorStateInfo& /*state*/) {}
};

} // namespace engine
