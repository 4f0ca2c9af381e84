/*
 * Keeps the table of generations by which a Ref tells whether its target lives. An object takes a
 * slot and notes its count; Invalidate raises the count, so that noted copies no longer match. The
 * destructor hands the slot on with the raised count, so old Refs stay none when a new object
 * moves in. The Throw functions note the mistake before they throw.
 */
#include "engine/core/Ref.h"

#include <cxxabi.h>

#include <cstdlib>

#include "engine/core/Checked.h"
#include "engine/core/Mistakes.h"

namespace engine {

// Never freed: statics of the game may hold objects until the very end.
std::vector<uint32_t>* Tracked::table_ = new std::vector<uint32_t>();

static std::vector<uint32_t>& FreeSlots() {
    static auto* slots = new std::vector<uint32_t>();
    return *slots;
}

Tracked::Tracked() {
    auto& free = FreeSlots();
    if (free.empty()) {
        slot_ = static_cast<uint32_t>(table_->size());
        table_->push_back(0);
    } else {
        slot_ = free.back();
        free.pop_back();
    }
    generation_ = (*table_)[slot_];
}

void Tracked::Invalidate() {
    // An object ended early comes here again from its destructor; the count then stays as it is.
    if (!Destroyed()) (*table_)[slot_]++;
}

Tracked::~Tracked() {
    Invalidate();
    FreeSlots().push_back(slot_);
}

void ThrowNone(const char* type) {
    NoteMistake();
    // Gives null for a name it cannot read, and then the raw one is used. The buffer comes from
    // malloc, hence std::free.
    char* name = abi::__cxa_demangle(type, nullptr, nullptr, nullptr);
    std::string text = "used a " + std::string(name ? name : type) + " that is none";
    std::free(name);
    throw NoneError(text);
}

void ThrowOutside(long long index, size_t count) {
    NoteMistake();
    throw std::out_of_range("asked for entry " + std::to_string(index) + " of " + std::to_string(count));
}

void ThrowDivisionByZero() {
    NoteMistake();
    throw std::domain_error("divided by zero");
}

}  // namespace engine
