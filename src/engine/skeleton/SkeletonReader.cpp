/*
 * Turns the JSON of a skeleton into SkeletonData and registers itself for that kind of asset. Read
 * fills one object in a fixed order, bones, slots, skins, animations, because later parts look up
 * names in the earlier ones and keep indices or copies of what they find. An unknown bone or slot
 * throws and ends the reading, while a picture that is not found is only logged and left empty.
 */
#include <stdexcept>

#include "engine/assets/AssetReader.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/skeleton/SkeletonData.h"

namespace engine {
namespace {

using Data = SkeletonData;

/// Reads one skeleton. What does not fit throws, with the place where it stands.
class SkeletonReader {
public:
    explicit SkeletonReader(const AssetSource& source) : source_(source) {}

    std::shared_ptr<Data> Read() {
        const Json json = ParseJson(source_.bytes);
        AllowMembers(json, {"size", "bones", "slots", "skins", "animations"});
        data_->size = MemberOf(json, "size", data_->size);
        // Each bone is added before the next is read, so a parent can only be found among those
        // above. This gives the order that SkeletonPose::Settle relies on.
        for (const Json& bone : List(json, "bones")) data_->bones.push_back(ReadBone(bone));
        if (data_->bones.empty()) throw std::invalid_argument("a skeleton needs a bone");
        for (const Json& slot : List(json, "slots")) data_->slots.push_back(ReadSlot(slot));
        for (const auto& [name, skin] : Members(json, "skins")) data_->skins.push_back(ReadSkin(name, skin));
        for (const auto& [name, animation] : Members(json, "animations"))
            data_->animations.push_back(ReadAnimation(name, animation));
        // Gives the object away, so a reader serves for one call of Read.
        return std::move(data_);
    }

private:
    /// An empty one when it is missing.
    static const Json& Member(const Json& json, const char* name, Json::value_t type) {
        // Static, because a reference to it is returned. It is null, and a loop over null JSON
        // runs zero times, so callers can treat a missing list as an empty one.
        static const Json nothing;
        const auto found = json.find(name);
        if (found == json.end()) return nothing;
        if (found->type() != type) throw std::invalid_argument(fmt::format("{} is of the wrong kind", name));
        return *found;
    }
    static const Json& List(const Json& json, const char* name) { return Member(json, name, Json::value_t::array); }
    static const Json::object_t& Members(const Json& json, const char* name) {
        static const Json::object_t none;
        // A null member has no object to refer to and get_ref would throw, hence the separate
        // empty one.
        const Json& member = Member(json, name, Json::value_t::object);
        return member.is_null() ? none : member.get_ref<const Json::object_t&>();
    }

    Data::Place ReadPlace(const Json& json) const {
        Data::Place place;
        place.at = MemberOf(json, "at", place.at);
        place.rot = MemberOf(json, "rot", place.rot);
        // On a const object the [] operator needs the key to exist, so contains is asked first.
        if (json.contains("scale")) place.scale = ReadScale(json["scale"]);
        return place;
    }

    static Vec2 ReadScale(const Json& json) {
        // One number scales both axes alike: 1.5 becomes (1.5, 1.5).
        if (json.is_number()) return Vec2{1, 1} * ValueOf<float>(json);
        return ValueOf<Vec2>(json);
    }

    Data::Bone ReadBone(const Json& json) const {
        AllowMembers(json, {"name", "parent", "at", "rot", "scale"});
        Data::Bone bone{ValueOf<std::string>(json.at("name")), -1, ReadPlace(json)};
        // The bone itself is not in the list yet, so this finds only earlier ones, and a bone that
        // names itself as parent fails in BoneIndex.
        if (data_->FindBone(bone.name) >= 0) throw std::invalid_argument("two bones named " + bone.name);
        if (json.contains("parent")) bone.parent = BoneIndex(ValueOf<std::string>(json["parent"]));
        return bone;
    }

    int BoneIndex(const std::string& name) const {
        const int index = data_->FindBone(name);
        if (index < 0) throw std::invalid_argument("no bone above is named " + name);
        return index;
    }

    int SlotIndex(const std::string& name) const {
        const int index = data_->FindSlot(name);
        if (index < 0) throw std::invalid_argument("no slot is named " + name);
        return index;
    }

    Data::Slot ReadSlot(const Json& json) const {
        AllowMembers(json, {"name", "bone", "picture", "at", "rot", "scale", "color", "box"});
        Data::Slot slot{
            ValueOf<std::string>(json.at("name")), BoneIndex(ValueOf<std::string>(json.at("bone"))), {}, {}};
        if (data_->FindSlot(slot.name) >= 0) throw std::invalid_argument("two slots named " + slot.name);
        // Starts from an empty piece, so a slot without a picture keeps null there.
        slot.piece = ReadPiece(json, {});
        slot.box = MemberOf(json, "box", slot.box);
        return slot;
    }

    /// What is not said stays as in the piece that it replaces.
    Data::Piece ReadPiece(const Json& json, Data::Piece piece) const {
        // The short form changes the picture alone; place and colour stay those of the piece
        // passed in.
        if (json.is_string()) {
            piece.picture = FindPicture(json);
            return piece;
        }
        if (json.contains("picture")) piece.picture = FindPicture(json["picture"]);
        // Any one of the three replaces the whole place. A skin that gives only "at" gets angle 0
        // and scale 1, not those of the slot.
        if (json.contains("at") || json.contains("rot") || json.contains("scale")) {
            const auto place = ReadPlace(json);
            piece.place = Affine::Of(place.at, place.rot, place.scale);
        }
        piece.color = MemberOf(json, "color", piece.color);
        return piece;
    }

