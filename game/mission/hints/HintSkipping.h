#pragma once

namespace Hints
{

/// Tells analytics that the player did not want to read a hint in the present level.
void ReportSkipping(const char* event);

} // namespace Hints
