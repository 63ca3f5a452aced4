/*
 * Describes a small family of types to the reflection layer and then uses them only by name:
 * creating an object, writing a property, calling a method, finding a type. The Describe functions
 * supply the names the tests ask for, as a free function for the enumeration and as static ones
 * for the classes. Tests that look in the registry add their types to it first, since it is one
 * shared instance.
 */
#include "engine/core/TypeBuilder.h"

#include <gtest/gtest.h>

namespace Zoo
{

// One signed byte with a negative value, so that reading has to extend the sign and writing has to
// keep to the width.
enum class Mood : std::int8_t
{
    Sleepy = -1,
    Awake = 4
};
void Describe(engine::TypeBuilder<Mood>& type)
{
    type.Value("Sleepy", Mood::Sleepy).Value("Awake", Mood::Awake);
}

struct ISound
{
    virtual ~ISound() = default;
    static void Describe(engine::TypeBuilder<ISound>& type) { type.Interface(); }
};

struct Animal
{
    virtual ~Animal() = default;

    int Legs() const { return legs; }
    void SetLegs(int count) { legs = count; }
    // Gives back the old name, so that a call by name has a result to check.
    std::string Rename(std::string newName) { return std::exchange(name, newName); }

    std::string name = "nobody";
    Mood mood = Mood::Awake;

    static void Describe(engine::TypeBuilder<Animal>& type)
    {
        type.FormerName("Zoo.Beast")
            .Field("name", &Animal::name)
            .Field("mood", &Animal::mood, engine::NotStored{})
            .Property("Legs", &Animal::Legs, &Animal::SetLegs)
            .Method("Rename", &Animal::Rename);
    }

private:
    int legs = 4;
};

/// The base is not the first part, so that addresses have to be moved.
struct Duck : ISound, Animal
{
    std::shared_ptr<Animal> friendOfMine;

    static void Describe(engine::TypeBuilder<Duck>& type)
    {
        type.Base<Animal>().Implements<ISound>().Field("friend", &Duck::friendOfMine);
    }
};

} // namespace Zoo

using engine::Type;
using engine::TypeOf;
using engine::TypeRegistry;
using engine::Value;

TEST(Type, ADerivedClassHasWhatItsBaseDescribes)
{
    const Type& duck = TypeOf<Zoo::Duck>();
    EXPECT_EQ(duck.FullName(), "Zoo.Duck");
    EXPECT_TRUE(duck.IsA(TypeOf<Zoo::ISound>()));
    // Three members come from Animal and stand before Duck's own friend; the method Rename is not
    // counted among them.
    ASSERT_EQ(duck.members.size(), 4u);
    EXPECT_EQ(duck.members[0]->name, "name");
    EXPECT_EQ(duck.OwnMembers().front()->name, "friend");
    EXPECT_TRUE(duck.FindMember("mood")->attributes.Has<engine::NotStored>());

    // This points to the whole Duck, in which the Animal part is not the first base. Writing Legs
    // and calling Rename must move the address to that part, or they would work on the wrong
    // bytes.
    const std::shared_ptr<void> made = duck.Create();
    int legs = 2;
    duck.FindMember("Legs")->Write(made.get(), &legs);
    const Value argument("Donna");
    const Value before = duck.FindMethod("Rename")->call(made.get(), {&argument, 1});
    const Zoo::Duck& real = *static_cast<Zoo::Duck*>(made.get());
    EXPECT_EQ(real.Legs(), 2);
    EXPECT_EQ(real.name, "Donna");
    EXPECT_EQ(before, Value("nobody"));
}

TEST(Type, IsFoundByFullFormerAndSimpleName)
{
    TypeRegistry& types = TypeRegistry::Instance();
    types.Add<Zoo::Animal>("Zoo");
    types.Add<Zoo::Duck>("Zoo");
    EXPECT_EQ(types.Find("Zoo.Duck"), &TypeOf<Zoo::Duck>());
    EXPECT_EQ(types.Find("Duck"), &TypeOf<Zoo::Duck>());
    EXPECT_EQ(types.Find("Zoo.Beast"), &TypeOf<Zoo::Animal>());
    // A former name is not a full name; only Find accepts it.
    EXPECT_EQ(types.FindFullName("Zoo.Beast"), nullptr);
    EXPECT_EQ(types.Find("Goose"), nullptr);
}

TEST(Type, EnumerationsKeepTheirWidthAndSign)
{
    const Type& mood = TypeOf<Zoo::Mood>();
    Zoo::Mood value = Zoo::Mood::Sleepy;
    // Read as an unsigned byte, Sleepy would come out as 255.
    EXPECT_EQ(mood.ReadEnumeration(&value), -1);
    EXPECT_EQ(mood.ValueName(-1), "Sleepy");
    // A number that has no name is written as digits.
    EXPECT_EQ(mood.ValueName(7), "7");
    // Case counts here, but not when the second argument is true, as below.
    EXPECT_EQ(mood.ValueNumber("awake"), std::nullopt);
    mood.WriteEnumeration(&value, *mood.ValueNumber("awake", true));
    EXPECT_EQ(value, Zoo::Mood::Awake);
}

TEST(Value, EqualNeedsTheSameTypeAndContent)
{
    EXPECT_EQ(Value(5), Value(5));
    EXPECT_FALSE(Value(5) == Value(5.0f));
    EXPECT_FALSE(Value(Zoo::Mood::Awake) == Value("Awake"));
    EXPECT_EQ(Value(), Value(nullptr));
    EXPECT_EQ(Value(5).Hash(), Value(5).Hash());

    TypeRegistry::Instance().Add<Zoo::Duck>("Zoo");
    const auto duck = std::make_shared<Zoo::Duck>();
    // Boxed through a pointer to its base, the value still reports Duck as its content and hands
    // back the same object.
    const Value boxed{std::shared_ptr<Zoo::Animal>(duck)};
    EXPECT_EQ(boxed.ContentType(), &TypeOf<Zoo::Duck>());
    EXPECT_EQ(boxed.Object<Zoo::Animal>(), duck);
}
