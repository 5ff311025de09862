/*
 * Keeps pieces and layouts as text in one map and parses them when they are asked for. Read
 * rewrites the names of pieces to full keys, so that Find, which Expand calls back, needs no
 * folder. All pieces and layouts should be added before the first Expanded: which key a name gets
 * depends on what is in the map, and parsed pieces are kept as first read.
 */
#include "pack/layouts/Layouts.h"

#include "engine/scene/Component.h"
#include "pack/Mentions.h"
#include "pack/layouts/Expand.h"

namespace pack {

using engine::Json;
using engine::files::Path;

void Layouts::AddPieces(const Path& folder, std::string_view text) {
    const Json pieces = engine::ParseJson(text);
    if (!pieces.is_object()) throw std::invalid_argument("an object wanted, with the pieces by their names");
    for (const auto& [name, piece] : pieces.items()) {
        if (!piece.is_object()) throw std::invalid_argument(name + ": a piece is one object");
        // When a piece throws, those before it in the same file stay added.
        if (!written_.try_emplace(folder / name, Written{folder, piece.dump()}).second)
            throw std::invalid_argument(name + ": this folder has a piece of that name already");
    }
}

void Layouts::AddLayout(const Path& folder, const std::string& name, std::string text) {
    if (const auto [other, fresh] = written_.try_emplace(name, Written{folder, std::move(text)}); !fresh)
        throw std::invalid_argument(other->second.folder.string() + " has a layout of that name already");
}

Fingerprint Layouts::InputsOf(const std::string& name) const {
    Fingerprint inputs;
    std::set<std::string> seen;
    AddInputs(name, inputs, seen);
    return inputs;
}

Json Layouts::Expanded(const std::string& name) {
    return Expand(Read(name), [this](const std::string& key) { return Find(key); });
}

void Layouts::AddInputs(const std::string& key, Fingerprint& inputs, std::set<std::string>& seen) const {
    const auto found = written_.find(key);
    // `seen` ends the walk when pieces use each other in a circle, and counts a shared piece once.
    // A name that is not in the map adds nothing.
    if (found == written_.end() || !seen.insert(key).second) return;
    const auto& [folder, text] = found->second;
    // Whether a class has this name counts too, because Read adds a component for it.
    inputs.Add(key).Add(text).Add(engine::ComponentType::Find(key) ? "class" : "");
    // Resolves names as Qualify does, so the fingerprint follows the pieces that the expansion
    // really uses.
    for (const auto used : TextsOfMember(text, "is")) AddInputs(KeyOf(std::string(used), folder), inputs, seen);
}

Json Layouts::Read(const std::string& key) const {
    const auto& [folder, text] = written_.at(key);
    Json node = engine::ParseJson(text);
    if (!node.is_object()) throw std::invalid_argument("a layout is one object");
    Qualify(node, folder);
    // A key with a slash is a piece, which gets none of the defaults of a layout.
    if (key.find('/') != key.npos) return node;

    // emplace leaves a member that is there already, so the layout's own value wins. A component
    // written as null stays null and is dropped in the expansion.
    node.emplace("layer", "UI");
    if (engine::ComponentType::Find(key)) node.emplace(key, Json::object());
    if (key.starts_with("Page_"))
        for (const char* type : {"Canvas", "RayCaster"}) node.emplace(type, Json::object());
    return node;
}

void Layouts::Qualify(Json& json, const Path& folder) const {
    if (!json.is_structured()) return;
    for (Json& item : json) Qualify(item, folder);
    if (const auto is = json.find("is"); is != json.end() && is->is_string()) *is = KeyOf(*is, folder);
}

std::string Layouts::KeyOf(const std::string& name, const Path& folder) const {
    // From "layouts/shop/offers" the name "Row" is tried in that folder, then in "layouts/shop",
    // then in "layouts". A nearer piece hides one of the same name further up.
    for (std::string above = folder; !above.empty(); above.resize(above.find('/') == above.npos ? 0 : above.rfind('/')))
        if (auto key = above + "/" + name; written_.contains(key)) return key;
    const auto ofTheme = std::string(kFolder) + "/" + name;
    // The plain name may still be the key of a layout, which can be embedded like a piece.
    return written_.contains(ofTheme) ? ofTheme : name;
}

const Piece* Layouts::Find(const std::string& key) {
    if (const auto known = pieces_.find(key); known != pieces_.end()) return &known->second;
    // Elements of a std::map stay where they are, so pointers given out earlier survive later
    // insertions.
    return written_.contains(key) ? &pieces_.try_emplace(key, Read(key)).first->second : nullptr;
}

} // namespace pack
