#pragma once
#include <memory>
#include <stdexcept>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

/// A map that keeps the order in which its keys came. Replacing a value keeps its place.
template <class K, class V>
class Dictionary {
public:
    using Entry = std::pair<K, V>;

    Dictionary() = default;
    Dictionary(Dictionary&&) noexcept = default;
    Dictionary& operator=(Dictionary&&) noexcept = default;
    Dictionary(const Dictionary& other) : entries_(other.entries_) { Index(); }
    Dictionary& operator=(const Dictionary& other) { return *this = Dictionary(other); }

    V* Find(const K& key) {
        size_t at = Place(key);
        return at == kNone ? nullptr : &entries_[at].second;
    }
    const V* Find(const K& key) const { return const_cast<Dictionary*>(this)->Find(key); }
    /// An empty value when the key is missing.
    V Get(const K& key) const {
        const V* found = Find(key);
        return found ? *found : V();
    }
    /// Throws std::out_of_range when the key is missing.
    V& At(const K& key) {
        if (V* found = Find(key)) return *found;
        throw std::out_of_range("no such key");
    }
    const V& At(const K& key) const { return const_cast<Dictionary*>(this)->At(key); }
    bool ContainsKey(const K& key) const { return Place(key) != kNone; }
    /// Adds an empty value when the key is missing.
    V& operator[](const K& key) {
        if (V* found = Find(key)) return *found;
        return Append(key, V());
    }
    /// False, and nothing changed, when the key is there already.
    bool Add(K key, V value) {
        if (ContainsKey(key)) return false;
        Append(std::move(key), std::move(value));
        return true;
    }
    bool Remove(const K& key) {
        size_t at = Place(key);
        if (at == kNone) return false;
        entries_.erase(entries_.begin() + static_cast<long>(at));
        Index();
        return true;
    }
    void Clear() {
        entries_.clear();
        places_.reset();
    }
    void Reserve(size_t count) { entries_.reserve(count); }
    int Count() const { return static_cast<int>(entries_.size()); }
    bool empty() const { return entries_.empty(); }
    auto begin() { return entries_.begin(); }
    auto end() { return entries_.end(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

private:
    static constexpr size_t kNone = ~size_t{0};
    static constexpr size_t kIndexed = 16;  ///< up to here a plain search is faster than hashing

    size_t Place(const K& key) const {
        if (places_) {
            auto found = places_->find(key);
            return found == places_->end() ? kNone : found->second;
        }
        for (size_t i = 0; i < entries_.size(); i++)
            if (entries_[i].first == key) return i;
        return kNone;
    }
    V& Append(K key, V value) {
        entries_.emplace_back(std::move(key), std::move(value));
        if (places_)
            places_->emplace(entries_.back().first, entries_.size() - 1);
        else
            Index();
        return entries_.back().second;
    }
    void Index() {
        places_.reset();
        if (entries_.size() <= kIndexed) return;
        places_ = std::make_unique<std::unordered_map<K, size_t>>();
        for (size_t i = 0; i < entries_.size(); i++) places_->emplace(entries_[i].first, i);
    }

    std::vector<Entry> entries_;
    std::unique_ptr<std::unordered_map<K, size_t>> places_;  ///< none while there are few entries
};

}  // namespace engine
