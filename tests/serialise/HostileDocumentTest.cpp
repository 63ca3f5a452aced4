/*
 * Feeds damaged and lying documents to the deserialiser, which must answer each with a ship or a
 * SerialiseError and never ask for much memory. Survive makes that check for one document and
 * counts the refusals; the tests differ in how they spoil it. The first two cut or alter a real
 * document in both forms, and the last builds binary ones by hand, each with one fault.
 */
#include "engine/core/Encoding.h"
#include "engine/serialise/Serialiser.h"
#include "tests/serialise/MemoryWatch.h"
#include "tests/serialise/Voyage.h"

#include <gtest/gtest.h>

#include <random>

using namespace engine;

namespace
{

/// Reads a document that may be damaged: it gives a ship or an error, and takes little memory.
void Survive(ByteView document, DocumentForm form, int& refused)
{
    constexpr std::size_t fairShare = 1 << 20;
    // Set back before each read, so the limit of 1 MiB applies to this document alone. A reader
    // that reserves space for a claimed count before finding the bytes missing goes over it.
    largestRequest = 0;
    try
    {
        const auto ship = Deserialise<Voyage::Ship>(document, form);
        ASSERT_NE(ship, nullptr);
    }
    catch (const SerialiseError&)
    {
        // Another kind of exception isn't caught here and fails the test.
        ++refused;
    }
    ASSERT_LT(largestRequest, fairShare) << ToHex(document);
}

Bytes BytesOf(std::initializer_list<int> numbers)
{
    return Bytes(numbers.begin(), numbers.end());
}

} // namespace

class HostileDocument : public testing::TestWithParam<DocumentForm>
{
protected:
    HostileDocument()
    {
        // The types must be registered before the example can be written.
        Voyage::Register();
        document = Serialise(Voyage::Example(), GetParam());
    }

    Bytes document;
    int refused = 0;
};

TEST_P(HostileDocument, EndsEarly)
{
    for (std::size_t length = 0; length < document.size(); ++length)
    {
        Survive(ByteView(document).first(length), GetParam(), refused);
    }
    EXPECT_GE(refused, static_cast<int>(document.size()) - 1) << "all but a missing line end";
}

TEST_P(HostileDocument, HasFlippedBitsAndForeignBytes)
{
    // A fixed seed gives the same damage in each run, so a failure can be repeated.
    std::mt19937 random(7);
    const auto any = [&](std::size_t limit) { return random() % limit; };
    const std::uint8_t extremes[] = {0x00, 0x01, 0x02, 0x04, 0x7F, 0x80, 0xFF};
    for (int attempt = 0; attempt < 20'000; ++attempt)
    {
        Bytes damaged = document;
        // The limit is drawn anew for each round: the first always runs, a second in three cases
        // of four, and the fourth is the last. So a document gets one to four changes, more often
        // few.
        for (std::size_t change = 0; change <= any(4); ++change)
        {
            std::uint8_t& byte = damaged[any(damaged.size())];
            byte = any(2) == 0 ? static_cast<std::uint8_t>(byte ^ (1u << any(8)))
                               : extremes[any(std::size(extremes))];
        }
        Survive(damaged, GetParam(), refused);
        // A failed ASSERT leaves Survive but not this loop, which would go on to report thousands
        // more.
        if (HasFatalFailure())
        {
            return;
        }
    }
    // Some damage changes nothing or just a value, so a ship may still come out; a quarter refused
    // is enough.
    EXPECT_GT(refused, 5'000);
}

INSTANTIATE_TEST_SUITE_P(, HostileDocument,
                         testing::Values(DocumentForm::Binary, DocumentForm::Xml),
                         [](const auto& form) {
                             return form.param == DocumentForm::Binary ? "Binary" : "Xml";
                         });

TEST(HostileBinaryDocument, ClaimsWhatItDoesNotHold)
{
    Voyage::Register();
    const Bytes noNames = BytesOf({1, 1, 0});
    // The root's class and a class for its parts, by their names alone.
    const auto withTypes = [&](std::vector<std::string> names, const Bytes& body) {
        // Count and lengths are written as one byte each, so there may be at most 255 names of at
        // most 255 characters.
        Bytes document = noNames;
        document.push_back(1);
        document.push_back(static_cast<std::uint8_t>(names.size()));
        for (const std::string& name : names)
        {
            document.push_back(1);
            document.push_back(static_cast<std::uint8_t>(name.size()));
            document.insert(document.end(), name.begin(), name.end());
        }
        document.insert(document.end(), body.begin(), body.end());
        return document;
    };
    const struct
    {
        const char* fault;
        Bytes document;
    } faults[] = {
        {"two thousand million names", BytesOf({4, 0xFF, 0xFF, 0xFF, 0x7F})},
        {"a negative number of types", BytesOf({0, 2, 0xFF, 0xFF})},
        {"a name longer than everything", BytesOf({1, 1, 1, 0xFF, 0xFF, 0xFF, 0xFF, 0x0F, 'a'})},
        {"an unknown type", withTypes({"Voyage.Canoe"}, BytesOf({2, 0, 0, 0}))},
        {"an unknown element", withTypes({"Voyage.Ship"}, BytesOf({14, 0, 0, 0}))},
        {"no type", withTypes({"Voyage.Ship"}, BytesOf({2, 0, 1, 1, 0}))},
        {"a reference to nothing", withTypes({"Voyage.Ship"}, BytesOf({9, 0, 0, 1, 1}))},
        {"another class", withTypes({"Voyage.Cargo"}, BytesOf({2, 0, 0, 0}))},
        {"a number as an object", withTypes({"Voyage.Ship"}, BytesOf({6, 0, 0, 1, 0, 0, 0, 0}))},
        {"null", withTypes({"Voyage.Ship"}, BytesOf({5, 0, 0}))},
    };
    for (const auto& fault : faults)
    {
        int refused = 0;
        Survive(fault.document, DocumentForm::Binary, refused);
        // The fault's name is printed because the loop would otherwise not tell which document got
        // through.
        EXPECT_EQ(refused, 1) << fault.fault;
    }
    int refused = 0;
    // The counterpart to the faults: built by the same helper, it is accepted, so the refusals
    // above don't come from the way the documents are put together.
    Survive(withTypes({"Voyage.Ship"}, BytesOf({2, 0, 0, 0})), DocumentForm::Binary, refused);
    EXPECT_EQ(refused, 0) << "a ship without any property is fine";
}
