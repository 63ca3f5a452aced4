#include "device/AdvertMediator.h"
#include "device/NativeDialogs.h"
#include "engine/app/Program.h"
#include "engine/core/Application.h"
#include "framework/core/Core.h"
#include "game/RegisterTypes.h"
#include "game/ui/adverts/AdvertWindow.h"
#include "game/ui/dialogs/DialogWindow.h"

namespace
{

void Begin(engine::World& world)
{
    RegisterGameTypes();
    device::AdvertMediator::SetCurrent(std::make_shared<GameAdverts>());
    if (!engine::Application::Current().isBatchMode) // else there is nobody to answer
    {
        device::NativeDialogs::SetCurrent(std::make_shared<GameDialogs>());
    }
    Core::StartWithFirstScene(world);
}

} // namespace

int main(int argumentCount, char** arguments)
{
    engine::Application::Current().version = "1.0.0";
    const engine::Game game{"Drive", "com.drive.game", "loading", Begin};
    return engine::RunProgram(game, argumentCount, arguments);
}
