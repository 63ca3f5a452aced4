# The small campaign that the SDK's own adverts are tried with: build/promotion holds its documents
# and pictures, for a web server on port 8123 of this machine. Each picture of content/Promotion is
# drawn once for each of the promoted games.

function(add_promoted_game name title colour ground)
    set(source ${CMAKE_SOURCE_DIR}/content/Promotion)
    set(folder ${CMAKE_BINARY_DIR}/promotion)
    file(READ ${source}/${name}.art ART)
    set(TITLE ${title})
    set(COLOUR ${colour})
    set(GROUND ${ground})
    foreach(picture icon banner landscape portrait)
        set(drawing ${folder}/${name}-${picture})
        configure_file(${source}/${picture}.svg.in ${drawing}.svg @ONLY)
        add_custom_command(OUTPUT ${drawing}.png
            COMMAND ${RSVG_CONVERT} --output ${drawing}.png ${drawing}.svg
            DEPENDS ${drawing}.svg
            COMMENT "Drawing the advert ${name}-${picture}" VERBATIM)
        set_property(GLOBAL APPEND PROPERTY BUILT_PROMOTION ${drawing}.png)
    endforeach()
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${source}/${name}.art)
endfunction()

# The cross on adverts is a resource of the game itself: a texture, and no frame of an atlas.
function(add_close_picture)
    set(path PluginManager/CrossPromo/close)
    set(source ${CMAKE_SOURCE_DIR}/content/${path}.svg.in)
    set(drawing ${BUILT_CONTENT}/${path}.png)
    file(MAKE_DIRECTORY ${BUILT_CONTENT}/PluginManager/CrossPromo)
    draw_picture(${drawing} ${source} ${path})
    set_property(GLOBAL APPEND PROPERTY BUILT_SPRITES ${drawing})
endfunction()

# The target `promotion`: all of it.
function(add_promotion)
    add_close_picture()
    add_promoted_game(harbour "Harbour Days" "#36a5a1" "#277f7d")
    add_promoted_game(tram "Tiny Trams" "#e0594a" "#b4453a")
    add_promoted_game(garage "Night Garage" "#4c6a88" "#1d3043")
    foreach(document campaign.json icons.csv configuration.xml)
        configure_file(${CMAKE_SOURCE_DIR}/content/Promotion/${document}
            ${CMAKE_BINARY_DIR}/promotion/${document} COPYONLY)
    endforeach()
    get_property(built GLOBAL PROPERTY BUILT_PROMOTION)
    add_custom_target(promotion ALL DEPENDS ${built})
    if(TARGET drive)
        add_dependencies(drive promotion)
    endif()
endfunction()
