#include "engine/app/Program.h"

int main(int argumentCount, char** arguments)
{
    const engine::Game game{"Drive", "com.drive.game", "yard", {}};
    return engine::RunProgram(game, argumentCount, arguments);
}
