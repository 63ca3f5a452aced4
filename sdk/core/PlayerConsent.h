#pragma once

#include "framework/privacy/ConsentTypes.h"

/// Whether the player has agreed to something. No, as long as nobody could ask.
bool IsConsentGranted(Stavix::Privacy::ConsentType type);

/// Adverts show without the player's consent too, but not without a word in the log.
void WarnWithoutAdvertConsent();
