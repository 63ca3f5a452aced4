#pragma once

#include "game/level/LevelElement.h"

class PointOfInterest;

/// Somebody who waits near a point of interest, and is taken along from there. After a rewind they
/// wait again: the point has a recorder, and they follow it.
class Evacuee final : public LevelElement
{
public:
    static void Describe(engine::TypeBuilder<Evacuee>& type);

    void OnFirstFrame() override;

private:
    void HandleVisit(PointOfInterest& visited);

    engine::Ref<PointOfInterest> point; ///< the nearest one
};
