#pragma once

#include "game/ui/lists/ListManager.h"
#include "sdk/ui/lists/GridPages.h"

/// Fills a slide list with pages: each holds as many of the objects below its own as fit.
class GridListManager : public GridPages<ListManager>
{
public:
    static void Describe(engine::TypeBuilder<GridListManager>& type);
};
