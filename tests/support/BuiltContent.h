#pragma once

#include <string>

/// The resources that are made during the build: atlases, fonts, sounds.
std::string BuiltContentFolder();

/// Where the repository stands: for content/ as people write it, and for files beside the tests.
std::string RepositoryFolder();

/// The documents and pictures of the campaign that the SDK's own adverts are tried with.
std::string PromotionFolder();
