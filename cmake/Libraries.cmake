# The libraries below the engine.

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)

# Only the engine's own source files use these.
pkg_check_modules(NATIVE REQUIRED IMPORTED_TARGET
    bullet epoxy imgui libcurl openal sdl2 stb x11)
# SDL's pkg-config file adds -D_REENTRANT, which means nothing today but spoils precompiled headers.
set_property(TARGET PkgConfig::NATIVE PROPERTY INTERFACE_COMPILE_OPTIONS)
add_library(native_libraries INTERFACE)
target_link_libraries(native_libraries INTERFACE PkgConfig::NATIVE)

# These may appear in headers.
pkg_check_modules(DATA REQUIRED IMPORTED_TARGET nlohmann_json pugixml)
add_library(data_libraries INTERFACE)
target_link_libraries(data_libraries INTERFACE PkgConfig::DATA Threads::Threads)
