# How everything is compiled. The presets choose between the two ways: "release" and "dev" (with sanitizers).
set(SANITIZE OFF CACHE STRING "ON finds faults of memory and undefined behaviour, \"thread\" finds races between threads")

# Where the client turns while its file "net" names nothing else. Whoever publishes it sets both.
set(LOGIN_SERVICE "https://login.invalid" CACHE STRING "Scheme and host of the log-in web service; the port is 7070")
set(RESOURCE_HOST "https://resources.invalid" CACHE STRING "Scheme and host from which updates come")
# Mixed into the session key when payloads are scrambled, which they are not unless NetClient::SetSessionKey is called.
set(SCRAMBLE_KEY "8hTq2mZx" CACHE STRING "Eight characters that the client and the server share")
# The stand-in lets anybody log on under any name, so no build for a phone can have it.
include(CMakeDependentOption)
cmake_dependent_option(STAND_IN_PLATFORM "For development: log on with a typed name" ON "NOT CMAKE_CROSSCOMPILING" OFF)

# The preset "dev" stops at each warning. Other compilers warn of more than Clang does, so theirs are only shown.
if(NOT CMAKE_CXX_COMPILER_ID STREQUAL Clang)
  set(CMAKE_COMPILE_WARNING_AS_ERROR OFF)
endif()

add_library(options INTERFACE)
target_compile_options(options INTERFACE
    -Wall -Wextra -Wpedantic -Wshadow -Wnon-virtual-dtor -Woverloaded-virtual
    # Fights are computed here and checked elsewhere: every step is rounded as written.
    -ffp-contract=off
    # The stable_sort of libstdc++ 12 calls a function that the same library deprecates.
    -Wno-deprecated-declarations
    # g++ takes merged sources for headers, and warns of each file-local type in them.
    $<$<CXX_COMPILER_ID:GNU>:-Wno-subobject-linkage>)
if(SANITIZE STREQUAL thread)
  target_compile_options(options INTERFACE -fsanitize=thread)
  target_link_options(options INTERFACE -fsanitize=thread)
elseif(SANITIZE)
  target_compile_definitions(options INTERFACE SANITIZED)
  target_compile_options(options INTERFACE -fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer
      # The address sanitizer sees what these would, and without them the build is a quarter quicker.
      -fno-sanitize=null,vptr,object-size,alignment)
  target_link_options(options INTERFACE -fsanitize=address,undefined)
endif()

# No result names the work tree, so that all trees can share them.
add_compile_options(-ffile-prefix-map=${PROJECT_SOURCE_DIR}/=)
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${PROJECT_SOURCE_DIR}/tools/compile)
endif()

find_program(MOLD mold)
if(MOLD)
  target_link_options(options INTERFACE -fuse-ld=mold)
endif()

# The development build is not optimised, which makes it quick to compile. These targets are, because the tests and the
# packer spend their time in them.
function(optimise_always)
  foreach(target IN LISTS ARGN)
    target_compile_options(${target} PRIVATE $<$<CONFIG:Debug>:-O1>)
  endforeach()
endfunction()
