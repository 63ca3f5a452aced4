/*
 * Checks that graphs of objects survive being written to a document and read again, in the binary
 * form and in XML. The BinaryForm tests pin down exact bytes, spelled out as hexadecimal by Digits
 * and Entry, while the SerialiserTest cases run once for each form on the ships of the Voyage
 * namespace. The rest covers documents of a class that has changed since, XML typed by hand, and
 * identifiers turned back into types. The type registry is shared by the whole process, and a test
 * that stores classes of its own has to register them first.
 */
#include "engine/serialise/Serialiser.h"

#include "engine/core/Encoding.h"
#include "engine/serialise/StoredTypes.h"
#include "tests/serialise/Voyage.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;
using Voyage::Ship;

namespace
{

// Its 71 characters need one byte for their length; the list identifier built around it further
// down has 147 and needs two.
constexpr std::string_view integerIdentifier =
    "Base.Int32, Base, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";

/// Bytes as hexadecimal digits, with texts in quotes: `01 "Root"`.
std::string Digits(std::string_view notation)
{
    std::string digits;
    bool isText = false;
    for (const char character : notation)
    {
        // A quote only switches the mode, so blanks inside a text become digits while those
        // outside merely part the groups: `01 "Ro"` gives 01526f. Digits outside quotes are copied
        // as they stand and must have the case that ToHex writes.
        if (character == '"')
        {
            isText = !isText;
        }
        else if (isText)
        {
            digits += ToHex(AsBytes({&character, 1}));
        }
        else if (character != ' ')
        {
            digits += character;
        }
    }
    return digits;
}

// An entry in the table of names or types: 01, the length, then the bytes of the text. A length
// from 0x80 on takes two bytes, the low seven bits first with the top bit set, so 147 becomes 93
// 01. Two bytes hold 14 bits, which limits a text to 16383 bytes.
std::string Entry(const std::string& text)
{
    const auto length = static_cast<char>(text.size());
    return "01" +
           (text.size() < 0x80 ? ToHex(AsBytes({&length, 1}))
                               : ToHex(Bytes{static_cast<std::uint8_t>(text.size() | 0x80),
                                             static_cast<std::uint8_t>(text.size() >> 7)})) +
           ToHex(AsBytes(text));
}

class SerialiserTest : public testing::TestWithParam<DocumentForm>
{
protected:
    // GoogleTest builds the fixture anew for each test and form, so registering the same types
    // again must do no harm.
    SerialiserTest() { Voyage::Register(); }
};

} // namespace

TEST(BinaryForm, AnIntegerIsTwoTablesAndOneElement)
{
    // One name, Root, then one type, then the element: its kind 06, name 0, type 0, 01, and the 5
    // with its lowest byte first.
    EXPECT_EQ(ToHex(Serialise(5)), Digits("01 01 01 04 \"Root\" 01 01") +
                                       Entry(std::string(integerIdentifier)) +
                                       Digits("06 00 00 01 05 00 00 00"));
}

TEST(BinaryForm, AListStoresItsCapacityThenItsItemsWithoutNameOrType)
{
    const std::string identifier = "Base.List`1[[" + std::string(integerIdentifier) +
                                   "]], Base, Version=0.0.0.0, Culture=neutral, "
                                   "PublicKeyToken=null";
    // A 0 is the single byte 00 here, and the small numbers above it are 01 followed by the
    // number, so 01 03 means three. The items give 01 02 for both name and type, which is the
    // empty last entry of each table. The capacity is 2 for two items, and -1 is stored as
    // ffffffff.
    EXPECT_EQ(ToHex(Serialise(std::vector<int>{7, -1})),
              Digits("01 03") + Entry("Root") + Entry("Capacity") + "00" + // three names
                  Digits("01 03") + Entry(identifier) + Entry(std::string(integerIdentifier)) +
                  "00" +                                       // three types, the last of them none
                  Digits("01 00 00 01 01") +                   // a list of integers
                  Digits("01 01 06 01 01 01 02 01 02000000") + // one property
                  Digits("01 02 06 01 02 01 02 01 07000000 06 01 02 01 02 01 ffffffff"));
}

