#pragma once

#include <functional>

namespace engine
{

/// Does something beside the game, on a thread that takes one piece of work after the other. Work
/// that throws ends only itself, with an error in the log. What was begun is done before the
/// program ends.
void RunInBackground(std::function<void()> work);

/// For tests: such work is done at once, within the call, until this is taken back.
void SetBackgroundAtOnce(bool on);

} // namespace engine
