/*
 * Lists, picks, writes, loads and deletes the player's saved games through the device's games
 * service. Writing, loading and deleting all begin by opening the game by its name and go on from
 * the answer with the game that was opened. No step returns a result to the caller; the outcome
 * comes as a success or a fail event. What a later step needs travels in the callbacks, not in
 * members of the provider.
 */
#include "sdk/config/ZQLogger.h"
#include "sdk/mediation/ClientAnswer.h"
#include "sdk/mediation/games/AndroidGameCenterProvider.h"

using namespace engine;
using device::GameServices;
using Self = AndroidGameCenterProvider;

void AndroidGameCenterProvider::CheckCloudSaves()
{
    GameServices::Current().ListSavedGames(SingleAnswer(this, &Self::OnSavedGamesListed));
}

void AndroidGameCenterProvider::OnSavedGamesListed(Status status,
                                                   const std::vector<SavedGame>& games)
{
    if (status == Status::Success)
    {
        ZQLogger::Info("-----> OnSavedCallback SUCCESS ", games.size());
        // An empty list is still a success and reports 0; the fail event is kept for a request
        // that failed or was cancelled.
        CheckCloudSuccessEvent(static_cast<int>(games.size()));
    }
    else
    {
        ZQLogger::Info("-----> OnSavedCallback FAILED OR CANCELED");
        CheckCloudFailEvent();
    }
}

void AndroidGameCenterProvider::ShowSelectUI()
{
    constexpr int mostShown = 5;

    FalseBackFromBackgroundEvent();
    GameServices::Current().PickSavedGame("Select saved game", mostShown,
                                          SingleAnswer(this, &Self::OnSavedGamePicked));
}

void AndroidGameCenterProvider::OnSavedGamePicked(Status status, const SavedGame& game)
{
    if (status == Status::Success)
    {
        ZQLogger::Info("-----> SAVED GAME SELECTED SUCCESS");
        // Only the name is handed on. To get the content, the game has to call LoadGameData with
        // it.
        SelectCloudSuccessEvent(game.name);
    }
    else
    {
        ZQLogger::Info("-----> SAVED GAME SELECTED FAILED OR CANCELED");
        SelectCloudFailEvent();
    }
}

void AndroidGameCenterProvider::SaveGame(Text fileName, const Bytes& data)
{
    // The empty third argument picks the overload below, which then writes the game with an empty
    // picture.
    SaveGame(fileName, data, {});
}

void AndroidGameCenterProvider::SaveGame(Text fileName, const Bytes& data, const Bytes& picture)
{
    ZQLogger::Info("-----> Call SaveGame");
    // Each request keeps its own content: a second one may come before this game is open.
    const GameServices::Update update{"Saved game at " + ToText(DateTime::Now()), data, picture};
    // Second step of a save, run when the game has been opened or has failed to open. It receives
    // the provider as self instead of capturing this.
    const auto write = [update](Self& self, Status status, const SavedGame& game) {
        if (status != Status::Success)
        {
            // A failed opening takes the same way out as a failed writing, so SaveCloudFailEvent
            // covers both. The return keeps a game that isn't open from being written.
            self.OnSavedGameWritten(status, game);
            return;
        }
        ZQLogger::Info("-----> SAVED GAME OPENED SUCCESS");
        GameServices::Current().WriteSavedGame(game, update,
                                               SingleAnswer(&self, &Self::OnSavedGameWritten));
    };
    GameServices::Current().OpenSavedGame(fileName, SingleAnswer(this, write));
}

void AndroidGameCenterProvider::OnSavedGameWritten(Status status, const SavedGame& /*game*/)
{
    if (status == Status::Success)
    {
        ZQLogger::Info("-----> SAVED GAME WRITTEN SUCCESS");
        SaveCloudSuccessEvent();
    }
    else
    {
        ZQLogger::Info("-----> SAVED GAME WRITTEN FAILED");
        SaveCloudFailEvent();
    }
}

void AndroidGameCenterProvider::LoadGameData(Text fileName)
{
    ZQLogger::Info("-----> Call LoadGameData");
    GameServices::Current().OpenSavedGame(fileName, SingleAnswer(this, &Self::OnSavedGameToLoad));
}

// Middle step of a load: only an opened game can be read. A failure here or in OnSavedGameRead
// raises the same LoadCloudFailEvent, so listeners can't tell the two apart except by the log.
void AndroidGameCenterProvider::OnSavedGameToLoad(Status status, const SavedGame& game)
{
    if (status == Status::Success)
    {
        ZQLogger::Info("-----> SAVED GAME OPENED SUCCESS");
        GameServices::Current().ReadSavedGame(game, SingleAnswer(this, &Self::OnSavedGameRead));
    }
    else
    {
        ZQLogger::Info("-----> SAVED GAME SELECTED FAILED", static_cast<int>(status));
        LoadCloudFailEvent();
    }
}

void AndroidGameCenterProvider::OnSavedGameRead(Status status, const Bytes& data)
{
    if (status == Status::Success)
    {
        LoadCloudSuccessEvent(data);
    }
    else
    {
        ZQLogger::Info("read game error");
        LoadCloudFailEvent();
    }
}

void AndroidGameCenterProvider::DeleteSaveGame(Text fileName)
{
    GameServices::Current().OpenSavedGame(fileName, SingleAnswer(this, &Self::OnSavedGameToDelete));
}

void AndroidGameCenterProvider::OnSavedGameToDelete(Status status, const SavedGame& game)
{
    if (status == Status::Success)
    {
        ZQLogger::Info("-----> DELETED GAME OPENED SUCCESS");
        // The request takes no callback, so the success event below means that the game was opened
        // and its deletion asked for, not that the deletion was confirmed.
        GameServices::Current().DeleteSavedGame(game);
        DeleteCloudSuccessEvent();
    }
    else
    {
        ZQLogger::Info("-----> DELETED GAME SELECTED FAILED");
        DeleteCloudFailEvent();
    }
}
