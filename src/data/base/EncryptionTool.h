// The cipher of the table assets and of values that old versions saved: UTF-16 text, DES in CBC mode, Base64.
#pragma once
#include <string>
#include <string_view>

class EncryptionTool {
public:
    /// Four characters, the setting "encryptKey".
    static std::string encryptKey();
    /// Both throw std::runtime_error when the text is damaged or the key doesn't fit.
    static std::string Decrypt(std::string_view base64);
    static std::string Encrypt(std::string_view text);
    static std::string ToBase64(std::string_view bytes);
    /// Throws std::runtime_error.
    static std::string FromBase64(std::string_view text);
    /// The plain text as UTF-16LE bytes.
    static std::string DecryptBytes(std::string_view base64);
};
