# The libraries of the distribution that the client calls.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(CURL REQUIRED)
find_package(ZLIB REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(Freetype REQUIRED)
find_package(fmt REQUIRED)
find_package(pugixml REQUIRED)
find_package(nlohmann_json REQUIRED)
pkg_check_modules(SDL REQUIRED IMPORTED_TARGET sdl2 SDL2_image SDL2_mixer)
pkg_check_modules(GLES REQUIRED IMPORTED_TARGET glesv2)
pkg_check_modules(VIDEO REQUIRED IMPORTED_TARGET libavformat libavcodec libswscale libavutil)
pkg_check_modules(LIBZIP REQUIRED IMPORTED_TARGET libzip)

add_library(libraries INTERFACE)
target_link_libraries(libraries INTERFACE
    PkgConfig::SDL PkgConfig::GLES PkgConfig::VIDEO PkgConfig::LIBZIP
    Freetype::Freetype CURL::libcurl ZLIB::ZLIB OpenSSL::Crypto fmt::fmt pugixml::pugixml
    nlohmann_json::nlohmann_json Threads::Threads)
target_compile_definitions(libraries INTERFACE ASIO_STANDALONE)
