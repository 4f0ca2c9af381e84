/*
 * Converts between UTF-8 text and its encrypted Base64 form. Encrypt goes from UTF-8 to UTF-16LE
 * bytes, fills them up to whole DES blocks, encrypts and encodes; DecryptBytes and Decrypt take
 * the same steps backwards. The key is read from the settings anew for each call.
 */
#include "data/base/EncryptionTool.h"

#include <nettle/base64.h>
#include <nettle/cbc.h>
#include <nettle/des.h>

#include <stdexcept>

#include "engine/core/Strings.h"
#include "shell/base/Settings.h"

namespace {

constexpr size_t kBlock = DES_BLOCK_SIZE;

// Low byte first, whatever the machine's own order: "A" becomes 41 00.
std::string Bytes(std::u16string_view text) {
    std::string bytes;
    bytes.reserve(text.size() * 2);
    for (char16_t c : text) {
        bytes += static_cast<char>(c & 0xff);
        bytes += static_cast<char>(c >> 8);
    }
    return bytes;
}

// Expects an even number of bytes, which DecryptBytes ensures; an odd last one would be dropped.
std::u16string Units(std::string_view bytes) {
    std::u16string text(bytes.size() / 2, u'\0');
    for (size_t i = 0; i < text.size(); i++)
        text[i] = static_cast<char16_t>(static_cast<unsigned char>(bytes[2 * i]) |
                                        static_cast<unsigned char>(bytes[2 * i + 1]) << 8);
    return text;
}

// Good for one text only: the CBC calls overwrite `vector` with the last cipher block as they go.
struct Cipher {
    des_ctx context;
    uint8_t vector[kBlock];
    Cipher() {
        std::string key = Bytes(engine::ToUtf16(EncryptionTool::encryptKey()));
        // Four UTF-16 units make the eight bytes of a block.
        if (key.size() != kBlock)
            throw std::runtime_error("the setting encryptKey must have four characters");
        std::memcpy(vector, key.data(), kBlock);
        des_set_key(&context, vector);
    }
};

}  // namespace

std::string EncryptionTool::encryptKey() { return Settings::Text("encryptKey"); }

std::string EncryptionTool::ToBase64(std::string_view bytes) {
    std::string text(BASE64_ENCODE_RAW_LENGTH(bytes.size()), '\0');
    base64_encode_raw(text.data(), bytes.size(), reinterpret_cast<const uint8_t*>(bytes.data()));
    return text;
}

std::string EncryptionTool::FromBase64(std::string_view text) {
    // An upper bound, cut to the real length below: 12 characters reserve 9 bytes, though 8 may
    // come out.
    std::string bytes(BASE64_DECODE_LENGTH(text.size()), '\0');
    base64_decode_ctx decoder;
    base64_decode_init(&decoder);
    size_t length = bytes.size();
    if (!base64_decode_update(&decoder, &length, reinterpret_cast<uint8_t*>(bytes.data()), text.size(),
                              text.data()) ||
        !base64_decode_final(&decoder))
        throw std::runtime_error("the text is no Base64");
    bytes.resize(length);
    return bytes;
}

std::string EncryptionTool::DecryptBytes(std::string_view base64) {
    std::string bytes = FromBase64(base64);
    auto* data = reinterpret_cast<uint8_t*>(bytes.data());
    size_t length = bytes.size();
    // The fill is read from the last byte, so there must be one.
    if (length == 0 || length % kBlock != 0) throw std::runtime_error("the text is cut short");
    Cipher cipher;
    cbc_decrypt(&cipher.context, reinterpret_cast<nettle_cipher_func*>(des_decrypt), kBlock, cipher.vector,
                length, data, data);
    // The last byte tells how many bytes were added, and they must all hold that same number. As
    // the length is a multiple of eight, an odd fill can't belong to UTF-16 text.
    size_t fill = data[length - 1];
    bool good = fill >= 1 && fill <= kBlock;
    for (size_t i = 0; good && i < fill; i++) good = data[length - 1 - i] == fill;
    if (!good || (length - fill) % 2 != 0) throw std::runtime_error("the text is damaged or has another key");
    bytes.resize(length - fill);
    return bytes;
}

std::string EncryptionTool::Decrypt(std::string_view base64) {
    return engine::ToUtf8(Units(DecryptBytes(base64)));
}

std::string EncryptionTool::Encrypt(std::string_view text) {
    std::string bytes = Bytes(engine::ToUtf16(text));
    // Between 1 and 8, never 0: "abc" has 6 bytes and gets two of value 2, while "abcd" gets a
    // whole block of 8s.
    size_t fill = kBlock - bytes.size() % kBlock;
    bytes.append(fill, static_cast<char>(fill));
    Cipher cipher;
    auto* data = reinterpret_cast<uint8_t*>(bytes.data());
    cbc_encrypt(&cipher.context, reinterpret_cast<nettle_cipher_func*>(des_encrypt), kBlock, cipher.vector,
                bytes.size(), data, data);
    return ToBase64(bytes);
}
