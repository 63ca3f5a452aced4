#pragma once

#include "engine/core/Component.h"
#include "game/level/GameMode.h"

#include <string>
#include <vector>

class ObserverCollider;
class ObserverTouch;

/// A banner of the game's own for another game of the publisher.
struct ModeObject
{
    GameMode mode = static_cast<GameMode>(-1); ///< after whose levels it shows first of all
    engine::Ref<ObserverCollider> collider;    ///< of the banner's object
    std::string appID;

    static void Describe(engine::TypeBuilder<ModeObject>& type);
};

/// Shows one of these banners at the end of a level, for a game that the player does not have yet.
/// A tap leads to its page in the store.
class ShowInMode final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<ShowInMode>& type);

    /// Null in a scene without such banners.
    static engine::Ref<ShowInMode> Instance();

    void ShowElement();
    void DisableAll();
    bool IsShowing() const { return isShowing; }

    ShowInMode();
    void OnCreate() override;

    std::vector<ModeObject> objects; ///< one for each game that is asked about, unless set

private:
    const ModeObject* Choose() const;
    void HandleTouchUp(ObserverTouch& touch);

    bool isShowing = false;
    std::string currentAppID;
};
