#pragma once

/// The game's rules for adverts.
class AdManager
{
public:
    /// Whether adverts may show at all: in tournaments against others they may not.
    static bool ShowAdsCheck();

    static bool IsMoreGamesAvailable();
    static void ShowMoreGames();
};
