# Places are built from pages of text: content/Places/Town.place becomes the template Places/Town
# and its meshes in the build folder's content/.

# The target `built_places`: all of them.
function(add_places)
    set(content ${CMAKE_SOURCE_DIR}/content)
    set(tool ${CMAKE_SOURCE_DIR}/tools/build_places)
    file(GLOB tool_sources CONFIGURE_DEPENDS ${tool}/*.cpp ${tool}/*.h)
    file(GLOB pages CONFIGURE_DEPENDS ${content}/Places/*.place)
    file(GLOB_RECURSE things CONFIGURE_DEPENDS ${content}/Props/*.json ${content}/Meshes/*.json)
    set(done)
    set(folders)
    foreach(page ${pages})
        cmake_path(GET page STEM name)
        set(built ${BUILT_CONTENT}/Places/${name}.template.json)
        # A change of the engine, which the tool is linked with, builds no place anew.
        add_custom_command(OUTPUT ${built}
            COMMAND ${CMAKE_COMMAND} -E rm -rf ${BUILT_CONTENT}/Places/${name}
            COMMAND build_places ${page} ${content} ${BUILT_CONTENT}
            DEPENDS ${page} ${content}/Palette.json ${things} ${tool_sources}
            COMMENT "Building the place ${name}" VERBATIM)
        list(APPEND done ${built})
        list(APPEND folders ${BUILT_CONTENT}/Places/${name})
    endforeach()
    remove_leftovers(Places/* ${done} ${folders})
    set_property(GLOBAL PROPERTY BUILT_PLACES ${done})
    add_custom_target(built_places ALL DEPENDS ${done})
    if(TARGET drive)
        add_dependencies(drive built_places)
    endif()
endfunction()
