#pragma once

#include "device/Replaceable.h"
#include "engine/core/Application.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace device
{

/// A dialog that the phone's own system would draw over the game.
struct NativeDialog
{
    struct Link
    {
        std::string label;
        std::string address;
    };

    /// Something that the person agrees to, or not.
    struct Switch
    {
        std::string text;
        std::vector<Link> links;
        bool isRequired = false; ///< must be on to go on
        bool isOn = false;
    };

    /// What the person did with it.
    struct Answer
    {
        static constexpr int cancelled = -1;

        int button = cancelled;
        std::string text;           ///< of the field
        std::vector<bool> switches; ///< which are on
    };

    std::string title;
    std::string message;                    ///< may hold simple HTML
    std::optional<std::string> placeholder; ///< of the text field; none without a field
    std::vector<Switch> switches;
    std::vector<Link> links;
    std::vector<std::string> buttons;
    bool canCancel = true;

    /// To be called once, on the main thread, after Show has returned.
    std::function<void(const Answer&)> close;
};

/// Shows native dialogs. This one stands for nobody at the screen: it cancels what can be cancelled
/// and agrees to what must be agreed to, the privacy policy and the player's age included. A
/// release must put something in its place that asks the player.
class NativeDialogs : public Replaceable<NativeDialogs>
{
public:
    virtual ~NativeDialogs() = default;

    virtual void Show(NativeDialog dialog);

    /// Whether the game goes to the background behind them, as it does behind the phone's own.
    virtual bool TakeGameAway() const { return true; }

    /// Whether there is a player who should have been asked: then it warns before it agrees.
    bool isPlayerThere = !engine::Application::Current().isBatchMode;
};

} // namespace device
