#pragma once

#include "engine/core/Component.h"

#include <vector>

class ChapterOpenButtonCommand;
class ListElement;
class SlideList;

// What ties a list of chapters, or of vehicles, to the rest of the menu.

/// Lets the buttons that open chapters know their list: they ignore presses while it moves.
class AssignListButton final : public engine::Component
{
public:
    static void Describe(engine::TypeBuilder<AssignListButton>& type);

    void OnFirstFrame() override;

    engine::Ref<SlideList> slideList;
    std::vector<engine::Ref<ChapterOpenButtonCommand>> openButtonCommands;
};

/// Chooses the vehicle of the element that the list on its object comes to.
class CurrentGarageVehicleTypeOnSlideListElementChangeCommand final : public engine::Component
{
public:
    static void Describe(
        engine::TypeBuilder<CurrentGarageVehicleTypeOnSlideListElementChangeCommand>&)
    {
    }

    void OnFirstFrame() override;

private:
    void HandleFocusChange(ListElement& element);
};

/// Names the list that shows the garage's vehicle; it needs to do nothing itself.
class RefreshCurrentGarageVehicleOnSlideListWhenItWasChangedOutside final : public engine::Component
{
public:
    static void Describe(
        engine::TypeBuilder<RefreshCurrentGarageVehicleOnSlideListWhenItWasChangedOutside>& type);

    engine::Ref<SlideList> slideList;
};
