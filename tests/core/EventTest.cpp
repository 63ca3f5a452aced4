/*
 * Raises events with listeners that append their name and the number to one shared log, so that a
 * string shows who was called, in which order and how often. Listeners hold that log by reference,
 * so it is declared before them and outlives them.
 */
#include "engine/core/Event.h"

#include <gtest/gtest.h>

#include <memory>

namespace
{

using engine::Event;

struct Listener : engine::Referable
{
    Listener(std::string& newLog, std::string newName) : log(newLog), name(std::move(newName)) {}

    void Hear(int number) { log += name + std::to_string(number) + " "; }

    void HearOnce(int number)
    {
        Hear(number);
        event->Remove(this, &Listener::HearOnce);
        event->Add(next, &Listener::Hear);
    }

    std::string& log;
    std::string name;
    Event<int>* event = nullptr;
    Listener* next = nullptr;
};

} // namespace

TEST(Event, CallsHandlersInOrderAndAsOftenAsTheyWereAdded)
{
    std::string log;
    Listener a(log, "a");
    Listener b(log, "b");
    Event<int> event;
    event.Add(&a, &Listener::Hear);
    event.Add(&b, &Listener::Hear);
    event.Add(&a, &Listener::Hear);
    event(1);
    EXPECT_EQ(log, "a1 b1 a1 ");

    log.clear();
    event.Remove(&a, &Listener::Hear);
    event(2);
    EXPECT_EQ(log, "a2 b2 ") << "the last of two equal handlers goes";

    // The first call removes the only a left, the second finds none.
    event.Remove(&a, &Listener::Hear);
    event.Remove(&a, &Listener::Hear);
    log.clear();
    event(3);
    EXPECT_EQ(log, "b3 ") << "removing an absent handler is harmless";
}

TEST(Event, HandlersMayChangeTheListWhileItIsRaised)
{
    std::string log;
    Listener a(log, "a");
    Listener b(log, "b");
    Event<int> event;
    a.event = &event;
    // HearOnce logs, takes itself off and puts b on, so the first raise gives only a1 and the
    // second only b2.
    a.next = &b;
    event.Add(&a, &Listener::HearOnce);
    event(1);
    EXPECT_EQ(log, "a1 ") << "a handler added meanwhile waits for the next raise";
    event(2);
    EXPECT_EQ(log, "a1 b2 ");
}

TEST(Event, SkipsHandlersWhoseObjectHasDied)
{
    std::string log;
    auto a = std::make_unique<Listener>(log, "a");
    Event<int> event;
    event.Add(a.get(), &Listener::Hear);
    // Nobody takes the handler off; the raise has to notice the death, and afterwards the entry no
    // longer counts.
    a.reset();
    event(1);
    EXPECT_EQ(log, "");
    EXPECT_FALSE(event.HasHandlers());
}
