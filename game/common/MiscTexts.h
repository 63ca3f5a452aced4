#pragma once

/// Texts that do not belong to one screen.
namespace MiscTexts
{

/// For a notification to players who stay away.
inline constexpr const char* localNotificationAwayMessage =
    "Hey driver, we haven't seen you in the city for a while. The wheels are getting dusty - could "
    "do with a quick spin!";

/// Shown to those who are about to drive out of the level.
inline constexpr const char* levelEndZoneWarning = "YOU ARE LEAVING THE AREA!\nTURN BACK";

/// What players send to their friends, and the subject of the mail.
inline constexpr const char* socialShareMessage =
    "I'm parking trucks, towing boats and putting out fires. Can you do it without a scratch?";
inline constexpr const char* socialMailTitle = "Come for a drive!";

} // namespace MiscTexts
