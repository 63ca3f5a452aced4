/*
 * Turns a JSON description into a mesh with two simpler versions for viewing from afar. ReadMesh
 * parses the file once and runs the same build three times: in full, then twice with a smallest
 * size taken from the full mesh's bounds. Each build wraps every list entry in a Solid, which
 * writes its settings into the shared MeshBuilder and then adds its shape for each copy and mirror
 * image. The builder carries over from solid to solid, so a Solid sets all its settings anew,
 * defaults included. A "mesh" solid loads another mesh, which may lead back here, so the files
 * under way are remembered.
 */
#include "engine/render/MeshReader.h"

#include "engine/files/Json.h"
#include "engine/files/Palette.h"
#include "engine/files/Resources.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshBuilder.h"

#include <algorithm>
#include <set>

namespace engine
{

namespace
{

// Repeats and sides beyond these limits are refused with an error, while cells are clamped to
// theirs.
constexpr int mostRepeats = 1000;
constexpr int mostSides = 128;
constexpr int mostCells = 256;

float ToFloat(const JsonValue& json)
{
    return static_cast<float>(json.Number());
}

// Hands back the array itself once its length is checked, so callers can index up to count - 1
// without looking again.
const JsonValue::Items& Numbers(const JsonValue& json, std::size_t count)
{
    if (json.Array().size() != count)
    {
        throw json.Error("here stand " + std::to_string(count) + " values");
    }
    return json.Array();
}

Vector2 ToVector2(const JsonValue& json)
{
    const JsonValue::Items& numbers = Numbers(json, 2);
    return {ToFloat(numbers[0]), ToFloat(numbers[1])};
}

Vector3 ToVector3(const JsonValue& json)
{
    const JsonValue::Items& numbers = Numbers(json, 3);
    return {ToFloat(numbers[0]), ToFloat(numbers[1]), ToFloat(numbers[2])};
}

std::vector<Vector2> ToPoints(const JsonValue& json, std::size_t least)
{
    std::vector<Vector2> points;
    for (const JsonValue& point : json.Array())
    {
        points.push_back(ToVector2(point));
    }
    if (points.size() < least)
    {
        throw json.Error("here stand at least " + std::to_string(least) + " points");
    }
    return points;
}

/// One solid of the file.
class Solid
{
public:
    // Unknown members are refused, so that a misspelt one is reported instead of quietly giving
    // way to its default. The solid keeps only a reference to the JSON, which must outlive it.
    explicit Solid(const JsonValue& newJson) : json(newJson)
    {
        static const std::set<std::string_view> known = {
            "box",    "ball",   "cylinder", "lathe",  "extrude",  "ground", "mesh",  "bevel",
            "detail", "sides",  "along",    "length", "cells",    "hills",  "bumps", "bands",
            "at",     "turn",   "scale",    "taper",  "smooth",   "rough",  "shade", "mottle",
            "colour", "mirror", "repeat",   "step",   "stepTurn", "part",   "bone"};
        for (const JsonMember& member : json.Object())
        {
            if (!known.contains(member.name))
            {
                throw member.value.Error("a solid has no \"" + member.name + "\"");
            }
        }
    }

