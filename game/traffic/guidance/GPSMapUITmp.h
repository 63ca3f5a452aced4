#pragma once

#include "game/ui/commands/ButtonCommand.h"

namespace VorurazIvoz::Traffic_v2
{

/// Changes between the minimap and the full map, on which the player chooses where to go.
class GPSMapUITmp final : public ButtonCommand
{
public:
    static void Describe(engine::TypeBuilder<GPSMapUITmp>& type);

    /// The same again closes it. It also closes when the player stops driving.
    void OpenMap();

    void HandlePressed(Button& /*pressed*/) override { OpenMap(); }
    void OnFrame() override;

    engine::Ref<engine::SceneObject> minimap;
    engine::Ref<engine::SceneObject> map;

private:
    bool isMapOpen = false;
};

} // namespace VorurazIvoz::Traffic_v2
