#pragma once

#include "tools/make_sounds/Synthesiser.h"

/// The left and right channel of a tune; its end joins its beginning. Throws what is wrong with its
/// notes.
/// @param shared instruments that it may play beside its own
std::vector<Samples> RenderTune(const Tune& tune,
                                const engine::Dictionary<std::string, Instrument>& shared);
