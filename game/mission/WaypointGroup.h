#pragma once

#include "engine/core/Vector.h"
#include "game/level/LevelElement.h"

#include <cstdint>

/// What holds for the whole route of a level.
class WaypointGroup final : public LevelElement
{
public:
    enum class VisitMode : std::int32_t
    {
        OrderedRequireAll = 0,
        OrderedAllowSkipping = 1 ///< driving past a waypoint, towards the next one, is enough
    };

    static void Describe(engine::TypeBuilder<WaypointGroup>& type);

    int ID() const { return id; }
    void SetID(int newId) { id = newId; }
    bool IsClosed() const { return isClosed; }
    engine::Vector3 Center() const;

    VisitMode visitMode = VisitMode::OrderedRequireAll;

    void OnFirstFrame() override;
    void OnDestroy() override;

protected:
    void ElementParametersSaving() override;
    void ElementParametersLoaded() override;

private:
    int id = -1;
    bool isClosed = false; ///< kept in files, like the one below; the route takes no notice
    int showWaypointsAhead = 2;
};
void Describe(engine::TypeBuilder<WaypointGroup::VisitMode>& type);
