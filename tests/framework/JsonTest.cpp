/*
 * Checks the JSON reader and writer at two levels: plain property trees, and C++ objects filled
 * through their described fields. The tree tests send text through the parser and back, which
 * shows what is forgiven, normalised or refused. The object tests use Cage, whose fields cover the
 * supported kinds and attributes, and Duck, which is reached only through an interface. Types
 * named inside the text are looked up in the registry, so those tests call RegisterZoo first.
 */
#include "framework/json/Json.h"

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/serialise/StoredTypes.h"
#include "framework/utility/ReflectionUtility.h"

#include <gtest/gtest.h>

using namespace Stavix;

namespace Zoo
{

// The values leave gaps, so a written 4 is clearly the value of Awake and not its position.
enum class Mood
{
    Sleepy = 1,
    Awake = 4
};
void Describe(engine::TypeBuilder<Mood>& type)
{
    type.Value("Sleepy", Mood::Sleepy).Value("Awake", Mood::Awake);
}

struct IAnimal
{
    virtual ~IAnimal() = default;
    virtual int Legs() const = 0;
};

struct Duck : IAnimal
{
    static void Describe(engine::TypeBuilder<Duck>& type)
    {
        // The former name lets text stored under "Zoo.Goose" still produce a Duck.
        type.FormerName("Zoo.Goose").Implements<IAnimal>().Field("age", &Duck::age);
    }
    int Legs() const override { return 2; }

    int age = 0;
};

struct Keeper // no animal
{
    static void Describe(engine::TypeBuilder<Keeper>&) {}
    // Counts constructions, which proves that a refused type was not even created.
    Keeper() { ++made; }
    static inline int made = 0;
};

struct Base
{
    static void Describe(engine::TypeBuilder<Base>& type) { type.Field("base", &Base::base); }
    int base = 1;
};

struct Cage : Base
{
    // The attributes each change one thing: width is written as "w", loud by name where mood is
    // written as a number, and secret not at all. Fields of Base follow those of Cage in the text.
    static void Describe(engine::TypeBuilder<Cage>& type)
    {
        type.Base<Base>()
            .Field("name", &Cage::name)
            .Field("width", &Cage::width, SerializeToJsonAs{"w"})
            .Field("mood", &Cage::mood)
            .Field("loud", &Cage::loud, SerializeToJsonAsString())
            .Field("letter", &Cage::letter)
            .Field("animal", &Cage::animal)
            .Field("grid", &Cage::grid)
            .Field("feeds", &Cage::feeds)
            .Field("numbers", &Cage::numbers)
            .Field("opened", &Cage::opened)
            .Field("secret", &Cage::secret, DontSerializeToJson());
    }

    std::string name = "Pond";
    float width = 0.5f;
    Mood mood = Mood::Awake;
    Mood loud = Mood::Sleepy;
    char16_t letter = u'A';
    std::shared_ptr<IAnimal> animal;
    engine::Array<int, 2> grid;
    engine::Dictionary<Mood, std::vector<std::string>> feeds;
    std::vector<int> numbers;
    engine::DateTime opened = engine::DateTime::Of(2020, 2, 3, 4, 5, 6);
    int secret = 7;
};

} // namespace Zoo

namespace
{

void RegisterZoo()
{
    engine::TypeRegistry::Instance().Add<Zoo::Duck>("Zoo");
    engine::TypeRegistry::Instance().Add<Zoo::Keeper>("Zoo");
}

// Parses and writes again, so spacing disappears and the result can be compared as compact text.
std::string Rewritten(std::string_view json)
{
    return Json::GetJsonFromPropertyTree(*Json::GetPropertyTreeFromJson(json));
}

} // namespace

TEST(Json, EscapesAndEnquotesOnRequest)
{
    EXPECT_EQ(Json::Escape("a\"b\n"), "a\\\"b\\n");
    // Enquoting does not escape, so a caller with arbitrary text needs both functions.
    EXPECT_EQ(Json::Enquote("a\"b"), "\"a\"b\"");
}

