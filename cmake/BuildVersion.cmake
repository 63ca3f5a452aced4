# Gives every build a description of itself: kind, version, number and date. The number is that of the
# commits behind it.

option(DEVELOPMENT_BUILD
    "Tell on the screen which build runs, open the console with F1, and log everything" OFF)

# As a script, after each link of the game.
if(CMAKE_SCRIPT_MODE_FILE)
    execute_process(COMMAND git rev-list --count HEAD WORKING_DIRECTORY ${REPOSITORY}
        OUTPUT_VARIABLE BUILD_COUNT OUTPUT_STRIP_TRAILING_WHITESPACE ERROR_QUIET)
    if(NOT BUILD_COUNT)
        set(BUILD_COUNT 1)
    endif()
    string(TIMESTAMP BUILD_DATE "%m/%d/%Y %H:%M:%S")
    configure_file(${REPOSITORY}/cmake/BuildVersion.xml.in ${TARGET} @ONLY)
    return()
endif()

function(add_build_version)
    set(kind RELEASE)
    set(is_development false)
    if(DEVELOPMENT_BUILD)
        set(kind DEVELOPMENT)
        set(is_development true)
    endif()
    set_source_files_properties(${CMAKE_SOURCE_DIR}/game/Main.cpp PROPERTIES
        COMPILE_DEFINITIONS "GAME_VERSION=\"${PROJECT_VERSION}\";IS_DEVELOPMENT_BUILD=${is_development}")
    add_custom_command(TARGET drive POST_BUILD
        COMMAND ${CMAKE_COMMAND} -D REPOSITORY=${CMAKE_SOURCE_DIR} -D BUILD_TYPE=${kind}
            -D BUILD_VERSION=${PROJECT_VERSION}
            -D TARGET=${BUILT_CONTENT}/streaming/BuildVersion/BuildVersion.xml
            -P ${CMAKE_SOURCE_DIR}/cmake/BuildVersion.cmake VERBATIM)
endfunction()
