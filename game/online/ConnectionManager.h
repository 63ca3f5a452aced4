#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "game/level/GameDifficulty.h"

#include <string>

class MenuWindow;

namespace VorurazIvoz
{

/// Knows which levels may be played without a connection, and looks for one.
class ConnectionManager final : public engine::Referable
{
public:
    static ConnectionManager& Instance();

    /// Always true where the publisher asks for no connection.
    bool HasInternet() const;

    /// Tells whether there is a connection now.
    void CheckConnection();

    /// The same; without a connection it looks again after some seconds. A window that closes
    /// meanwhile cancels that.
    void CheckConnection(int delay);

    bool IsLevelDontNeedsConnection(GameDifficulty difficulty, const std::string& levelName) const;

    /// Whether the level can be played now.
    bool CheckIsLevelOfline(GameDifficulty difficulty, const std::string& levelName) const;

    engine::Event<> InternetConnectionPresent;
    engine::Event<> InternetConnectionApsent;
    engine::Event<> InternetConnectionCanceled;

private:
    engine::Routine CheckLater(int delay);
    void BreakFibrel(MenuWindow& window);

    engine::RoutineHandle delayFibrel;
};

} // namespace VorurazIvoz
