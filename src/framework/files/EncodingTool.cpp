/*
 * Turns bytes into Base64 and back, runs single DES over them, and keeps one code for the whole
 * program from which the GUID pair takes vector and key. Encrypting goes through Des and then
 * ToBase64; decrypting takes the opposite way and ends in GetString, so its result is valid UTF-8.
 * SetEncryptCode has to come first: while the code is empty, GUIDEncryptString throws for a text
 * that isn't empty.
 */
#include "framework/files/EncodingTool.h"

#include <openssl/evp.h>

#include "engine/base/Text.h"
#include "engine/net/Http.h"
#include "framework/base/Singleton.h"

namespace game::EncodingTool {
namespace {

constexpr size_t kBlock = 8;

struct Settings {
    std::string code;
};

const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Room(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
int Size(std::string_view text) { return static_cast<int>(text.size()); }

std::string ToBase64(std::string_view bytes) {
    // Three bytes become four letters, rounded up: 10 bytes give (10 + 2) / 3 * 4 = 16.
    // EVP_EncodeBlock also writes a closing zero, hence the one byte more; the length it returns
    // leaves that zero out, so resize cuts it off.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(EVP_EncodeBlock(Room(text), Bytes(bytes), Size(bytes)));
    return text;
}

std::string FromBase64(std::string_view text) {
    const std::unique_ptr<EVP_ENCODE_CTX, decltype(&EVP_ENCODE_CTX_free)> context(EVP_ENCODE_CTX_new(),
                                                                                  &EVP_ENCODE_CTX_free);
    std::string bytes(text.size(), '\0');
    int length = 0, rest = 0;
    EVP_DecodeInit(context.get());
    if (EVP_DecodeUpdate(context.get(), Room(bytes), &length, Bytes(text), Size(text)) < 0 ||
        EVP_DecodeFinal(context.get(), Room(bytes) + length, &rest) < 0)
        throw std::invalid_argument("the text is no Base64");
    bytes.resize(length + rest);
    return bytes;
}

enum class Way { Decrypt, Encrypt };

std::string Des(Way way, std::string_view input, std::string_view vector, std::string_view key) {
    // Checked before OpenSSL reads 8 bytes of the vector through a bare pointer, which carries no
    // length.
    if (vector.size() < kBlock || key.size() < kBlock) {
        if (input.empty()) return {};
        throw std::invalid_argument("DES needs a key and a vector of 8 bytes");
    }
    // Triple DES with three equal keys is single DES, which the library no longer offers by itself.
    const auto keys = fmt::format("{0}{0}{0}", key.substr(0, kBlock));
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(),
                                                                                  &EVP_CIPHER_CTX_free);
    // Padding adds 1 to 8 bytes when encrypting: 10 bytes become 16, and 16 become 24. One block
    // more than the input is therefore enough.
    std::string output(input.size() + kBlock, '\0');
    int length = 0, rest = 0;
    if (!EVP_CipherInit_ex(context.get(), EVP_des_ede3_cbc(), nullptr, Bytes(keys), Bytes(vector),
                           way == Way::Encrypt) ||
        !EVP_CipherUpdate(context.get(), Room(output), &length, Bytes(input), Size(input)) ||
        !EVP_CipherFinal_ex(context.get(), Room(output) + length, &rest))
        throw std::runtime_error("DES failed: the key is wrong or the data are damaged");
    output.resize(length + rest);
    return output;
}

std::string_view KeyOfCode() { return utf8::Part(ENCRYPT_CODE(), 9, kBlock); }

} // namespace

// ReEncoderData returns a reference to the parameter, so without the move the result would be
// copied.
std::string EncoderData(std::string data, std::string_view key) { return std::move(ReEncoderData(data, key)); }

std::string& ReEncoderData(std::string& data, std::string_view key) {
    for (size_t i = 0; !key.empty() && i < data.size(); ++i) data[i] ^= key[i % key.size()];
    return data;
}

std::string GetString(std::string_view data, size_t index, size_t count) {
    // Index and count are bytes, not characters. A cut through the middle of a character leaves a
    // broken piece.
    return utf8::Encode(utf8::Decode(data.substr(index, count)));
}

std::string GetByteData(std::int32_t number) {
    std::string bytes;
    for (int shift = 0; shift < 32; shift += 8) bytes += static_cast<char>(number >> shift);
    return bytes;
}

std::int32_t GetInt(std::string_view bytes) {
    std::int32_t number = 0;
    // The cast to unsigned keeps a byte such as 0xFF from becoming -1, whose sign bits would
    // overwrite the higher bytes.
    for (int i = 0; i < 4; ++i) number |= static_cast<unsigned char>(bytes.at(i)) << (8 * i);
    return number;
}

std::array<int, 2> getZhAndEnCharNum(std::string_view text) {
    int wide = 0, plain = 0;
    // A letter above 0xFFFF takes two units in UTF-16. One ASCII letter, one "é" and one emoji
    // beyond 16 bits give {3, 1}.
    for (const char32_t letter : utf8::Decode(text)) (letter < 0x80 ? plain : wide) += letter > 0xFFFF ? 2 : 1;
    return {wide, plain};
}

std::string EncryptDES(std::string_view text, std::string_view vector, std::string_view key) {
    return ToBase64(Des(Way::Encrypt, text, vector, key));
}

std::string DecryptDES(std::string_view base64, std::string_view vector, std::string_view key) {
    // GetString replaces broken UTF-8, so only texts survive the round trip, not arbitrary bytes.
    return base64.empty() ? "" : GetString(Des(Way::Decrypt, FromBase64(base64), vector, key));
}

void SetEncryptCode(std::string code) { Singleton<Settings>::Instance().code = std::move(code); }

const std::string& ENCRYPT_CODE() { return Singleton<Settings>::Instance().code; }

std::string GUIDEncryptString(std::string_view text) { return EncryptDES(text, ENCRYPT_CODE(), KeyOfCode()); }

std::string GUIDDecncryptString(std::string_view base64) { return DecryptDES(base64, ENCRYPT_CODE(), KeyOfCode()); }

std::string changeStr2Unicode(const std::string& text) { return FormEncoded(text); }

} // namespace game::EncodingTool
