/*
 * Turns scene and template JSON into objects in two passes. The first walks the JSON, creates or
 * copies the objects with their children and components, and notes which JSON entry describes each
 * listed component. The second, SetFields, writes the noted fields and resolves references by
 * path, now that the whole tree exists. ReadScene and ReadTemplate run both passes and keep the
 * parsed JSON alive until the second ends. When an exception stops them, they log it and destroy
 * the roots built so far, so a caller gets the whole file or nothing.
 */
#include "engine/scene/SceneReader.h"

#include "engine/core/Log.h"
#include "engine/core/TypeBuilder.h"
#include "engine/files/Resources.h"
#include "engine/scene/Copier.h"
#include "engine/scene/Find.h"
#include "engine/scene/Templates.h"
#include "engine/scene/Transform.h"
#include "engine/scene/ValueReader.h"

namespace engine
{

namespace
{

/// Builds what one file describes: first all objects with their components, then the fields, so
/// that references find their targets.
class FileBuilder
{
public:
    explicit FileBuilder(bool newAsTemplate) : asTemplate(newAsTemplate) {}

    SceneObject& BuildRoot(const JsonValue& json)
    {
        // Listed before its children, which a failure further down leaves behind with it.
        return BuildObject(json, nullptr);
    }

    // Must run after all roots are built and while the parsed JSON still lives, because the
    // pending entries point into it.
    void SetFields()
    {
        for (const Fields& fields : pending)
        {
            // Each component needs a reader of its own, since relative paths such as "../Door"
            // start at the object that it belongs to.
            const ValueReader reader([&](std::string_view text, const Type& type) {
                return FindTarget(text, type, fields.component->Object());
            });
            for (const JsonMember& member : fields.json->Object())
            {
                if (member.name == "enabled")
                {
                    fields.component->SetEnabled(member.value.Flag());
                }
                else if (member.name != "type")
                {
                    // The cast to void* yields the address of the complete object, matching the
                    // actual type passed beside it; the Component part may lie elsewhere in it.
                    reader.ReadMember(member, fields.component->GetType(),
                                      dynamic_cast<void*>(fields.component));
                }
            }
        }
    }

    std::vector<SceneObject*> roots;

private:
    struct Fields
    {
        const JsonValue* json;
        Component* component;
    };

    // Fill comes back here through AddChildren, so the tree is built depth first; the parent is
    // null for a root.
    SceneObject& BuildObject(const JsonValue& json, Transform* parent)
    {
        const JsonValue* name = json.Find("name");
        SceneObject& object = Begin(json, name != nullptr ? name->Text() : "", parent);
        if (parent == nullptr)
        {
            roots.push_back(&object);
        }
        Fill(object, json);
        return object;
    }

    /// A new object, or a copy of the template that it builds on.
    SceneObject& Begin(const JsonValue& json, const std::string& name, Transform* parent)
    {
        const JsonValue* path = json.Find("template");
        if (path == nullptr)
        {
            return SceneObject::CreateSleeping(name, parent, asTemplate);
        }
        // A template not loaded yet is read by a builder of its own, so its fields are set before
        // the copy is made; this file's fields come on top later.
        const Ref<SceneObject> original = Templates::Load(path->Text());
        if (original == nullptr)
        {
            // Load gives null for a damaged template as well as for a missing one; either makes
            // the whole file fail.
            throw path->Error("there is no template \"" + path->Text() + "\"");
        }
        SceneObject& copy = Copier().Copy(*original, parent, asTemplate);
        if (!name.empty())
        {
            copy.SetName(name);
        }
        return copy;
    }

