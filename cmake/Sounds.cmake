# Sounds are made during the build, from descriptions that people write: what stands in
# content/Audio/Sound/Car.sounds.json becomes Audio/Sound/Car/*.wav in the build folder's content/.

# The target `sounds`: all of them.
function(add_sounds)
    set(content ${CMAKE_SOURCE_DIR}/content)
    set(tool ${CMAKE_SOURCE_DIR}/tools/make_sounds)
    file(GLOB tool_sources CONFIGURE_DEPENDS ${tool}/*.cpp ${tool}/*.h)
    file(GLOB_RECURSE descriptions CONFIGURE_DEPENDS RELATIVE ${content} ${content}/*.sounds.json)
    set(done)
    set(folders)
    foreach(description ${descriptions})
        string(REGEX REPLACE "\\.sounds\\.json$" "" path ${description})
        set(folder ${BUILT_CONTENT}/${path})
        # A change of the engine, which the tool is linked with, makes no sound anew. What the
        # description no longer has goes first.
        add_custom_command(OUTPUT ${folder}/.made
            COMMAND ${CMAKE_COMMAND} -E make_directory ${folder}
            COMMAND find ${folder} -maxdepth 1 -name *.wav -delete
            COMMAND make_sounds ${content}/${description} ${folder}
            COMMAND ${CMAKE_COMMAND} -E touch ${folder}/.made
            DEPENDS ${content}/${description} ${tool_sources}
            COMMENT "Making the sounds of ${path}" VERBATIM)
        list(APPEND done ${folder}/.made)
        list(APPEND folders ${folder})
    endforeach()
    remove_leftovers(Audio/* ${folders})
    add_custom_target(sounds ALL DEPENDS ${done})
    if(TARGET drive)
        add_dependencies(drive sounds)
    endif()
endfunction()
