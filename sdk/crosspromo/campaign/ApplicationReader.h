#pragma once

#include "sdk/crosspromo/campaign/PMCrossPromoCampaign.h"

/// Reads one application of a campaign document:
///
///     [store identifier, creatives, type, priority, start time, frequency,
///      tracking address, link, keywords, {videos and playable adverts}]
///
/// The last four may be left out. A creative is [chance in %, pictures, type], and for a screen ad
/// also x, y, height and alignment. Throws a JsonError for what is wrong; null for an application
/// of another type, or one that is too short to be any.
PMCrossPromoApplicationPointer ReadApplication(const engine::JsonValue& config,
                                               const PMCrossPromoCampaign::Prefixes& prefixes);