    void AddTo(MeshBuilder& builder) const
    {
        builder.colour = Has("colour") ? Palette::Read(json.At("colour")) : Colour::White();
        builder.isSmooth = Has("smooth") && json.At("smooth").Flag();
        builder.rough = Number("rough", 0.0f);
        builder.shade = Number("shade", 0.0f);
        builder.mottle = Number("mottle", 0.0f);
        builder.taper = Has("taper") ? ToVector2(json.At("taper")) : Vector2{1.0f, 1.0f};
        // Along x the extrusion's turn exchanges x and z, so the two tapers change places too:
        // [0.5, 1] reaches the builder as (1, 0.5).
        if (Axis("along", 2) == 0)
        {
            std::swap(builder.taper.x, builder.taper.y); // the builder extrudes along z
        }
        builder.part = Count("part", 0, 0, 15);
        FindBones(builder);

        const Matrix own = Matrix::Pose(Vector("at", {}), Quaternion::Euler(Vector("turn", {})),
                                        Vector("scale", Vector3::One()));
        const Matrix step = Matrix::Pose(Vector("step", {}),
                                         Quaternion::Euler(Vector("stepTurn", {})), Vector3::One());
        // Starts as the identity and gains one step per copy, each taken in the space of the copy
        // before. A step of [1, 0, 0] alone gives a row at x 0, 1, 2; with a stepTurn of [0, 10,
        // 0] the row bends and closes into a ring after 36 copies.
        Matrix place;
        for (int copy = Count("repeat", 1, 1, mostRepeats); copy > 0; --copy)
        {
            // Set afresh before each shape, because AddExtrusion multiplies its own turn into the
            // builder's pose.
            builder.pose = place * own;
            AddShape(builder);
            if (Has("mirror"))
            {
                // The mirror stands leftmost and so acts last, across the mesh's origin and not
                // the solid's middle: a solid at x 0.8 gets its twin at -0.8.
                builder.pose = Mirror() * place * own;
                AddShape(builder);
            }
            place = place * step;
        }
    }

private:
    bool Has(std::string_view name) const { return json.Find(name) != nullptr; }

    float Number(std::string_view name, float otherwise) const
    {
        return Has(name) ? ToFloat(json.At(name)) : otherwise;
    }

    // A given value outside the range throws; the default is returned unchecked.
    int Count(std::string_view name, int otherwise, int least, int most) const
    {
        if (!Has(name))
        {
            return otherwise;
        }
        const int count = json.At(name).Int();
        if (count < least || count > most)
        {
            throw json.At(name).Error("this number lies between " + std::to_string(least) +
                                      " and " + std::to_string(most));
        }
        return count;
    }

    Vector3 Vector(std::string_view name, const Vector3& otherwise) const
    {
        return Has(name) ? ToVector3(json.At(name)) : otherwise;
    }

    // Needs the builder's bones to be filled already, since numbers are checked against their
    // count. A single number becomes both foot and top bone, so the solid follows it stiffly; a
    // pair sets them apart. Without the member both are 0, even in a mesh that has no bones.
    void FindBones(MeshBuilder& builder) const
    {
        builder.footBone = builder.topBone = 0;
        const JsonValue* bone = json.Find("bone");
        if (bone == nullptr)
        {
            return;
        }
        const auto read = [&builder](const JsonValue& number) {
            const int count = static_cast<int>(builder.bones.size());
            if (number.Int() < 0 || number.Int() >= count)
            {
                throw number.Error("the mesh has no such bone");
            }
            return number.Int();
        };
        const bool bends = bone->GetKind() == JsonValue::Kind::Array;
        builder.footBone = read(bends ? Numbers(*bone, 2)[0] : *bone);
        builder.topBone = read(bends ? Numbers(*bone, 2)[1] : *bone);
    }

    /// The number of the axis that a member names.
    int Axis(std::string_view name, int otherwise) const
    {
        if (!Has(name))
        {
            return otherwise;
        }
        const std::string& axis = json.At(name).Text();
        if (axis != "x" && axis != "y" && axis != "z")
        {
            throw json.At(name).Error("an axis is \"x\", \"y\" or \"z\"");
        }
        // The three letters follow one another in the character set, so "x" gives 0, "y" 1 and "z"
        // 2.
        return axis.front() - 'x';
    }

    // The identity with one -1 on its diagonal: for "x", (0.8, 0.3, 1.2) becomes (-0.8, 0.3, 1.2).
    Matrix Mirror() const
    {
        Matrix mirror;
        const int axis = Axis("mirror", 0);
        mirror.At(axis, axis) = -1.0f;
        return mirror;
    }

