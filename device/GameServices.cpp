/*
 * Stands in for a games service that nobody can sign in to. The requests that take an answer hand
 * it to one helper, which posts a refusal to the main thread, so control comes back to the caller
 * before its answer runs.
 */
#include "device/GameServices.h"

#include "engine/core/MainThreadQueue.h"

namespace device
{
namespace
{

// Results are made by their default constructors: ListSavedGames answers with AuthenticationError
// and an empty vector, SignIn with the status alone. Posting keeps the header's promise that an
// answer comes after the call has returned; calling it here would run it inside the request.
template <class... Results>
void Refuse(GameServices::Answer<Results...> answer)
{
    engine::PostToMainThread([answer = std::move(answer)] {
        answer(GameServices::Status::AuthenticationError, Results()...);
    });
}

} // namespace

void GameServices::SignIn(Answer<> answer)
{
    Refuse(std::move(answer));
}

void GameServices::ReportScore(const std::string&, std::int64_t, Answer<> answer)
{
    Refuse(std::move(answer));
}

void GameServices::UnlockAchievement(const std::string&, Answer<> answer)
{
    Refuse(std::move(answer));
}

void GameServices::IncrementAchievement(const std::string&, int, Answer<> answer)
{
    Refuse(std::move(answer));
}

void GameServices::ListSavedGames(Answer<std::vector<SavedGame>> answer)
{
    Refuse<std::vector<SavedGame>>(std::move(answer));
}

void GameServices::OpenSavedGame(const std::string&, Answer<SavedGame> answer)
{
    Refuse<SavedGame>(std::move(answer));
}

void GameServices::ReadSavedGame(const SavedGame&, Answer<engine::Bytes> answer)
{
    Refuse<engine::Bytes>(std::move(answer));
}

void GameServices::WriteSavedGame(const SavedGame&, Update, Answer<SavedGame> answer)
{
    Refuse<SavedGame>(std::move(answer));
}

void GameServices::PickSavedGame(const std::string&, int, Answer<SavedGame> answer)
{
    Refuse<SavedGame>(std::move(answer));
}

} // namespace device
