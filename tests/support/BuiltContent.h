#pragma once

#include <string>

/// The resources that are made during the build: atlases, fonts, sounds.
std::string BuiltContentFolder();

/// Where the repository stands: for content/ as people write it, and for files beside the tests.
std::string RepositoryFolder();
