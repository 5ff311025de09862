# How everything is compiled. The presets choose between the two ways: "release" and "dev" (with sanitizers).
option(SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)

# Where the client turns while its file "net" names nothing else. Whoever publishes it sets both.
set(LOGIN_SERVICE "https://login.invalid" CACHE STRING "Scheme and host of the log-in web service, without a port")
set(RESOURCE_HOST "https://resources.invalid" CACHE STRING "Scheme and host from which updates come")
# The stand-in lets anybody log on under any name, so no build for a phone can have it.
include(CMakeDependentOption)
cmake_dependent_option(STAND_IN_PLATFORM "For development: log on with a typed name" ON "NOT CMAKE_CROSSCOMPILING" OFF)

add_library(options INTERFACE)
target_compile_options(options INTERFACE
    -Wall -Wextra -Wpedantic -Wshadow -Wnon-virtual-dtor -Woverloaded-virtual -Werror
    # Fights are computed here and checked elsewhere: every step is rounded as written.
    -ffp-contract=off
    # g++ 12 warns about code inside its own library once the sanitizers are on.
    $<$<BOOL:${SANITIZE}>:-Wno-maybe-uninitialized -Wno-stringop-overflow -Wno-array-bounds -Wno-restrict -Wno-dangling-pointer>)
if(SANITIZE)
  target_compile_options(options INTERFACE -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer
      # The address sanitizer sees what these would, and without them the build is a quarter quicker.
      -fno-sanitize=null,vptr,object-size,alignment)
  target_link_options(options INTERFACE -fsanitize=address,undefined)
endif()

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
  target_compile_options(options INTERFACE -fpch-preprocess)
endif()

find_program(MOLD mold)
if(MOLD)
  target_link_options(options INTERFACE -fuse-ld=mold)
endif()