TEST(BinaryForm, OnlyObjectsThatAreSharedCarryAnId)
{
    Voyage::Register();
    const auto cargo = std::make_shared<Voyage::Cargo>();
    const std::vector<std::shared_ptr<Voyage::Cargo>> once = {cargo};
    const std::vector<std::shared_ptr<Voyage::Cargo>> twice = {cargo, cargo};
    // A reference is its kind, no name, no type, and the id: the list itself has the first one.
    EXPECT_TRUE(ToHex(Serialise(twice)).ends_with("09010201020102"));
    // Two bytes for the id that the cargo has to carry once something refers to it, and seven for
    // the reference.
    EXPECT_EQ(Serialise(twice).size(), Serialise(once).size() + 2 + 7);

    const auto read = Deserialise<std::vector<std::shared_ptr<Voyage::Cargo>>>(Serialise(twice));
    // Compares pointers, not contents: the cargo must be built once and then found again by its
    // id.
    EXPECT_EQ(read->at(0), read->at(1));
}

TEST_P(SerialiserTest, AGraphReadsBackAsItWas)
{
    const Ship ship = Voyage::Example();
    const Bytes document = Serialise(ship, GetParam());
    const std::shared_ptr<Ship> read = Deserialise<Ship>(document, GetParam());

    EXPECT_EQ(read->Name(), ship.Name());
    ASSERT_EQ(read->hold.size(), 3u);
    EXPECT_EQ(read->hold[0]->weight, 1.5f);
    EXPECT_EQ(read->hold[2], nullptr);
    // The member is declared as a pointer to Cargo, so the real class has to come from the
    // document.
    EXPECT_NE(std::dynamic_pointer_cast<Voyage::Animals>(read->dearest), nullptr);
    // One object stands in the hold, in dearest and in the log; equal copies would not pass.
    EXPECT_EQ(read->dearest, read->hold[1]);
    EXPECT_EQ(read->log.At("friend").Object<Voyage::Cargo>(), read->dearest);
    EXPECT_EQ(read->tender->home.depth, 3);

    ASSERT_EQ(read->anchorages.Size(), 2u);
    // Red is inserted before Yellow although its number is higher, so sorting the keys would show
    // here.
    EXPECT_EQ(read->anchorages.begin()->first, Voyage::Flag::Red) << "the order stays";
    // A new Place starts with two zeros as its position; the stored number must replace them, not
    // follow them.
    EXPECT_EQ(read->anchorages.At(Voyage::Flag::Red)[0].position, (Array<float>{3.0f}));
    // The text "Red" and the flag Red are different keys of the same log, so a key must keep its
    // type.
    EXPECT_EQ(read->log.At("Red"), Value(5));
    EXPECT_EQ(*read->log.At(Voyage::Flag::Red).As<Array<float>>(), (Array<float>{1.5f, -2.5f}));
    EXPECT_TRUE(read->log.At("nothing").IsNull());

    EXPECT_EQ(read->passengers, 40000);
    // An empty text and no text at all must stay apart.
    EXPECT_EQ(read->motto, "");
    EXPECT_EQ(read->tender->motto, std::nullopt);
    EXPECT_EQ(read->berths, ship.berths);
    EXPECT_EQ(read->seal, ship.seal);
    EXPECT_EQ(read->flags, ship.flags);
    EXPECT_EQ(read->tender->flags, Voyage::Flag::None);
    EXPECT_EQ(read->heading, Vector3()) << "a vector has no properties";
    EXPECT_EQ(read->launched, ship.launched);
    EXPECT_EQ(read->age, ship.age);
    EXPECT_EQ(read->registration, ship.registration);
    EXPECT_EQ(read->price, ship.price);
    EXPECT_EQ(read->berthLetter, ship.berthLetter);
    EXPECT_EQ(read->trim, ship.trim);
    EXPECT_EQ(read->tonnage, ship.tonnage);
    EXPECT_EQ(read->range, ship.range);
    EXPECT_TRUE(read->isAfloat);
    EXPECT_EQ(read->rig, ship.rig);
    EXPECT_EQ(read->secret, 7) << "fields are not stored";
    // By now heading and secret differ from those of the original, yet the documents are equal, so
    // neither value is in them.
    EXPECT_EQ(Serialise(*read, GetParam()), document);
}