TEST(Json, DamagedLettersHideNoQuotes)
{
    // The first byte of "\xC3\"a" announces a two-byte letter. A writer that trusted it would copy
    // the quote unescaped, and the value would end too early on reading.
    for (const std::string text :
         {"\xC3\"a", "\xE2\x82\"a", "\xE2\"\"a", "a\xE2\x82", "\xF0\"a", "\x80\""})
    {
        PropertyTree tree;
        tree.AddProperty("text", text);
        const PropertyTreePtr read =
            Json::GetPropertyTreeFromJson(Json::GetJsonFromPropertyTree(tree));
        ASSERT_NE(read->GetProperty("text"), nullptr);
        EXPECT_EQ(read->GetProperty("text")->Value(), text);
    }
}

TEST(Json, ParsesAndForgives)
{
    // Numbers keep their spelling, so -0.5e+3 is not recalculated, while 01 is no JSON number and
    // comes back as text. A value that is cut off is dropped together with its key.
    const std::pair<std::string_view, std::string_view> cases[] = {
        {R"( { "a" : 1 , "b":[true,null,"x"], "c":{} } )", R"({"a":1,"b":[true,null,"x"],"c":{}})"},
        {"", "{}"},
        {"[]", "[]"},
        {R"([1,{"a":2},3])", R"([1,3,{"a":2}])"}, // values come before objects
        {R"({"a": 1 2})", R"({"a":1})"},
        {R"({"a":1,})", R"({"a":1})"},
        {R"({"a":{"b":1,"c":"tr)", R"({"a":{"b":1}})"}, // cut off
        {R"({"a":abc})", R"({"a":"abc"})"},
        {R"({"a":"\u00e9\ud83d\ude00\n\"\/"})", R"({"a":"é😀\n\"/"})"},
        {"{\"a\":\"\v\u200d\"}", R"({"a":"\u000b\u200d"})"},
        {R"({"a":-0.5e+3,"b":01})", R"({"a":-0.5e+3,"b":"01"})"},
    };
    for (const auto& [json, expected] : cases)
    {
        EXPECT_EQ(Rewritten(json), expected) << json;
    }
}

TEST(Json, RefusesWhatItCannotRead)
{
    // The second text is a fragment of the expected message. The last case nests a million arrays,
    // which must meet a limit rather than exhaust the stack.
    const std::pair<std::string, std::string_view> cases[] = {
        {R"({"a":"x"y})", "unenquoted value"},
        {R"({"a":x"y"})", "unenquoted value"},
        {R"({:1})", "no key before it"},
        {R"({a:1})", "neither key, nor value"},
        {R"({"a":"\x"})", "'x' (120) is not a valid escaped character"},
        {R"({"a":"\u00g9"})", "'0x00g9' can not be parsed"},
        {R"({"a":1,"a":2})", "stands twice"},
        {std::string(1'000'000, '['), "levels are nested"},
    };
    for (const auto& [json, reason] : cases)
    {
        try
        {
            Rewritten(json);
            // Reached only if nothing was thrown. Shortened because one case is a million
            // characters long.
            ADD_FAILURE() << json.substr(0, 50);
        }
        catch (const InvalidJsonFormatException& error)
        {
            EXPECT_NE(std::string(error.what()).find(reason), std::string::npos) << error.what();
        }
    }
}

TEST(Json, ObjectsComeBackAsTheyWere)
{
    RegisterZoo();
    Zoo::Cage cage;
    cage.name = "Café \"3\"";
    auto duck = std::make_shared<Zoo::Duck>();
    duck->age = 5;
    cage.animal = duck;
    cage.grid = engine::Array<int, 2>({2, 3});
    // Row 1, column 0 of two rows by three columns, hence [[0,0,0],[9,0,0]] below.
    cage.grid.At({1, 0}) = 9;
    cage.feeds[Zoo::Mood::Sleepy] = {"corn", "bread"};
    cage.numbers = {1, 2};

    const std::string json = Json::SerializeToString(cage);
    EXPECT_EQ(json, R"({"name":"Café \"3\"","w":0.5,"mood":4,"loud":"Sleepy","letter":65,)"
                    R"("animal":{"core_InstanceType":"Zoo.Duck, Zoo","age":5},)"
                    R"("grid":[[0,0,0],[9,0,0]],"feeds":{"Sleepy":["corn","bread"]},)"
                    R"("numbers":[1,2],"opened":"2020-02-03T04:05:06","base":1})");
    const auto back = Json::DeserializeFromString<Zoo::Cage>(json);
    // Cage has no comparison of its own, so equality is checked by writing the copy again.
    EXPECT_EQ(Json::SerializeToString(*back), json);
    EXPECT_EQ(Json::SerializeToString(
                  *Json::DeserializeFromString<Zoo::Cage>(Json::SerializeToString(cage, true))),
              json);
}