    // Applies the members in the file's order to a new object, a copy or an inherited child. An
    // unknown member throws, so a misspelt one is reported and not ignored.
    void Fill(SceneObject& object, const JsonValue& json)
    {
        // This reader has no way to look up references: it only serves position, rotation and
        // scale, which are plain values and can be set at once.
        const ValueReader reader;
        for (const JsonMember& member : json.Object())
        {
            if (member.name == "tag")
            {
                object.SetTag(member.value.Text());
            }
            else if (member.name == "layer")
            {
                const int layer = Layers::Number(member.value.Text());
                if (layer < 0)
                {
                    throw member.value.Error("there is no layer \"" + member.value.Text() + "\"");
                }
                object.SetLayer(layer);
            }
            else if (member.name == "active")
            {
                object.SetActive(member.value.Flag());
            }
            else if (member.name == "position" || member.name == "rotation" ||
                     member.name == "scale")
            {
                reader.ReadMember(member, TypeOf<Transform>(), &object.Transform());
            }
            else if (member.name == "components")
            {
                AddComponents(object, member.value);
            }
            else if (member.name == "children")
            {
                AddChildren(object, member.value);
            }
            else if (member.name != "name" && member.name != "template")
            {
                throw member.value.Error("an object has no \"" + member.name + "\"");
            }
        }
    }

    // An unknown type, one that is no component and one without a create function all end in an
    // exception here, before AddComponents attaches anything from its list.
    static const Type& TypeNamedBy(const JsonValue& json)
    {
        const JsonValue& name = json.At("type");
        const Type* type = TypeRegistry::Instance().Find(name.Text());
        if (type == nullptr || !type->component)
        {
            throw name.Error("there is no component type \"" + name.Text() + "\"");
        }
        if (type->component->create == nullptr)
        {
            throw name.Error(type->FullName() + " is abstract");
        }
        return *type;
    }

    void AddComponents(SceneObject& object, const JsonValue& json)
    {
        // All types are looked up before one is attached, because AddMissingCompanions must know
        // the later entries too. If A needs B and the file lists A, then B, no extra B is added
        // for A.
        std::vector<const Type*> listed;
        for (const JsonValue& entry : json.Array())
        {
            listed.push_back(&TypeNamedBy(entry));
        }
        // A template's own components are changed, not doubled.
        const std::vector<Component*> own = object.Components();
        // Components that an earlier entry has claimed. If a copy brings one light and the file
        // lists two, the first entry changes that light and the second attaches another.
        std::vector<Component*> changed;
        for (std::size_t index = 0; index < listed.size(); ++index)
        {
            const Type& type = *listed[index];
            const auto present = std::find_if(own.begin(), own.end(), [&](Component* component) {
                return &component->GetType() == &type &&
                       std::find(changed.begin(), changed.end(), component) == changed.end();
            });
            Component* component = present != own.end() ? *present : nullptr;
            if (component == nullptr)
            {
                AddMissingCompanions(object, type, listed);
                component = &object.AttachSleeping(type);
            }
            changed.push_back(component);
            pending.push_back({&json.Array()[index], component});
        }
    }

    // A companion is missing when neither the file's list nor the object has that type or one
    // derived from it. The object is asked anew each round, since the round before may have added
    // one that fits.
    static void AddMissingCompanions(SceneObject& object, const Type& type,
                                     const std::vector<const Type*>& listed)
    {
        for (const TypeGetter companion : type.component->companions)
        {
            const Type& wanted = companion();
            const auto fits = [&](const Type* candidate) { return candidate->IsA(wanted); };
            const std::vector<Component*> own = object.Components();
            const bool isThere = std::any_of(listed.begin(), listed.end(), fits) ||
                                 std::any_of(own.begin(), own.end(), [&](Component* component) {
                                     return fits(&component->GetType());
                                 });
            if (!isThere)
            {
                AddMissingCompanions(object, wanted, listed);
                object.AttachSleeping(wanted);
            }
        }
    }

    // The inherited children are copied to a separate vector because BuildObject adds to the child
    // list, which could invalidate a span over it. New children also stay out of the comparison:
    // two entries named "Wheel" give two wheels when none was inherited.
    void AddChildren(SceneObject& object, const JsonValue& json)
    {
        // Children that the template has already are changed, not doubled.
        const std::vector<Transform*> inherited(object.Transform().Children().begin(),
                                                object.Transform().Children().end());
        for (const JsonValue& child : json.Array())
        {
            const JsonValue* name = child.Find("name");
            const auto present =
                std::find_if(inherited.begin(), inherited.end(), [&](const Transform* place) {
                    return name != nullptr && place->Name() == name->Text();
                });
            // An entry with a template of its own becomes a new child even when its name matches
            // an inherited one.
            if (present != inherited.end() && child.Find("template") == nullptr)
            {
                Fill((*present)->Object(), child);
            }
            else
            {
                BuildObject(child, &object.Transform());
            }
        }
    }

