# How every file is compiled and linked.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

if(NOT CMAKE_BUILD_TYPE)
    set(CMAKE_BUILD_TYPE RelWithDebInfo CACHE STRING "" FORCE)
endif()

# Little debug information (lines and functions) keeps links quick; assertions stay on.
set(CMAKE_CXX_FLAGS_RELWITHDEBINFO "-O2 -g1")

# Physics and replays rely on floats being computed exactly as written.
add_compile_options(-fno-fast-math -ffp-contract=off)

add_compile_options(
    -Wall -Wextra -Wextra-semi -Wnon-virtual-dtor -Woverloaded-virtual -Wsuggest-override
    -Wno-missing-field-initializers)
if(CMAKE_CXX_COMPILER_ID STREQUAL GNU)
    add_compile_options(
        -Wshadow=local
        # These guess, and guess wrong in optimised standard library code.
        -Wno-restrict -Wno-array-bounds -Wno-maybe-uninitialized
        -Wno-stringop-overflow -Wno-stringop-overread
        # This one takes files that are compiled together for headers.
        -Wno-subobject-linkage)
endif()

if(SANITIZE)
    # The extra checks confuse the compiler's flow analysis, so warnings are no errors here.
    add_compile_options(-Og -fno-omit-frame-pointer)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=all)
    add_link_options(-fsanitize=address,undefined)
    # Checked code is large. Each layer exists once, not once more in every test program.
    set(BUILD_SHARED_LIBS ON)
    add_compile_options(-fPIC)
else()
    add_compile_options(-Werror)
endif()

# Files are named from the repository on: the cache shares what another checkout has compiled.
add_compile_options(-fmacro-prefix-map=${CMAKE_SOURCE_DIR}/=)

# The repository's own headers keep their warnings when they are compiled ahead.
set(CMAKE_PCH_PROLOGUE "")
if(CMAKE_CXX_COMPILER_ID STREQUAL Clang)
    # The compiler's cache follows only headers that are named like this.
    set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -include <PCH_HEADER>)
endif()

# Loading a hundred libraries takes longer than most tests.
add_link_options(-Wl,--as-needed)

find_program(MOLD mold)
if(MOLD)
    # Without a process that tidies up later: it would hold tools open that are about to run.
    add_link_options(-fuse-ld=mold -Wl,--no-fork)
endif()

find_program(CCACHE ccache)
if(CCACHE)
    # Paths relative to the repository let several checkouts share one cache. The other settings
    # spare it reading the large precompiled headers for every file.
    set(CMAKE_CXX_COMPILER_LAUNCHER
        env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
        CCACHE_INODECACHE=1 CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_PCH_EXTSUM=1
        ${CCACHE})
endif()
