# Every folder of SVG pictures below content/ becomes an atlas of the same path in the build
# folder's content/: content/Sprites/Interface/*.svg become Sprites/Interface.png and .atlas.json.
# Fonts come from their Debian packages.

find_program(RSVG_CONVERT rsvg-convert REQUIRED)

# Makes `drawing`, a PNG file, of an SVG file and of whatever else it needs.
function(draw_picture drawing picture name)
    add_custom_command(OUTPUT ${drawing}
        COMMAND ${RSVG_CONVERT} --output ${drawing} ${picture}
        DEPENDS ${picture} ${ARGN}
        COMMENT "Drawing ${name}" VERBATIM)
endfunction()

function(add_atlas path)
    set(source ${CMAKE_SOURCE_DIR}/content/${path})
    set(atlas ${BUILT_CONTENT}/${path})
    set(drawn ${CMAKE_BINARY_DIR}/sprites/${path})
    file(GLOB pictures CONFIGURE_DEPENDS ${source}/*.svg)
    file(GLOB styles CONFIGURE_DEPENDS ${source}/*.css)
    file(MAKE_DIRECTORY ${drawn})
    cmake_path(GET atlas PARENT_PATH folder)
    file(MAKE_DIRECTORY ${folder})

    set(drawings)
    foreach(picture ${pictures})
        cmake_path(GET picture STEM name)
        set(drawing ${drawn}/${name}.png)
        draw_picture(${drawing} ${picture} ${path}/${name} ${styles})
        list(APPEND drawings ${drawing})
    endforeach()

    add_custom_command(OUTPUT ${atlas}.png ${atlas}.atlas.json
        COMMAND pack_sprites ${atlas} ${drawn} ${pictures}
        DEPENDS pack_sprites ${drawings}
        COMMENT "Packing ${path}" VERBATIM)
    set_property(GLOBAL APPEND PROPERTY BUILT_SPRITES ${atlas}.png ${atlas}.atlas.json)
endfunction()

function(add_font file package)
    cmake_path(GET file FILENAME name)
    set(font ${BUILT_CONTENT}/Fonts/${name})
    add_custom_command(OUTPUT ${font} ${font}.license
        COMMAND ${CMAKE_COMMAND} -E copy ${file} ${font}
        COMMAND ${CMAKE_COMMAND} -E copy /usr/share/doc/${package}/copyright ${font}.license
        DEPENDS ${file}
        COMMENT "Copying font ${name}" VERBATIM)
    set_property(GLOBAL APPEND PROPERTY BUILT_SPRITES ${font})
endfunction()

# The window's picture in task bars is a file of its own.
function(add_icon)
    set(source ${CMAKE_SOURCE_DIR}/content/icon.svg)
    set(icon ${BUILT_CONTENT}/icon.png)
    draw_picture(${icon} ${source} icon)
    set_property(GLOBAL APPEND PROPERTY BUILT_SPRITES ${icon})
endfunction()

# The target `sprites`: all atlases, fonts and the icon.
function(add_sprites)
    file(GLOB_RECURSE pictures CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/content
        ${CMAKE_SOURCE_DIR}/content/*/*.svg)
    set(folders)
    foreach(picture ${pictures})
        cmake_path(GET picture PARENT_PATH folder)
        list(APPEND folders ${folder})
    endforeach()
    list(REMOVE_DUPLICATES folders)
    foreach(folder ${folders})
        add_atlas(${folder})
    endforeach()

    add_icon()
    add_font(/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf fonts-quicksand)

    get_property(built GLOBAL PROPERTY BUILT_SPRITES)
    remove_leftovers(*.png ${built})
    remove_leftovers(*.atlas.json ${built})
    add_custom_target(sprites ALL DEPENDS ${built})
    if(TARGET drive)
        add_dependencies(drive sprites)
    endif()
endfunction()
