#pragma once
#include <utility>
#include <vector>

#include "engine/scene/Component.h"
#include "framework/Namespace.h"
#include "ui/kit/RowList.h"

namespace game {

/// How the members of a page tell the packer what they are: each notes a record when it is constructed.
template <class Record>
class Declared {
public:
    /// In the order of the members. A component is made only to see them.
    static std::vector<Record> By(const ComponentType& type) {
        std::vector<Record> records;
        auto* const before = std::exchange(listing_, &records);
        type.Make();
        listing_ = before;
        return records;
    }
    static void Note(const Record& record) {
        if (listing_) listing_->push_back(record);
    }

private:
    static inline std::vector<Record>* listing_ = nullptr;
};

/// What a piece of the kit uses a widget for, so that a stand-in can give it the fitting shape.
struct WidgetRole {
    enum class Kind { Strip, Price, Head, Speech, Unit, Backdrop, Sliding, Tab };

    Kind kind;
    const char* name;
    /// The widget that goes with it; of a tab its panel, if it has one.
    const char* partner = nullptr;
    /// Of a strip: the class of its views, and how large they are made, unless they keep their own size.
    const ComponentType* view = nullptr;
    float viewSize = 0;
    /// Of a tab.
    const char* labelKey = nullptr;
};

/// The lists that a class declares, for the packer to give them and their rows the room they need.
struct DeclaredList {
    std::string name;
    const ComponentType* row;
    RowShape shape;
};
std::vector<DeclaredList> DeclaredLists(const ComponentType& type);

} // namespace game
