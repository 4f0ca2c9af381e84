/*
 * Turns a password into one printable text and back, with AES-256 in GCM mode. Sealing enciphers a
 * copy under a fresh nonce and writes mark, nonce, tag and ciphertext in that order; opening cuts
 * them apart by their fixed lengths. Both directions share one cipher routine and one key file,
 * which is made when first needed.
 */
#include "chat/account/PasswordVault.h"

#include <fcntl.h>
#include <nettle/base16.h>
#include <nettle/gcm.h>
#include <nettle/memops.h>
#include <sys/random.h>
#include <unistd.h>

#include "engine/storage/Files.h"

// No password starts so: they hold letters and digits only.
constexpr std::string_view kMark = "sealed:";

static uint8_t* BytesOf(std::string& text) { return reinterpret_cast<uint8_t*>(text.data()); }

static std::string RandomBytes(size_t count) {
    std::string bytes(count, '\0');
    if (getrandom(bytes.data(), count, 0) != static_cast<ssize_t>(count))
        throw std::runtime_error("no random bytes");
    return bytes;
}

/// Turns the text over, in place; gives the tag that vouches for it.
static std::string Cipher(std::string key, std::string nonce, std::string& text, bool seal) {
    gcm_aes256_ctx cipher;
    gcm_aes256_set_key(&cipher, BytesOf(key));
    gcm_aes256_set_iv(&cipher, nonce.size(), BytesOf(nonce));
    (seal ? gcm_aes256_encrypt : gcm_aes256_decrypt)(&cipher, text.size(), BytesOf(text), BytesOf(text));
    std::string tag(GCM_DIGEST_SIZE, '\0');
    // GCM computes the tag over the ciphertext, so both directions get the same tag from the same
    // key and nonce.
    gcm_aes256_digest(&cipher, tag.size(), BytesOf(tag));
    return tag;
}

std::string PasswordVault::Key() const {
    std::string key;
    if (Files::Read(keyFile_, key) && key.size() == AES256_KEY_SIZE) return key;
    key = RandomBytes(AES256_KEY_SIZE);
    const int file = ::open(keyFile_.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    // A key counts only once it is whole and flushed; otherwise a password might be sealed with a
    // key that doesn't last.
    const bool written =
        file >= 0 && ::write(file, key.data(), key.size()) == AES256_KEY_SIZE && ::fsync(file) == 0;
    if (file >= 0) ::close(file);
    if (!written) throw std::runtime_error("can't write " + keyFile_);
    Files::GiveToOwnerOf(keyFile_.substr(0, keyFile_.rfind('/')), keyFile_);
    return key;
}

std::string PasswordVault::Seal(const std::string& password) const {
    std::string text = password;
    const std::string nonce = RandomBytes(GCM_IV_SIZE), tag = Cipher(Key(), nonce, text, true);
    return std::string(kMark) + ToHex(nonce + tag + text);
}

std::string PasswordVault::Open(const std::string& stored) const {
    if (!stored.starts_with(kMark)) return stored;
    std::string bytes(stored.size(), '\0');
    size_t count = 0;
    base16_decode_ctx hex;
    base16_decode_init(&hex);
    // Nonce and tag take 12 and 16 bytes, so anything under 28 is refused; an empty password seals
    // to exactly 28 and still opens.
    if (!base16_decode_update(&hex, &count, BytesOf(bytes), stored.size() - kMark.size(),
                              &stored[kMark.size()]) ||
        count < GCM_IV_SIZE + GCM_DIGEST_SIZE)
        return "";
    bytes.resize(count);
    std::string text = bytes.substr(GCM_IV_SIZE + GCM_DIGEST_SIZE);
    const std::string tag = Cipher(Key(), bytes.substr(0, GCM_IV_SIZE), text, false);
    // The deciphered text is handed out only if the tag matches.
    return memeql_sec(tag.data(), &bytes[GCM_IV_SIZE], tag.size()) ? text : "";
}