TEST_P(SerialiserTest, AnObjectMayReferToItself)
{
    const auto ship = std::make_shared<Ship>();
    ship->tender = ship;
    const std::shared_ptr<Ship> read = Deserialise<Ship>(Serialise(ship, GetParam()), GetParam());
    EXPECT_EQ(read->tender, read);
    // A ship that owns itself through a shared_ptr never reaches a count of zero, so both rings
    // are cut by hand. EXPECT, unlike ASSERT, goes on after a failure, so these lines are still
    // reached.
    ship->tender.reset();
    read->tender.reset();
}

TEST_P(SerialiserTest, RefusesWhatItCannotStoreOrBuild)
{
    EXPECT_THROW(Serialise(std::shared_ptr<Ship>(), GetParam()), SerialiseError);
    // Never registered, so there is no description of it to write by.
    struct Stranger
    {
    };
    EXPECT_THROW(Serialise(Stranger(), GetParam()), SerialiseError);
    EXPECT_THROW(Deserialise<Ship>(Serialise(5, GetParam()), GetParam()), SerialiseError);
    EXPECT_THROW(Deserialise<Ship>(Bytes(), GetParam()), SerialiseError);

    // Ships in tow of each other, deeper than a reader would follow.
    Ship first;
    // Always the tail of the chain, which first owns from end to end; the loop hangs 1000 more
    // ships on it.
    Ship* last = &first;
    for (int count = 0; count < 1000; ++count)
    {
        last->tender = std::make_shared<Ship>();
        last = last->tender.get();
    }
    EXPECT_THROW(Serialise(first, GetParam()), SerialiseError);
}

// The empty prefix and the names from the lambda give tests such as
// SerialiserTest.AnObjectMayReferToItself/Xml.
INSTANTIATE_TEST_SUITE_P(, SerialiserTest, testing::Values(DocumentForm::Binary, DocumentForm::Xml),
                         [](const auto& form) {
                             return form.param == DocumentForm::Binary ? "Binary" : "Xml";
                         });

namespace Versions
{

// Stands for the older state of the class: it has Extra, which Parcel2 lacks, and no Owner.
struct Parcel1
{
    std::string name = "book";
    Value extra = 5;

    static void Describe(TypeBuilder<Parcel1>& type)
    {
        type.Property("Name", &Parcel1::name).Property("Extra", &Parcel1::extra);
    }
};

struct Parcel2
{
    std::string name;
    std::string owner = "nobody";

    static void Describe(TypeBuilder<Parcel2>& type)
    {
        type.FormerName("Versions.Parcel0")
            .Property("Name", &Parcel2::name)
            .Property("Owner", &Parcel2::owner);
    }
};

} // namespace Versions

TEST(BinaryForm, AClassMayLoseAndGainPropertiesAndChangeItsName)
{
    TypeRegistry::Instance().Add<Versions::Parcel1>("Game");
    TypeRegistry::Instance().Add<Versions::Parcel2>("Game");
    Bytes document = Serialise(Versions::Parcel1());
    const std::string_view name = "Parcel1";
    // Makes Parcel0 of Parcel1 in the stored type name, as index 6 is the digit after the six
    // letters. The length stays the same, so the one stored before the text still fits.
    const auto number = std::search(document.begin(), document.end(), name.begin(), name.end()) + 6;
    *number = '0';
    const auto read = Deserialise<Versions::Parcel2>(document);
    // Parcel2 starts without a name, so "book" can only come from the document. Owner is not in
    // there and keeps its default, and the stored Extra is passed over.
    EXPECT_EQ(read->name, "book");
    EXPECT_EQ(read->owner, "nobody");
}