    // The first shape found in this order is the one that is built; a solid with both "box" and
    // "ball" becomes a box.
    void AddShape(MeshBuilder& builder) const
    {
        if (const JsonValue* size = json.Find("box"))
        {
            builder.AddBox(ToVector3(*size), Number("bevel", 0.0f));
        }
        else if (const JsonValue* ball = json.Find("ball"))
        {
            builder.AddBall(ToVector3(*ball), Count("detail", 1, 0, 4));
        }
        else if (const JsonValue* cylinder = json.Find("cylinder"))
        {
            const Vector2 size2 = ToVector2(*cylinder); // radius and height
            if (size2.x <= 0.0f || size2.y <= 0.0f)
            {
                throw cylinder->Error("a cylinder needs a radius and a height above 0");
            }
            // The profile starts and ends on the axis, which closes both ends, and is centred on
            // height 0. [0.3, 0.2] gives (0, -0.1), (0.3, -0.1), (0.3, 0.1), (0, 0.1).
            const float half = size2.y * 0.5f;
            builder.AddLathe({{0.0f, -half}, {size2.x, -half}, {size2.x, half}, {0.0f, half}},
                             Count("sides", 8, 3, mostSides));
        }
        else if (const JsonValue* line = json.Find("lathe"))
        {
            const std::vector<Vector2> points = ToPoints(*line, 2);
            // A piece between two different points of radius 0 would sweep no surface. The same
            // point twice in a row is let through.
            for (std::size_t index = 1; index < points.size(); ++index)
            {
                if (points[index - 1].x == 0.0f && points[index].x == 0.0f &&
                    points[index - 1] != points[index])
                {
                    throw line->Error("two points in a row lie on the axis");
                }
            }
            builder.AddLathe(points, Count("sides", 8, 3, mostSides));
        }
        else if (const JsonValue* outline = json.Find("extrude"))
        {
            AddExtrusion(builder, ToPoints(*outline, 3));
        }
        else if (const JsonValue* ground = json.Find("ground"))
        {
            AddGround(builder, ToVector2(*ground));
        }
        else if (const JsonValue* path = json.Find("mesh"))
        {
            // The full build takes Simpler(0) of this mesh, the build with simplicity 1 takes
            // Simpler(2), and the one with 2 takes Simpler(3).
            const Ref<Mesh> mesh = Resources::Load<Mesh>(path->Text());
            if (mesh == nullptr)
            {
                throw path->Error("there is no mesh \"" + path->Text() + "\"");
            }
            // It is a small part of the whole: from afar, one step simpler still.
            builder.AddMesh(mesh->Simpler(builder.simplicity > 0 ? builder.simplicity + 1 : 0));
        }
        else
        {
            throw json.Error("a solid is a box, ball, cylinder, lathe, extrude, ground or mesh");
        }
    }

    void AddExtrusion(MeshBuilder& builder, std::vector<Vector2> outline) const
    {
        // The builder extrudes along z: turn its space so that z is the wanted axis. Along x its x
        // becomes z, along y its y becomes z.
        Matrix turn;
        const int axis = Axis("along", 2);
        if (axis == 0)
        {
            // Exchanges x and z: the outline point (2, 0) lands at z 2, y 0, and the length runs
            // along x.
            turn = Matrix{{0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1}};
        }
        else if (axis == 1)
        {
            // Exchanges y and z: the outline point (2, 1) lands at x 2, z 1, and the length runs
            // along y.
            turn = Matrix{{1, 0, 0, 0, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 1}};
        }
        // Multiplied on the right, so the outline is turned before the solid's own pose places it.
        builder.pose = builder.pose * turn;
        builder.AddExtrusion(outline, Number("length", 1.0f));
    }

