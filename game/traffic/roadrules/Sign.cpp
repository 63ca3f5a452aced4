/*
 * Judges how the player passes the zones of road signs. Line triggers boil the contacts of a
 * vehicle's colliders down to one enter and one exit and pass them to the sign above them. The
 * sign keeps a state: the start line opens the zone if the direction fits, and leaving that line
 * or reaching the end line closes it. Stop and no-entry signs penalise a player who reaches the
 * end line while the state is still PlayerInZone.
 */
#include "game/traffic/roadrules/Sign.h"

#include "engine/core/TypeBuilder.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "game/level/ComfortPoints.h"
#include "game/level/GameManager.h"
#include "game/vehicles/Vehicle.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Scoring::ComfortPoints;

namespace
{

engine::Ref<Vehicle> Player()
{
    const engine::Ref<GameManager> level = GameManager::Instance();
    return level != nullptr ? level->Vehicle() : nullptr;
}

} // namespace

void Describe(engine::TypeBuilder<Sign::SignState>& type)
{
    type.Value("PlayerOutsideZone", Sign::SignState::PlayerOutsideZone)
        .Value("PlayerInZone", Sign::SignState::PlayerInZone)
        .Value("PlayerStoppedInZone", Sign::SignState::PlayerStoppedInZone);
}

void Sign::Describe(engine::TypeBuilder<Sign>& type)
{
    type.Field("state", &Sign::state);
}

void Sign::OnStartLineEnter()
{
    constexpr float sameWay = 0.7f; // cosine of the angle between both
    player = Player();
    // A cosine above 0.7 allows up to about 45 degrees between the two; whoever crosses at a wider
    // angle does not open the zone.
    if (player != nullptr && Dot(player->Transform().Forward(), Transform().Forward()) > sameWay)
    {
        state = SignState::PlayerInZone;
    }
}

void Sign::Penalise() const
{
    if (const engine::Ref<ComfortPoints> points = ComfortPoints::Instance())
    {
        points->DecreasePoints(ComfortPoints::ComfortPointsType::Sign, 1.0f);
    }
}

void SignStop::Describe(engine::TypeBuilder<SignStop>& type)
{
    type.Base<Sign>();
}

void SignStop::OnEndLineEnter()
{
    // Has to come before the base call, which resets the state that is tested here.
    if (IsPlayerInZone())
    {
        Penalise();
    }
    Sign::OnEndLineEnter();
}

void SignStop::OnFrame()
{
    constexpr float standing = 0.01f; // m/s
    if (!IsPlayerInZone() || std::abs(player->Velocity()) >= standing)
    {
        return;
    }
    // Leaving PlayerInZone keeps the reward from repeating every frame and spares the player the
    // penalty at the end line.
    state = SignState::PlayerStoppedInZone;
    if (const engine::Ref<ComfortPoints> points = ComfortPoints::Instance())
    {
        points->IncreasePoints(ComfortPoints::ComfortPointsType::Sign, 1.0f);
    }
}

void NoEntrySign::Describe(engine::TypeBuilder<NoEntrySign>& type)
{
    type.Base<Sign>();
}

void NoEntrySign::OnEndLineEnter()
{
    if (IsPlayerInZone())
    {
        Penalise();
    }
    Sign::OnEndLineEnter();
}

void SignTrigger::Describe(engine::TypeBuilder<SignTrigger>& type)
{
    type.Field("triggerLayer", &SignTrigger::triggerLayer);
}

void SignTrigger::OnTriggerEnter(engine::Collider& other)
{
    if (sign == nullptr || !triggerLayer.Contains(other.Object().Layer()))
    {
        return;
    }
    // Colliders that vanished inside would otherwise keep the list from being empty, and the next
    // vehicle would not count as the first.
    std::erase(inside, nullptr);
    inside.push_back(&other);
    if (inside.size() == 1)
    {
        OnEnter();
    }
}

void SignTrigger::OnTriggerExit(engine::Collider& other)
{
    // Colliders that were never counted are not found, so they cannot set off an exit.
    if (std::erase(inside, &other) > 0 && inside.empty())
    {
        OnExit();
    }
}

void SignStartLineTrigger::Describe(engine::TypeBuilder<SignStartLineTrigger>& type)
{
    type.Base<SignTrigger>();
}

void SignEndLineTrigger::Describe(engine::TypeBuilder<SignEndLineTrigger>& type)
{
    type.Base<SignTrigger>();
}
