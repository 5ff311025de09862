/*
 * Packs bytes into a zlib stream in one call and unpacks such a stream round by round. Inflate
 * grows its result as it goes, so memory follows what really comes out and the limit is enforced
 * on the way.
 */
#include "engine/files/Deflate.h"

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <zlib.h>

namespace engine {

std::string Deflate(std::string_view bytes) {
    // The bound covers the worst case, so compress has room enough; it then overwrites size with
    // the true length.
    uLongf size = compressBound(bytes.size());
    std::string stream(size, '\0');
    const auto* from = reinterpret_cast<const Bytef*>(bytes.data());
    if (compress(reinterpret_cast<Bytef*>(stream.data()), &size, from, bytes.size()) != Z_OK)
        throw std::runtime_error("can't deflate");
    stream.resize(size);
    return stream;
}

std::string Inflate(std::string_view stream, std::int64_t limit) {
    z_stream state{};
    state.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(stream.data()));
    state.avail_in = static_cast<uInt>(std::min<size_t>(stream.size(), UINT32_MAX));
    if (inflateInit(&state) != Z_OK) throw std::runtime_error("can't inflate");
    const std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&state, &inflateEnd);

    std::string bytes;
    for (int result = Z_OK; result != Z_STREAM_END;) {
        // One byte more than the limit tells a full stream from one that is too long.
        const auto room = std::min(std::max<size_t>(4096, bytes.size()), static_cast<size_t>(limit) + 1 - bytes.size());
        // The buffer doubles: 4096, 8192, 16384 bytes. With a limit of 10000 the third round gets
        // 1809 instead of 8192, which makes 10001.
        const auto start = bytes.size();
        bytes.resize(start + room);
        state.next_out = reinterpret_cast<Bytef*>(bytes.data() + start);
        state.avail_out = static_cast<uInt>(room);
        result = inflate(&state, Z_NO_FLUSH);
        bytes.resize(start + room - state.avail_out);
        // A cut stream ends here too: without further input inflate reports Z_BUF_ERROR.
        if (result != Z_OK && result != Z_STREAM_END) throw std::runtime_error("damaged zlib stream");
        if (bytes.size() > static_cast<size_t>(limit)) throw std::runtime_error("zlib stream is too long");
    }
    return bytes;
}

} // namespace engine
