# Gives the framework the digest of its configuration file, by which it knows whether a stored patch
# still belongs to that file.
function(add_config_hash)
    set(config ${CMAKE_SOURCE_DIR}/content/Core/config.json)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${config})
    file(MD5 ${config} CONFIG_HASH)
    configure_file(${CMAKE_SOURCE_DIR}/framework/config/ConfigHash.cpp.in ConfigHash.cpp @ONLY)
    target_sources(framework PRIVATE ${CMAKE_CURRENT_BINARY_DIR}/ConfigHash.cpp)
endfunction()
