# What the game reads beside content/ is built there.
set(BUILT_CONTENT ${CMAKE_BINARY_DIR}/content)

# remove_leftovers(pattern made...): deletes what earlier builds made of content that is gone. `made`
# are the files that are still made, and folders that a tool fills.
function(remove_leftovers pattern)
    file(GLOB_RECURSE files ${BUILT_CONTENT}/${pattern})
    foreach(file ${files})
        cmake_path(GET file PARENT_PATH folder)
        if(NOT file IN_LIST ARGN AND NOT folder IN_LIST ARGN)
            file(REMOVE ${file})
        endif()
    endforeach()
endfunction()
