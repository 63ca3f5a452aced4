#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "game/rewind/ghosts/GhostRecordsTable.h"

#include <cstdint>
#include <vector>

namespace PellorGhost
{

/// Moves a ghost vehicle along a recorded run. It is always where the recorded vehicle was at the
/// same time of the level's clock, and so goes back with a rewind.
class GhostPlayer final : public engine::Component
{
public:
    enum class State : std::int32_t
    {
        idle = 0,
        play = 1,
        finish = 2 ///< the run is over
    };

    static void Describe(engine::TypeBuilder<GhostPlayer>& type);

    /// Puts the ghost at the start of a run, which has to be sound.
    void LoadGhostData(std::shared_ptr<const GhostRecordsTable> run);
    void Play();

    GhostPlayer::State CurrentState() const { return state; }

    /// What drives.
    engine::Transform& Body() const { return bodyTrans != nullptr ? *bodyTrans : Transform(); }

    engine::Event<> PlaybackStarted;
    engine::Event<> PlaybackEnded; ///< once for each run

    void OnFrame() override;

    engine::Ref<engine::Transform> bodyTrans; ///< that is moved; none: its own object

    /// The models of the wheels, standing as they do at rest. Those in front come first.
    std::vector<engine::Ref<engine::Transform>> wheelsTrans;

    float speed = 1.0f; ///< 2: twice as fast as the run was driven

private:
    struct Wheel
    {
        engine::Ref<engine::Transform> model;
        engine::Quaternion rest;
    };

    void Show(float time);

    std::vector<Wheel> wheels;
    std::shared_ptr<const GhostRecordsTable> loadedGhostData;
    State state = State::idle;
};

} // namespace PellorGhost