TEST(Xml, ReadsWhatPeopleWrite)
{
    Voyage::Register();
    // Home has no type and gets it from the property, while Figurehead is no property of Ship and
    // is skipped with all that it holds.
    const std::string text = R"(<?xml version="1.0"?>
        <!-- The class is what stands before the comma. -->
        <Complex name="Root" type="Voyage.Ship, Elsewhere">
          <Properties>
            <Simple name="Flags" value="Yellow, Blue"/>
            <Complex name="Home"><Properties>
              <SingleArray name="Position"><Items><Simple value="-22.5"/></Items></SingleArray>
            </Properties></Complex>
            <Complex name="Figurehead"><Properties><Simple name="Wood" value="oak"/></Properties></Complex>
            <Null name="Berths"/>
            <Simple name="Trim" value="5"/>
          </Properties>
        </Complex>)";
    const auto ship = Deserialise<Ship>(AsBytes(text), DocumentForm::Xml);
    // Yellow is 1 and Blue is 4.
    EXPECT_EQ(static_cast<int>(ship->flags), 5);
    EXPECT_EQ(ship->home.position, (Array<float>{-22.5f}));
    // Ship gives its home a depth of 99 and Place starts with 10, so the 10 shows that a new Place
    // was read and not the existing one filled in.
    EXPECT_EQ(ship->home.depth, 10) << "the object's own default, not that of its owner";
    EXPECT_EQ(ship->trim, 5);

    const Bytes written = Serialise(ship->home, DocumentForm::Xml);
    // The expected text starts with a line break and four blanks, so the indentation of two blanks
    // a level is checked as well.
    EXPECT_THAT(std::string(AsText(written)), testing::HasSubstr(R"(
    <SingleArray name="Position">
      <Items>
        <Simple value="-22.5" />
      </Items>
    </SingleArray>
    <Simple name="Depth" value="10" />)"));
}

TEST(StoredTypes, IdentifiersNameTheTypeAgainWhateverItsModule)
{
    Voyage::Register();
    // No property of the registered classes has this type, so it has to be made known by hand
    // before it can be found.
    RememberStoredType(TypeOf<Array<std::vector<std::shared_ptr<Voyage::Cargo>>, 2>>());
    const Type* types[] = {&TypeOf<Ship>(), &TypeOf<std::optional<int>>(),
                           &TypeOf<Dictionary<Voyage::Flag, std::vector<Voyage::Place>>>(),
                           &TypeOf<Array<std::vector<std::shared_ptr<Voyage::Cargo>>, 2>>()};
    for (const Type* type : types)
    {
        EXPECT_EQ(FindStoredType(TypeIdentifier(*type)), type) << TypeIdentifier(*type);
    }
    // A former name leads to the class too, and the module and version behind it do not matter.
    EXPECT_EQ(FindStoredType("Voyage.Freight, Elsewhere, Version=9.1.0.0"),
              &TypeOf<Voyage::Cargo>());
    // Unknown or broken identifiers must give null rather than throw: among them a known list of
    // an unknown class, brackets left open or empty, and an array of five dimensions.
    for (const char* unknown : {"", "Voyage.Canoe", "Base.List`1[[Voyage.Canoe]]", "Base.List`1[[",
                                "Base.List`1[]", "Voyage.Ship[", "Voyage.Ship[,,,,]"})
    {
        EXPECT_EQ(FindStoredType(unknown), nullptr) << unknown;
    }
}