    /// "/Car/Door" from the roots of the file, "Door", "../Door" and "." from the object itself,
    /// "template:Effects/Smoke" for a template.
    Referable* FindTarget(std::string_view text, const Type& referenceType, SceneObject& from)
    {
        constexpr std::string_view templatePrefix = "template:";
        SceneObject* target = nullptr;
        if (text.starts_with(templatePrefix))
        {
            target = Templates::Load(text.substr(templatePrefix.size())).Get();
        }
        else if (text.starts_with('/'))
        {
            target = FindFromRoots(text.substr(1));
        }
        else
        {
            target = FindFrom(&from.Transform(), text);
        }
        if (target == nullptr)
        {
            return nullptr;
        }
        // The reference's own type chooses between the object and its components.
        const std::shared_ptr<void> probe = referenceType.Create();
        // The probe serves only to test whether the reference type accepts a target. The object is
        // tried first, then its components in order: "/Car" for a reference to a component type
        // gives the first fitting component on Car.
        if (referenceType.reference->set(probe.get(), target))
        {
            return target;
        }
        for (Component* component : target->Components())
        {
            if (referenceType.reference->set(probe.get(), component))
            {
                return component;
            }
        }
        return nullptr;
    }

    // "/Car/Door" arrives as "Car/Door": the separator is at 3, the root Car matches and "Door"
    // goes on to FindFrom. The first root of that name decides, even if the rest is not found
    // below it.
    SceneObject* FindFromRoots(std::string_view path) const
    {
        const std::size_t separator = path.find('/');
        for (SceneObject* root : roots)
        {
            if (root->Name() == path.substr(0, separator))
            {
                return separator == std::string_view::npos
                           ? root
                           : FindFrom(&root->Transform(), path.substr(separator + 1));
            }
        }
        return nullptr;
    }

    // Takes one step each round: "../Door" goes to the parent with "Door" left, then to its child
    // Door. An empty path gives the start itself. A step above a root or to an unknown child makes
    // place null, which ends the loop and gives null.
    static SceneObject* FindFrom(Transform* place, std::string_view path)
    {
        while (place != nullptr && !path.empty())
        {
            const std::size_t separator = path.find('/');
            const std::string_view step = path.substr(0, separator);
            path = separator == std::string_view::npos ? "" : path.substr(separator + 1);
            if (step == "..")
            {
                place = place->Parent().Get();
            }
            else if (step != ".")
            {
                place = place->FindChild(step).Get();
            }
        }
        return place != nullptr ? &place->Object() : nullptr;
    }

    bool asTemplate;
    std::vector<Fields> pending;
};

} // namespace

std::vector<SceneObject*> SceneReader::ReadScene(std::string_view name)
{
    const std::optional<std::string> file =
        Resources::FindFile("Scenes/" + std::string(name), {".scene.json"});
    if (!file)
    {
        LogError("there is no scene named \"" + std::string(name) + "\"");
        return {};
    }
    FileBuilder builder(false);
    try
    {
        const JsonValue json = ReadJsonFile(*file);
        for (const JsonValue& object : json.At("objects").Array())
        {
            builder.BuildRoot(object);
        }
        builder.SetFields();
        return builder.roots;
    }
    catch (const std::exception& error)
    {
        LogError(error.what());
        for (SceneObject* root : builder.roots)
        {
            DestroyNow(*root);
        }
        return {};
    }
}

SceneObject* SceneReader::ReadTemplate(const std::string& file)
{
    FileBuilder builder(true);
    try
    {
        const JsonValue json = ReadJsonFile(file);
        // A template file is itself the one root object, where a scene file has an array of them
        // under "objects".
        SceneObject& root = builder.BuildRoot(json);
        builder.SetFields();
        return &root;
    }
    catch (const std::exception& error)
    {
        LogError(error.what());
        for (SceneObject* root : builder.roots)
        {
            DestroyNow(*root);
        }
        return nullptr;
    }
}

} // namespace engine
