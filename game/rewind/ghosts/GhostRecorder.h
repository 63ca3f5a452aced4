#pragma once

#include "engine/core/Component.h"
#include "game/rewind/ghosts/GhostRecordsTable.h"

#include <cstdint>
#include <vector>

namespace PellorGhost
{

/// Samples the run of the vehicle that it is put on, ten times a second.
class GhostRecorder final : public engine::Component
{
public:
    enum class State : std::int32_t
    {
        idle = 0,
        record = 1,
        end_record = 2 ///< the run is saved; for good
    };

    static void Describe(engine::TypeBuilder<GhostRecorder>&) {}

    void Record() { state = State::record; }
    void Cancel();

    /// Ends the run and gives it; null when nothing is being recorded.
    std::shared_ptr<GhostRecordsTable> Save();

    /// The run so far, with the penalties as part of its time. Recording goes on.
    std::shared_ptr<GhostRecordsTable> GetGhostSavedData() const;

    void OnLateFrame() override;

private:
    void AddRecord();
    engine::Quaternion WheelRotation(std::size_t wheel) const;
    std::shared_ptr<GhostRecordsTable> Run(float time) const;

    static constexpr float stepDeltaTime = 0.1f;     ///< s
    static constexpr std::size_t mostRecords = 6000; ///< ten minutes

    std::vector<std::shared_ptr<GhostRecord>> ghostData;
    State state = State::idle;
    double nextUpdateTime = 0.0; ///< of game time, s
};

} // namespace PellorGhost
