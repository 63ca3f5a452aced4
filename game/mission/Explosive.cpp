/*
 * Answers a vehicle's touch with particles, a sound and the start of crash handling. The effect is
 * left alone afterwards and removed only when the recorder sets a time while rewinding, so the two
 * handlers together cover one explosion from start to end.
 */
#include "game/mission/Explosive.h"

#include "engine/core/TypeBuilder.h"
#include "engine/particles/ParticleSystem.h"
#include "game/level/GameManager.h"
#include "game/mission/triggers/VehicleActionTrigger.h"
#include "game/rewind/GameStateRecorder.h"
#include "game/sound/AudioManager.h"

using VorurazIvoz::Gameplay::GameManager;
using VorurazIvoz::Gameplay::GameState;

void Explosive::Describe(engine::TypeBuilder<Explosive>& type)
{
    type.Base<Obstacle>().Field("explosion", &Explosive::explosion);
}

void Explosive::OnFirstFrame()
{
    if (const engine::Ref<GameStateRecorder> recorder = GameStateRecorder::Instance())
    {
        // Without a recorder there is nothing to subscribe to, and the explosive still works.
        recorder->TimeSet.Add(this, &Explosive::HandleTimeSet);
    }
}

void Explosive::HandleTimeSet(float /*time*/)
{
    // It is to be seen until the player goes back.
    if (GameStateRecorder::Instance()->State() == RecorderState::Rewinding)
    {
        explosion->Stop();
        // Stopping ends the emission; clearing also removes the particles already in the air.
        explosion->Clear();
    }
}

void Explosive::OnTriggerEnter(engine::Collider& other)
{
    GameManager& level = *GameManager::Instance();
    // Outside of play a touch has no effect at all, nor has anything that isn't a vehicle.
    if (level.GameState() != GameState::Playing || !VehicleActionTrigger::IsVehicle(other))
    {
        return;
    }
    explosion->Play();
    if (const engine::Ref<AudioManager> audio = AudioManager::Instance())
    {
        audio->PlayOneShot(Sound::MineExplode);
    }
    constexpr float timeToSee = 0.4f; // s
    level.StartCrashHandlingProcess(CrashHandling::CrashContext::RegularCrash, timeToSee);
}
