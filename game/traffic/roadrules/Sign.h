#pragma once

#include "engine/core/Component.h"
#include "engine/scene/Layers.h"

#include <cstdint>
#include <vector>

namespace engine
{
class Collider;
}
class Vehicle;

/// A road sign with a zone before it: between a line where it begins to hold, and one that must not
/// be reached against its rule. This one has none.
class Sign : public engine::Component
{
public:
    enum class SignState : std::int32_t
    {
        PlayerOutsideZone = 0,
        PlayerInZone = 1,
        PlayerStoppedInZone = 2
    };

    static void Describe(engine::TypeBuilder<Sign>& type);

    virtual void OnEndLineEnter() { state = SignState::PlayerOutsideZone; }
    virtual void OnStartLineEnter();
    virtual void OnStartLineExit() { state = SignState::PlayerOutsideZone; }

    SignState state = SignState::PlayerOutsideZone;

protected:
    /// Whoever vanishes from the zone, as on a restart, has left it.
    bool IsPlayerInZone() const { return state == SignState::PlayerInZone && player != nullptr; }

    engine::Ref<Vehicle> player; ///< that has entered the zone last

    /// The player has driven through the zone as if there were no sign.
    void Penalise() const;
};
void Describe(engine::TypeBuilder<Sign::SignState>& type);

/// The player has to stand still in its zone.
class SignStop final : public Sign
{
public:
    static void Describe(engine::TypeBuilder<SignStop>& type);

    void OnEndLineEnter() override;
    void OnFrame() override;
};

/// The player must not drive through its zone in its direction.
class NoEntrySign final : public Sign
{
public:
    static void Describe(engine::TypeBuilder<NoEntrySign>& type);

    void OnEndLineEnter() override;
};

/// A line of a sign: a trigger below it that tells who crosses it.
class SignTrigger : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<SignTrigger>& type);

    void OnCreate() override { sign = GetComponentInParent<Sign>(); }
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

    engine::LayerMask triggerLayer; ///< who counts

protected:
    virtual void OnEnter() {}
    virtual void OnExit() {}

    engine::Ref<Sign> sign;

private:
    std::vector<engine::Ref<engine::Collider>> inside; ///< a vehicle has several
};

class SignStartLineTrigger final : public SignTrigger
{
public:
    static void Describe(engine::TypeBuilder<SignStartLineTrigger>& type);

private:
    void OnEnter() override { sign->OnStartLineEnter(); }
    void OnExit() override { sign->OnStartLineExit(); }
};

class SignEndLineTrigger final : public SignTrigger
{
public:
    static void Describe(engine::TypeBuilder<SignEndLineTrigger>& type);

private:
    void OnEnter() override { sign->OnEndLineEnter(); }
};
