/*
 * Hands the tests three folder paths fixed by macros at build time.
 */
#include "tests/support/BuiltContent.h"

std::string BuiltContentFolder()
{
    return BUILT_CONTENT;
}

std::string RepositoryFolder()
{
    return REPOSITORY;
}

std::string PromotionFolder()
{
    return PROMOTION;
}
