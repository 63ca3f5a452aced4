#pragma once

#include "device/Replaceable.h"
#include "engine/core/Bytes.h"
#include "engine/core/DateTime.h"

#include <functional>
#include <string>
#include <vector>

namespace device
{

/// The games service that players sign in to, with its boards, achievements and saved games. An
/// answer comes once, after the call has returned, on any thread. This one stands for a phone
/// without such a service: nobody can sign in and every request fails.
class GameServices : public Replaceable<GameServices>
{
public:
    enum class Status
    {
        Success = 1,
        TimeoutError = -1,
        InternalError = -2,
        AuthenticationError = -3,
        BadInputError = -4,
    };

    struct SavedGame
    {
        std::string name;
        engine::DateTime modified; ///< UTC
    };

    /// What is written into a saved game.
    struct Update
    {
        std::string description;
        engine::Bytes data;
        engine::Bytes picture; ///< a PNG for the service's own screens; empty keeps the old one
    };

    template <class... Results>
    using Answer = std::function<void(Status status, const Results&... results)>;

    /// What the game will ask for.
    struct Settings
    {
        bool hasSavedGames = false;
        bool asksForProfile = false; ///< and for what a server can recognise the player by
        bool isDebug = false;        ///< tells more in the log
    };

    virtual ~GameServices() = default;

    /// Once, before everything else.
    virtual void Start(const Settings& /*settings*/) {}

    // --- The player

    virtual void SignIn(Answer<> answer);
    virtual void SignOut() {}
    virtual bool IsSignedIn() const { return false; }
    virtual std::string PlayerName() const { return {}; }
    virtual std::string PlayerId() const { return {}; } ///< the same on all devices

    // --- Boards and achievements, by the service's own identifiers

    virtual void ReportScore(const std::string& board, std::int64_t score, Answer<> answer);
    virtual void UnlockAchievement(const std::string& achievement, Answer<> answer);
    virtual void IncrementAchievement(const std::string& achievement, int steps, Answer<> answer);
    virtual void ShowBoards() {}
    virtual void ShowBoard(const std::string& /*board*/) {}
    virtual void ShowAchievements() {}

    // --- Saved games: open one by its name before it is read, written or deleted

    virtual void ListSavedGames(Answer<std::vector<SavedGame>> answer);
    virtual void OpenSavedGame(const std::string& name, Answer<SavedGame> answer);
    virtual void ReadSavedGame(const SavedGame& game, Answer<engine::Bytes> answer);

    /// Has to fail when the game has changed since it was opened: another device has saved then.
    virtual void WriteSavedGame(const SavedGame& game, Update update, Answer<SavedGame> answer);
    virtual void DeleteSavedGame(const SavedGame& /*game*/) {}

    /// Lets the player choose one.
    virtual void PickSavedGame(const std::string& title, int mostShown, Answer<SavedGame> answer);
};

} // namespace device
