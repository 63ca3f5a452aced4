#pragma once

#include <string>

/// Reads a scene or a template as the game would, without letting anything in it run. Mistakes go
/// to the log as errors, with file and line.
/// @param file a path below the source folder
void CheckObjects(const std::string& file);
