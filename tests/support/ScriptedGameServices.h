/*
 * Keeps scores, achievements and saved games in memory and answers each request by way of the main
 * thread's queue. A request first makes its change, to the diary, the sign-in flag or the cloud,
 * and then goes through Reply, which posts the answer; the caller hears nothing until that queue
 * is run. The public fields steer what happens and have to be set before the request is made. The
 * cloud is held by shared pointer, so what one object writes is at once visible to another that
 * was given the same one.
 */
#pragma once

#include "device/GameServices.h"
#include "engine/core/MainThreadQueue.h"

#include <map>
#include <thread>

/// A games service in memory. Two with the same cloud are two devices of one player. A test says
/// how requests end, and may have them answered never, several times or from another thread.
class ScriptedGameServices : public device::GameServices
{
public:
    struct StoredGame
    {
        SavedGame game;
        Update content;
    };
    using Cloud = std::map<std::string, StoredGame>;

    explicit ScriptedGameServices(std::shared_ptr<Cloud> newCloud = std::make_shared<Cloud>())
        : cloud(std::move(newCloud))
    {
    }

    Status status = Status::Success;
    int answersPerRequest = 1;
    bool answersFromThread = false;
    bool losesSaves = false; ///< the connection breaks before any is written

    bool isSignedIn = false;
    std::string playerName = "Ann";
    std::string playerId = "player-1";
    std::string diary; ///< scores, achievements and screens, in order
    std::shared_ptr<Cloud> cloud;
    Settings settings;

    void Start(const Settings& newSettings) override { settings = newSettings; }
    void SignIn(Answer<> answer) override
    {
        // The flag changes at once, ahead of the answer. A sign-in that fails also signs out
        // whoever was signed in.
        isSignedIn = status == Status::Success;
        Reply<>(std::move(answer));
    }
    void SignOut() override { isSignedIn = false; }
    bool IsSignedIn() const override { return isSignedIn; }
    std::string PlayerName() const override { return playerName; }
    std::string PlayerId() const override { return playerId; }

    void ReportScore(const std::string& board, std::int64_t score, Answer<> answer) override
    {
        // The diary takes the request whatever the status, so a failed report shows in it as well.
        diary += board + "=" + std::to_string(score) + " ";
        Reply<>(std::move(answer));
    }
    void UnlockAchievement(const std::string& achievement, Answer<> answer) override
    {
        diary += achievement + " ";
        Reply<>(std::move(answer));
    }
    void IncrementAchievement(const std::string& achievement, int steps, Answer<> answer) override
    {
        diary += achievement + "+" + std::to_string(steps) + " ";
        Reply<>(std::move(answer));
    }
    void ShowBoards() override { diary += "boards "; }
    void ShowBoard(const std::string& board) override { diary += "board:" + board + " "; }
    void ShowAchievements() override { diary += "achievements "; }

    void ListSavedGames(Answer<std::vector<SavedGame>> answer) override
    {
        std::vector<SavedGame> games;
        // The map is sorted by name, so the list comes in that order and not by time.
        for (const auto& [name, stored] : *cloud)
        {
            games.push_back(stored.game);
        }
        Reply<std::vector<SavedGame>>(std::move(answer), games);
    }
    void OpenSavedGame(const std::string& name, Answer<SavedGame> answer) override
    {
        // A name that is not in the cloud still opens, as a game with that name and nothing else
        // set. Nothing is stored for it here.
        const auto found = cloud->find(name);
        Reply<SavedGame>(std::move(answer),
                         found != cloud->end() ? found->second.game : SavedGame{name, {}});
    }
    void ReadSavedGame(const SavedGame& game, Answer<engine::Bytes> answer) override
    {
        Reply<engine::Bytes>(std::move(answer), (*cloud)[game.name].content.data);
    }
    void WriteSavedGame(const SavedGame& game, Update update, Answer<SavedGame> answer) override
    {
        if (losesSaves)
        {
            // Leaves without Reply, so the answer is never called, whatever answersPerRequest
            // says.
            return;
        }
        const SavedGame written{game.name, engine::DateTime::UtcNow()};
        // A failed write leaves the earlier content of that name in place.
        if (status == Status::Success)
        {
            (*cloud)[game.name] = {written, std::move(update)};
        }
        Reply<SavedGame>(std::move(answer), written);
    }
    void DeleteSavedGame(const SavedGame& game) override { cloud->erase(game.name); }
    void PickSavedGame(const std::string&, int, Answer<SavedGame> answer) override
    {
        Reply<SavedGame>(std::move(answer),
                         cloud->empty() ? SavedGame() : cloud->begin()->second.game);
    }

private:
    // Callers name the result types themselves, and Reply<> stands for an answer that carries a
    // status alone.
    template <class... Results>
    void Reply(Answer<Results...> answer, Results... results)
    {
        // The status is copied when the request is made, so a test may change it afterwards
        // without touching answers that are still queued.
        const auto reply = [answer = std::move(answer), status = status, results...] {
            // A failure hands over default values in place of the results.
            status == Status::Success ? answer(status, results...) : answer(status, Results()...);
        };
        // With 0 nothing is posted and the caller waits for ever; with 2 the same answer arrives
        // twice.
        for (int count = 0; count < answersPerRequest; ++count)
        {
            engine::PostToMainThread([reply, isElsewhere = answersFromThread] {
                // The thread is joined at once: the answer runs off the main thread, but the main
                // thread stands still until it is done, so the two never run side by side.
                isElsewhere ? std::thread(reply).join() : reply();
            });
        }
    }
};