TEST(Json, TextFillsFieldsAsFarAsItFits)
{
    engine::LogCapture log;
    // Width is accepted under its field name although it is written as "w", and a letter may be
    // text as well as a number. An object given for a list hands over its values, so {"a":1}
    // becomes {1}.
    const auto cage = Json::DeserializeFromString<Zoo::Cage>(
        R"({"name":"null","width":2,"mood":"Awake","letter":"B","loud":"Angry","base":"x",)"
        R"("numbers":{"a":1},"unknown":5,"secret":8,"grid":7})");
    EXPECT_EQ(cage->name, "");
    EXPECT_EQ(cage->width, 2.0f);
    EXPECT_EQ(cage->mood, Zoo::Mood::Awake);
    EXPECT_EQ(cage->letter, u'B');
    // Text that is no number gives 0, not the default of 1.
    EXPECT_EQ(cage->base, 0);
    EXPECT_EQ(cage->numbers, std::vector{1});
    EXPECT_EQ(cage->secret, 7);
    EXPECT_TRUE(log.Has(engine::LogKind::Error,
                        "Can't parse and match type for field: loud with value 'Angry'"));
    EXPECT_EQ(log.Texts(engine::LogKind::Error).size(), 3u) << "loud, base and grid";
}

TEST(Json, TextCanOnlyNameClassesOfTheDeclaredKind)
{
    RegisterZoo();
    const auto animalOf = [](std::string_view type) {
        return Json::DeserializeFromString<Zoo::Cage>(R"({"animal":{"core_InstanceType":")" +
                                                      std::string(type) + R"(","age":3}})")
            ->animal;
    };
    // The assembly "Farm" does not match the registered "Zoo", yet the former name is enough to
    // find Duck.
    EXPECT_NE(std::dynamic_pointer_cast<Zoo::Duck>(animalOf("Zoo.Goose, Farm")), nullptr);
    // Keeper is registered but is no IAnimal, so the field stays null.
    EXPECT_EQ(animalOf("Zoo.Keeper, Zoo"), nullptr);
    EXPECT_EQ(Zoo::Keeper::made, 0);
}

TEST(Json, ListsAndFormerNamesAreFoundByTheirStoredName)
{
    RegisterZoo();
    const engine::Type& duck = engine::TypeOf<Zoo::Duck>();
    // Makes the list type known, so that its stored name can be resolved. The element's former
    // name is followed inside the brackets too.
    engine::RememberStoredType(engine::TypeOf<std::vector<Zoo::Duck>>());
    const engine::Type* ducks =
        ReflectionUtility::GetTypeIncludingFormerNames("Base.List`1[[Zoo.Goose, Zoo]], Base");
    ASSERT_NE(ducks, nullptr);
    EXPECT_EQ(&ducks->element(), &duck);
    ReflectionUtility::AddFormerTypeName(duck, "Zoo.Swan");
    EXPECT_EQ(ReflectionUtility::GetTypeIncludingFormerNames("Zoo.Swan, Zoo"), &duck);
    EXPECT_THROW(Json::DeserializeFromPropertyTree<Zoo::Duck>(nullptr), std::invalid_argument);
}

// The grid has one row of 50,001 numbers followed by 50,001 plain numbers. A full rectangle would
// need 50,002 times 50,001 cells, about 2.5 billion, from some 200 kB of text. The grid must stay
// empty instead.
TEST(Json, AFewLongRowsDoNotFillTheMemory)
{
    std::string row = "[1";
    std::string rows = "1";
    for (int i = 0; i < 50'000; ++i)
    {
        row += ",1";
        rows += ",1";
    }
    const auto cage =
        Json::DeserializeFromString<Zoo::Cage>(R"({"grid":[)" + row + "]," + rows + "]}");
    EXPECT_EQ(cage->grid.Size(), 0u);
}
