#pragma once

#include <string>

/// The resources that are made during the build: atlases, fonts.
std::string BuiltContentFolder();
