#pragma once

#include "tools/make_sounds/Synthesiser.h"

/// The left and right channel of a tune; its end joins its beginning. Throws what is wrong with its
/// notes.
std::vector<Samples> RenderTune(const Tune& tune);
