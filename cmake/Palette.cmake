# Writes the header ui/Palette.h, which gives the code a constant for each colour of the palette.
set(PALETTE ${PROJECT_SOURCE_DIR}/content/art/palette.json)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${PALETTE})
file(READ ${PALETTE} palette)
string(JSON last LENGTH ${palette})
math(EXPR last "${last} - 1")
set(constants)
foreach(index RANGE ${last})
  string(JSON name MEMBER ${palette} ${index})
  string(JSON hex GET ${palette} ${name})
  string(REGEX REPLACE "^#(..)(..)(..)$" "#\\1\\2\\3FF" hex ${hex})
  string(REGEX REPLACE "^#(..)(..)(..)(..)$" "0x\\1 / 255.f, 0x\\2 / 255.f, 0x\\3 / 255.f, 0x\\4 / 255.f" parts ${hex})
  string(SUBSTRING ${name} 0 1 first)
  string(SUBSTRING ${name} 1 -1 rest)
  string(TOUPPER ${first} first)
  string(APPEND constants "inline constexpr Color k${first}${rest}{${parts}};\n")
endforeach()
file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/generated/ui/Palette.h CONTENT "#pragma once
#include \"engine/base/Math.h\"
#include \"framework/Namespace.h\"

/// The colours of content/art/palette.json.
namespace game::colors {
${constants}} // namespace game::colors
")
target_include_directories(ui PUBLIC ${PROJECT_BINARY_DIR}/generated)