    void AddGround(MeshBuilder& builder, const Vector2& size) const
    {
        MeshBuilder::Ground ground;
        ground.size = size;
        if (const JsonValue* cells = json.Find("cells"))
        {
            const JsonValue::Items& numbers = Numbers(*cells, 2);
            // Out of range counts are pulled in here instead of refused: 0 becomes 1 and 300
            // becomes 256. Without "cells" the defaults of Ground stay.
            ground.cellsAlongX = std::clamp(numbers[0].Int(), 1, mostCells);
            ground.cellsAlongZ = std::clamp(numbers[1].Int(), 1, mostCells);
        }
        ground.hills = Number("hills", 0.0f);
        if (const JsonValue* bumps = json.Find("bumps"))
        {
            for (const JsonValue& bump : bumps->Array())
            {
                const JsonValue::Items& numbers = Numbers(bump, 4);
                // The radius is kept at 0.01 or more, so a bump has some width even when the file
                // says 0 or less.
                ground.bumps.push_back({{ToFloat(numbers[0]), ToFloat(numbers[1])},
                                        std::max(ToFloat(numbers[2]), 0.01f),
                                        ToFloat(numbers[3])});
            }
        }
        if (const JsonValue* bands = json.Find("bands"))
        {
            for (const JsonValue& band : bands->Array())
            {
                const JsonValue::Items& parts = Numbers(band, 2);
                ground.bands.push_back({ToFloat(parts[0]), Palette::Read(parts[1])});
            }
        }
        builder.AddGround(ground);
    }

    const JsonValue& json;
};

} // namespace

std::unique_ptr<Mesh> ReadMesh(const std::string& file)
{
    // A mesh that holds itself would never end.
    static std::set<std::string> underWay;
    // The insertion fails when an outer call is still reading the same file, which is how a cycle
    // shows, also one through several files.
    if (!underWay.insert(file).second)
    {
        throw std::runtime_error("the mesh is a part of itself");
    }
    // Takes the name out again on every way out, a throw included; otherwise the next attempt at
    // this file would be taken for a cycle. It is made only after the check, so a refused inner
    // call leaves the outer call's name in place.
    struct End
    {
        ~End() { underWay.erase(file); }
        const std::string& file;
    } const end{file};

    const JsonValue json = ReadJsonFile(file);
    // The builder comes by value, so each version starts from its own settings. Bones go in before
    // the solids, which refer to them by number.
    const auto build = [&json](MeshBuilder builder) {
        if (const JsonValue* bones = json.Find("bones"))
        {
            for (const JsonValue& bone : bones->Array())
            {
                builder.bones.push_back(ToVector3(bone));
            }
        }
        for (const JsonValue& solid : json.At("solids").Array())
        {
            Solid(solid).AddTo(builder);
        }
        return builder.Build();
    };
    std::unique_ptr<Mesh> mesh = build({});

    // From afar smaller solids are not worth their triangles; as parts of the whole's longest side.
    constexpr float worthSeeing[] = {0.1f, 0.2f};
    // With a longest side of 4 m the smallest size is 0.4 m at simplicity 1 and 0.8 m at
    // simplicity 2.
    const Vector3 size = mesh->Bounds().size;
    std::shared_ptr<Mesh> simplest;
    // Runs from the simplest version up, so each one can be given the next simpler one, already
    // finished. The simplest gets null, which ends the chain.
    for (int simplicity = 2; simplicity > 0; --simplicity)
    {
        MeshBuilder builder;
        builder.simplicity = simplicity;
        builder.smallest = worthSeeing[simplicity - 1] * std::max({size.x, size.y, size.z});
        std::shared_ptr<Mesh> simpler = build(builder);
        // A version without its small solids could end up with fewer parts than the full mesh; the
        // same count keeps part numbers valid in all of them.
        simpler->SetPartCount(mesh->PartCount());
        simpler->SetSimpler(simplest);
        simplest = simpler;
    }
    mesh->SetSimpler(simplest);
    return mesh;
}

} // namespace engine
