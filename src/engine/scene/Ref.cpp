#include "engine/scene/Ref.h"

#include <vector>

#include "engine/base/Text.h"

namespace engine {
namespace {

/// The generation of each slot. It rises when the object in it retires, which turns all references to it absent.
struct Slots {
    std::vector<std::uint32_t> generations{0};
    std::vector<std::uint32_t> free;
    std::int64_t lastId = 0;
};

// Never destroyed: references in statics may outlive everything else.
Slots& TheSlots() {
    static auto* slots = new Slots;
    return *slots;
}

} // namespace

namespace detail {

bool IsAlive(std::uint32_t slot, std::uint32_t generation) { return TheSlots().generations[slot] == generation; }

void ThrowAbsent(const std::type_info& type) { throw AbsentReference(type); }

} // namespace detail

AbsentReference::AbsentReference(const std::type_info& type)
    : std::logic_error("use of an absent reference to " + PlainName(type)) {}

Object::Object() {
    auto& slots = TheSlots();
    if (slots.free.empty()) {
        slot_ = static_cast<std::uint32_t>(slots.generations.size());
        slots.generations.push_back(1);
    } else {
        slot_ = slots.free.back();
        slots.free.pop_back();
    }
    generation_ = slots.generations[slot_];
    id_ = ++slots.lastId;
}

Object::~Object() {
    Retire();
    TheSlots().free.push_back(slot_);
}

bool Object::Alive() const { return detail::IsAlive(slot_, generation_); }

void Object::Retire() {
    if (Alive()) ++TheSlots().generations[slot_];
}

} // namespace engine
