# Makes a floor of the house of all sources in src/NAME, or in FOLDERS, on top of the floors so far, which FLOORS lists.
#
# Floors are object libraries: components register themselves from static objects, which an archive would drop. So a
# program links each floor by name. A floor without a precompiled header of its own uses that of the one below.
function(add_floor name)
  cmake_parse_arguments(PARSE_ARGV 1 floor "" "PRECOMPILES;EXCEPT" "FOLDERS;LINKS")
  if(NOT floor_FOLDERS)
    set(floor_FOLDERS src/${name})
  endif()
  add_library(${name} OBJECT)
  add_merged_sources(${name} FOLDERS ${floor_FOLDERS} EXCEPT "${floor_EXCEPT}")
  target_include_directories(${name} PUBLIC src)
  target_link_libraries(${name} PUBLIC ${FLOORS} ${floor_LINKS})
  if(floor_PRECOMPILES)
    target_precompile_headers(${name} PRIVATE ${floor_PRECOMPILES})
    set(PRECOMPILED_BY ${name} PARENT_SCOPE)
  else()
    target_precompile_headers(${name} REUSE_FROM ${PRECOMPILED_BY})
  endif()
  set(FLOORS ${FLOORS} ${name} PARENT_SCOPE)
endfunction()
