#pragma once

#include "game/ui/commands/ButtonCommand.h"
#include "game/ui/touch/TouchBlock.h"

namespace VorurazIvoz::Traffic_v2
{

/// Changes between the minimap and the full map, on which the player chooses where to go. So do the
/// key M and a press on a pad's right stick; the back keys only close the map.
class GPSMapUITmp final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<GPSMapUITmp>& type);

    /// The same again closes it. It also closes when the player stops driving.
    void OpenMap();

    void HandlePressed(Button& /*pressed*/) override { OpenMap(); }
    void OnFrame() override;

    /// After those who would answer the back key otherwise.
    void OnLateFrame() override;

    /// Whether the full map takes the keys.
    static bool IsOpen();

    engine::Ref<engine::SceneObject> minimap;
    engine::Ref<engine::SceneObject> map;

private:
    bool isMapOpen = false;
    TouchBlock touches;
};

} // namespace VorurazIvoz::Traffic_v2
