#include "engine/app/Program.h"
#include "engine/core/Application.h"
#include "game/RegisterTypes.h"

int main(int argumentCount, char** arguments)
{
    engine::Application::Current().version = "1.0.0";
    const engine::Game game{"Drive", "com.drive.game", "loading",
                            [](engine::World&) { RegisterGameTypes(); }};
    return engine::RunProgram(game, argumentCount, arguments);
}
