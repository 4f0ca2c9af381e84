// Keeps passwords unreadable at rest: AES-GCM, with a key in a file that only the user can read.
#pragma once
#include <string>

class PasswordVault {
public:
    explicit PasswordVault(std::string keyFile) : keyFile_(std::move(keyFile)) {}
    /// Throws when there is no key and none can be made.
    std::string Seal(const std::string& password) const;
    /// A text that was never sealed comes back as it is; one that this key doesn't open gives "".
    std::string Open(const std::string& stored) const;

private:
    std::string Key() const;
    std::string keyFile_;
};
