# Source files are found by folder: a new file needs no change here.

include_directories(${CMAKE_SOURCE_DIR})

# Headers that nearly every file reads are compiled ahead, once for all layers.
set(COMMON_HEADERS
    <algorithm> <array> <chrono> <cmath> <coroutine> <cstdint> <functional> <map> <memory>
    <optional> <set> <span> <sstream> <stdexcept> <string> <string_view> <type_traits>
    <typeindex> <unordered_map> <unordered_set> <utility> <variant> <vector>
    <engine/core/Component.h> <engine/core/Event.h> <engine/core/Log.h> <engine/core/Routine.h>
    <engine/core/TypeBuilder.h> <engine/core/Value.h> <engine/core/Vector.h>
    <engine/files/Resources.h> <engine/render/MeshRenderer.h> <engine/scene/SceneObject.h>
    <engine/scene/Transform.h> <engine/scene/World.h>)

# precompile_headers(target headers...)
function(precompile_headers target)
    target_precompile_headers(${target} PRIVATE ${ARGN})
    # The compiler's cache is to compare the headers, not what they were compiled to.
    get_target_property(folder ${target} BINARY_DIR)
    file(WRITE ${folder}/CMakeFiles/${target}.dir/cmake_pch.hxx.pch.sum "")
endfunction()

add_library(common_headers OBJECT ${CMAKE_SOURCE_DIR}/cmake/Precompiled.cpp)
precompile_headers(common_headers ${COMMON_HEADERS})

# The source files below a folder, without the programs' Main.cpp.
function(find_sources result folder)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    list(FILTER sources EXCLUDE REGEX "/Main\\.cpp$")
    set(${result} ${sources} PARENT_SCOPE)
endfunction()

option(JOIN_SOURCES "Compile the files of one folder together" ON)

# join_sources(target): the files of one folder are compiled together, up to four at a time. What
# they include is then read once for all of them, which is most of the compiler's work. They are
# named from the repository on, so that several checkouts share the compiler's cache.
function(join_sources target)
    if(NOT JOIN_SOURCES)
        return()
    endif()
    get_target_property(sources ${target} SOURCES)
    foreach(source ${sources})
        cmake_path(RELATIVE_PATH source BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
        cmake_path(GET source PARENT_PATH folder)
        string(MAKE_C_IDENTIFIER ${folder} folder)
        list(APPEND sources_${folder} ${source})
        list(LENGTH sources_${folder} count)
        math(EXPR part "(${count} + 3) / 4")
        list(APPEND parts ${folder}_${part})
        string(APPEND content_${folder}_${part} "#include \"${source}\"\n")
    endforeach()

    list(REMOVE_DUPLICATES parts)
    foreach(part ${parts})
        file(GENERATE OUTPUT ${CMAKE_BINARY_DIR}/joined/${part}.cpp CONTENT "${content_${part}}")
    endforeach()
    list(TRANSFORM parts REPLACE ".+" "${CMAKE_BINARY_DIR}/joined/\\0.cpp")
    set_target_properties(${target} PROPERTIES SOURCES "${parts}")
endfunction()

# add_layer(name libraries...): a library from the folder `name`.
function(add_layer name)
    find_sources(sources ${name})
    if(sources)
        add_library(${name} ${sources})
        join_sources(${name})
        target_precompile_headers(${name} REUSE_FROM common_headers)
        target_link_libraries(${name} ${ARGN})
    else()
        add_library(${name} INTERFACE)
        list(TRANSFORM ARGN REPLACE "^(PUBLIC|PRIVATE)$" "INTERFACE")
        target_link_libraries(${name} ${ARGN})
    endif()
endfunction()

function(add_program name)
    add_executable(${name} ${ARGN})
    target_precompile_headers(${name} REUSE_FROM common_headers)
    target_link_libraries(${name} PRIVATE game)
endfunction()

# The game, `drive`, and one program for each folder in tools/. A tool that does not need the game
# says in a CMakeLists.txt of its own what it needs.
function(add_programs)
    file(GLOB_RECURSE main CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/game/*Main.cpp)
    list(FILTER main INCLUDE REGEX "/Main\\.cpp$")
    if(main)
        add_program(drive ${main})
    endif()

    file(GLOB tools CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/*)
    foreach(tool ${tools})
        file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${tool}/*.cpp)
        if(EXISTS ${tool}/CMakeLists.txt)
            add_subdirectory(${tool})
        elseif(sources)
            cmake_path(GET tool FILENAME name)
            add_program(${name} ${sources})
        endif()
    endforeach()
endfunction()
