/*
 * Fills pieces with values and repeats children. Piece::Apply puts the values of a use into a copy
 * of the body and lays the rest of the use over it, while CopiesOf does the same for each item of
 * an "each". Both go through Substitute, which leaves unknown "$" names standing, so that a later
 * step can fill them. Conditions are judged by TakeConditions only after substitution, since they
 * may themselves be "$" values.
 */
#include "pack/layouts/Piece.h"

#include "pack/layouts/Placing.h"

namespace pack {

using engine::Json;

namespace {

bool IsCondition(std::string_view member) { return member == "if" || member == "unless"; }

/// The name that follows the "$" at this place.
std::string NameAfter(std::string_view text, size_t dollar) {
    // The name ends at the first character that is no letter or digit: "$count/5" asks for
    // "count".
    const auto rest = text.substr(dollar + 1);
    return {rest.begin(), std::ranges::find_if_not(rest, [](unsigned char c) { return std::isalnum(c); })};
}

/// The value that a text stands for as a whole, if it does.
const Json* ValueFor(const Json& json, const Json& values) {
    if (!json.is_string()) return nullptr;
    const auto& text = json.get_ref<const std::string&>();
    // The value keeps its type here: "$size" with a size of 12 becomes the number 12, not a text.
    const auto found = text.starts_with('$') ? values.find(text.substr(1)) : values.end();
    return found == values.end() ? nullptr : &*found;
}

/// Becomes null when one of the values is.
Json Interpolated(std::string text, const Json& values) {
    // With n as 2 and no value for max, "Slot $n of $max" becomes "Slot 2 of $max". The search
    // goes on behind the inserted text, so a "$" within a value is not replaced again.
    for (size_t at = text.find('$'); at != text.npos; at = text.find('$', at)) {
        const auto name = NameAfter(text, at);
        const auto value = values.find(name);
        if (value == values.end()) {
            ++at;
            continue;
        }
        if (value->is_null()) return nullptr;
        const auto written = value->is_string() ? value->get<std::string>() : value->dump();
        text.replace(at, name.size() + 1, written);
        at += written.size();
    }
    return text;
}

void SubstituteInList(Json& list, const Json& values) {
    Json result = Json::array();
    for (Json& element : list) {
        // A list is spliced in instead of nested: "a", "$rest" with a rest of "b", "c" gives three
        // elements. The "$children" of a piece are filled in this way.
        if (const Json* value = ValueFor(element, values); value && value->is_array()) {
            result.insert(result.end(), value->begin(), value->end());
        } else {
            Substitute(element, values);
            result.push_back(std::move(element));
        }
    }
    list = std::move(result);
}

void SubstituteInObject(Json& object, const Json& values) {
    // A repetition has counters of its own.
    Json inner;
    // Only the "each" itself may use the counters of the outer repetition. For the other members
    // they are taken away, so that "$i" and "$n" stay until CopiesOf repeats this object.
    if (object.contains("each") && values.contains("i")) {
        Substitute(object.at("each"), values);
        inner = values;
        for (const char* counter : {"i", "n", "item"}) inner.erase(counter);
    }
    for (auto member = object.begin(); member != object.end();) {
        const bool wasNull = member->is_null();
        Substitute(*member, inner.is_null() ? values : inner);
        // A member that becomes null through a value disappears, as if it had not been written. A
        // null written by hand stays, since it can switch off a component, and so does a null
        // condition, which counts as not holding.
        if (member->is_null() && !wasNull && !IsCondition(member.key()))
            member = object.erase(member);
        else
            ++member;
    }
}

/// Children and components are added to those that are there, and so are the fields of a component.
void LayOver(Json& node, Json over) {
    // With {"Image": {"color": "red"}} over an image that has a sprite, the sprite stays and the
    // colour changes. A null replaces the whole component.
    for (auto& [member, value] : over.items()) {
        Json& own = node[member];
        if ((member == "children" || member == "components" || member == "meant") && own.is_array() && value.is_array())
            own.insert(own.end(), value.begin(), value.end());
        else if (NamesComponent(member) && own.is_object() && value.is_object())
            own.update(value);
        else
            own = std::move(value);
    }
}

} // namespace

Piece::Piece(Json definition) : body_(std::move(definition)), parameters_(Json::object()) {
    if (!body_.is_object()) throw std::invalid_argument("a piece is one object");
    // The members of "with" are the parameters, and their values are the defaults.
    if (body_.contains("with")) parameters_.update(body_.at("with"));
    body_.erase("with");
    // Children of a use go where the body says "$children", or nowhere if the use has none. In a
    // body without it, LayOver appends them.
    if (body_.dump().find(R"("$children")") != std::string::npos) parameters_["children"] = Json::array();
}

Json Piece::Apply(Json use) const {
    // Removed first, so that an "is" in the result can only be that of the body, which Expander
    // applies next.
    use.erase("is");
    placing::SpellOut(use);
    Json values = parameters_;
    for (auto& [name, value] : values.items()) {
        if (!use.contains(name)) continue;
        // Parameters are taken out of the use, or LayOver would write them onto the node as well.
        value = std::move(use.at(name));
        use.erase(name);
    }
    Json node = body_;
    Substitute(node, values);
    placing::SpellOut(node);
    placing::GiveWay(node, use);
    // Laid over after the substitution, so the piece's values do not replace a "$" in the rest of
    // the use.
    LayOver(node, std::move(use));
    return node;
}

void Substitute(Json& json, const Json& values) {
    if (json.is_array())
        SubstituteInList(json, values);
    else if (json.is_object())
        SubstituteInObject(json, values);
    else if (const Json* value = ValueFor(json, values))
        json = *value;
    else if (json.is_string() && json.get_ref<const std::string&>().find('$') != std::string::npos)
        json = Interpolated(json.get<std::string>(), values);
}

std::vector<Json> CopiesOf(Json child) {
    if (!child.is_object()) throw std::invalid_argument("only objects can be children, found " + child.dump());
    std::vector<Json> copies;
    if (!child.contains("each")) {
        if (TakeConditions(child)) copies.push_back(std::move(child));
        return copies;
    }
    const Json each = std::move(child.at("each"));
    child.erase("each");
    // Negative numbers and fractions are refused, and so is a "$" name that found no value. A
    // count of 0 gives no copies.
    if (!each.is_array() && !each.is_number_unsigned()) throw std::invalid_argument("each: a count or a list wanted");
    const size_t count = each.is_array() ? each.size() : each.get<size_t>();
    for (size_t index = 0; index < count; ++index) {
        const Json item = each.is_array() ? each.at(index) : Json();
        Json copy = child;
        // Done before Substitute, so the fields of an item may use "$i" and "$n" too.
        if (item.is_object()) LayOver(copy, item);
        // For the list "a", "b", a name "Tab$n" and a text "$item" give "Tab1" with "a" and "Tab2"
        // with "b". With a count or an object as the item, "$item" is null, so members that use it
        // vanish.
        Substitute(copy, {{"i", index}, {"n", index + 1}, {"item", item.is_object() ? Json() : item}});
        if (TakeConditions(copy)) copies.push_back(std::move(copy));
    }
    return copies;
}

bool TakeConditions(Json& object) {
    // Only null and false fail to hold; 0 and an empty text count as true.
    const auto holds = [&](const char* member) { return !object.at(member).is_null() && object.at(member) != false; };
    // A missing condition does not hinder, and when both are there both must agree.
    const bool wanted = (!object.contains("if") || holds("if")) && (!object.contains("unless") || !holds("unless"));
    object.erase("if");
    object.erase("unless");
    return wanted;
}

bool NamesComponent(std::string_view member) {
    return !member.empty() && std::isupper(static_cast<unsigned char>(member.front()));
}

} // namespace pack
