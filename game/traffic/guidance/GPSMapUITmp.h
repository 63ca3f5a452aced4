#pragma once

#include "engine/input/InputLayer.h"
#include "engine/scene/TimeHold.h"
#include "game/ui/commands/ButtonCommand.h"
#include "game/ui/touch/TouchBlock.h"

namespace VorurazIvoz::Traffic_v2
{

/// Changes between the minimap and the full map, on which the player chooses where to go while the
/// level stands. So do the key M and a press on a pad's right stick; the back keys only close the
/// map.
class GPSMapUITmp final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<GPSMapUITmp>& type);

    /// The same again closes it. It also closes when something else stops the level or ends it.
    void OpenMap();

    void HandlePressed(Button& /*pressed*/) override { OpenMap(); }
    void OnFrame() override;
    void OnDisable() override;

    engine::Ref<engine::SceneObject> minimap;
    engine::Ref<engine::SceneObject> map;

private:
    void HandleKeys();

    bool isMapOpen = false;
    engine::InputLayer keys; ///< of the full map
    TouchBlock touches;
    engine::TimeHold pause{"town map"};
};

} // namespace VorurazIvoz::Traffic_v2
