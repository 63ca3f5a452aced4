// Builds places out of their pages.
//
//   build_places PAGE CONTENT_FOLDER BUILT_FOLDER
//
// makes of content/Places/Town.place the template Places/Town and its meshes. docs/places.md says
// what may stand on a page. A mistake is a line "file:line:1: what is wrong".

#include "engine/files/Files.h"
#include "engine/files/Resources.h"
#include "engine/render/MeshFile.h"
#include "tools/build_places/Place.h"

#include <filesystem>
#include <iostream>

int main(int argumentCount, char** arguments)
{
    if (argumentCount != 4)
    {
        std::cerr << "usage: build_places PAGE CONTENT_FOLDER BUILT_FOLDER\n";
        return 2;
    }
    const std::string page = arguments[1];
    const std::string name = std::filesystem::path(page).stem().string();
    const std::string target = std::string(arguments[3]) + "/Places/" + name;
    try
    {
        engine::Resources::SetFolders({arguments[2]});
        const Place place(page);
        for (const Place::Part& part : place.Parts())
        {
            engine::WriteFile(target + "/" + part.name + ".mesh", engine::PackMesh(*part.mesh));
        }
        engine::WriteFile(target + ".template.json", place.Template(name));
    }
    catch (const std::exception& error)
    {
        std::cerr << error.what() << '\n';
        return 1;
    }
    return 0;
}
