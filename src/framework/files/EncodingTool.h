#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

#include "framework/Namespace.h"

/// Texts, bytes and two weak ciphers, which keep nothing secret from who really wants to know. Bytes are held in
/// strings, and texts are UTF-8.
namespace game::EncodingTool {

/// Combines each byte by exclusive or with the next one of the key, which repeats. An empty key changes nothing.
std::string EncoderData(std::string data, std::string_view key);
/// Does the same in place, which undoes it.
std::string& ReEncoderData(std::string& data, std::string_view key);

/// Broken pieces become the replacement character. A range that begins past the end throws.
std::string GetString(std::string_view data, size_t index = 0, size_t count = std::string_view::npos);
inline std::string GetByteData(std::string_view text) { return std::string(text); }
/// Four bytes, the lowest first. GetInt throws when there are fewer.
std::string GetByteData(std::int32_t number);
std::int32_t GetInt(std::string_view bytes);

/// Returns how many characters are not ASCII, and how many are. Those beyond 16 bits count twice.
std::array<int, 2> getZhAndEnCharNum(std::string_view text);

/// DES with chained blocks and PKCS#7 padding, as Base64. Of vector and key the first 8 bytes count. What fails throws,
/// but for an empty text, which then comes back as it is.
std::string EncryptDES(std::string_view text, std::string_view vector, std::string_view key);
std::string DecryptDES(std::string_view base64, std::string_view vector, std::string_view key);

/// A setting of 24 letters and digits, empty at first: 0 to 7 are the vector, 9 to 16 the key of the two below.
void SetEncryptCode(std::string code);
const std::string& ENCRYPT_CODE();
inline const std::string& ASSETS_KEY() { return ENCRYPT_CODE(); }
std::string GUIDEncryptString(std::string_view text);
std::string GUIDDecncryptString(std::string_view base64);

/// Escaped for a URI.
std::string changeStr2Unicode(const std::string& text);
/// Leaves the text as it is.
inline std::string changeUnicode2Str(std::string text) { return text; }

} // namespace game::EncodingTool