    /// A missing picture leaves the rest of the figure standing.
    std::shared_ptr<const Sprite> FindPicture(const Json& json) const {
        const auto name = ValueOf<std::string>(json);
        // An empty name is a wish to show nothing, so it gives null without a warning.
        if (name.empty()) return nullptr;
        auto sprite = std::dynamic_pointer_cast<const Sprite>(source_.find(AssetKind::Sprite, name));
        if (!sprite) log::Warning("skeleton {}: no picture {}", source_.name, name);
        return sprite;
    }

    Data::Skin ReadSkin(const std::string& name, const Json& json) const {
        Data::Skin skin{name, {}};
        // Begins with a copy of each slot's piece, so that unnamed slots keep their looks and an
        // index into the slots also fits the pieces. The slots must all have been read by now.
        for (const auto& slot : data_->slots) skin.pieces.push_back(slot.piece);
        for (const auto& [slot, piece] : json.items()) {
            if (piece.is_object()) AllowMembers(piece, {"picture", "at", "rot", "scale", "color"});
            auto& own = skin.pieces[static_cast<size_t>(SlotIndex(slot))];
            own = ReadPiece(piece, own);
        }
        return skin;
    }

    Data::Animation ReadAnimation(const std::string& name, const Json& json) const {
        AllowMembers(json, {"blend", "length", "events", "bones", "slots"});
        Data::Animation animation;
        animation.name = name;
        animation.blend = MemberOf(json, "blend", animation.blend);
        for (const Json& event : List(json, "events"))
            animation.events.push_back({std::max(0.f, ValueOf<float>(event.at(0))), ValueOf<std::string>(event.at(1))});
        // Sorted by time, as Animation::events promises. Being stable, it keeps events of the same
        // time in the order in which they were written.
        std::ranges::stable_sort(animation.events, {}, &Data::Event::time);

        // Settled before the lines are read, since each KeyLine is given the length. Without
        // "length", keys up to 0.8 and an event at 0.3 give 0.8.
        animation.length = std::max(0.f, MemberOf(json, "length", LastTime(json)));

        for (const auto& [bone, lines] : Members(json, "bones")) {
            AllowMembers(lines, {"at", "scale", "rot"});
            animation.bones.push_back({BoneIndex(bone), ReadLine<Vec2>(lines, "at", animation.length),
                                       ReadLine<Vec2>(lines, "scale", animation.length),
                                       ReadLine<float>(lines, "rot", animation.length)});
        }
        for (const auto& [slot, lines] : Members(json, "slots")) {
            AllowMembers(lines, {"color", "picture"});
            animation.slots.push_back(
                {SlotIndex(slot), ReadLine<Color>(lines, "color", animation.length), ReadPictures(lines)});
        }
        return animation;
    }

    static float LastTime(const Json& json) {
        // Starting from 0 means that an animation without keys or events has length 0, and that
        // negative times never count.
        float last = 0;
        for (const Json& event : List(json, "events")) last = std::max(last, ValueOf<float>(event.at(0)));
        for (const char* part : {"bones", "slots"})
            for (const auto& [name, lines] : Members(json, part))
                for (const auto& [value, keys] : lines.items())
                    for (const Json& key : keys) last = std::max(last, ValueOf<float>(key.at(0)));
        return last;
    }

    template <class T>
    static KeyLine<T> ReadLine(const Json& lines, const char* name, float length) {
        const Json& list = List(lines, name);
        if (list.is_null()) return {};
        // "at" and "scale" are both Vec2 and differ only by name here; just the latter also takes
        // a single number as its value.
        auto keys = ReadKeys<T>(list, [&](const Json& value) {
            if constexpr (std::is_same_v<T, Vec2>)
                if (std::string_view(name) == "scale") return ReadScale(value);
            return ValueOf<T>(value);
        });
        return {std::move(keys), length};
    }

    std::vector<Data::PictureKey> ReadPictures(const Json& lines) const {
        std::vector<Data::PictureKey> keys;
        for (const Json& json : List(lines, "picture")) {
            auto& key = keys.emplace_back(ValueOf<float>(json.at(0)));
            // Null leaves the optional unset, which hands the choice back to the slot or skin. An
            // empty text sets it to a null sprite, which shows nothing.
            if (!json.at(1).is_null()) key.picture = FindPicture(json[1]);
        }
        // SkeletonPose::Lay lets the last fitting key win, so the order must follow time; of two
        // keys at one time, the one written later counts.
        std::ranges::stable_sort(keys, {}, &Data::PictureKey::time);
        return keys;
    }

    // Only a reference, so the source must outlive the reader.
    const AssetSource& source_;
    std::shared_ptr<Data> data_ = std::make_shared<Data>();
};

// The constant exists so that the registration runs when the program's static objects are set up.
// Each call makes a fresh reader.
[[maybe_unused]] const bool kSkeletonReader =
    RegisterAssetReader(AssetKind::Skeleton, [](const AssetSource& source) { return SkeletonReader(source).Read(); });

} // namespace
} // namespace engine
