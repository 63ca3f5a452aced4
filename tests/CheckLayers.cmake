# Fails when a layer includes one that is built on it, or a library that only the engine may use.

set(native_headers "SDL|epoxy/|GLES|bt[A-Z]|bullet/|BulletC|imgui|backends/|AL/|curl/|stb_")
set(above "")
set(faults "")

foreach(layer game sdk framework device engine)
    set(forbidden "\"(${above})/")
    if(NOT layer STREQUAL engine)
        string(APPEND forbidden "|[<\"](${native_headers})")
    endif()

    file(GLOB_RECURSE files RELATIVE ${ROOT} ${ROOT}/${layer}/*.h ${ROOT}/${layer}/*.cpp)
    foreach(file ${files})
        file(STRINGS ${ROOT}/${file} includes REGEX "^#include (${forbidden})")
        foreach(include ${includes})
            string(APPEND faults "\n  ${file}: ${include}")
        endforeach()
    endforeach()

    string(APPEND above "|${layer}")
    string(REGEX REPLACE "^\\|" "" above "${above}")
endforeach()

if(faults)
    message(FATAL_ERROR "These includes point the wrong way:${faults}")
endif()
