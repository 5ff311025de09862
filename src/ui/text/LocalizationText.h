#pragma once
#include <string>

#include "engine/ui/Text.h"
#include "tables/system/Localization.h"

namespace game {

/// Both leave alone a widget that is absent.
namespace LocalizationManager {

void SetTextDesc(Ref<Text> widget, std::string_view key);

/// With the values in the places of {0}, {1} and so on. Unlike in GetFormatLocalString, "@" and \t stay as they are.
template <std::convertible_to<FormatValue>... Values>
void SetFormatTextDesc(Ref<Text> widget, std::string_view key, const Values&... values) {
    if (widget) widget->SetText(Format(GetLocalString(key), values...));
}

} // namespace LocalizationManager

/// Fills in a text that a template fixes, before its first frame:
///
///     "components": [{"type": "Text"}, {"type": "LocalizationText", "key": "UI_OK"}]
class LocalizationText final : public Component {
public:
    /// Without one the text stays as it is.
    std::string key;
    /// It is one of the early texts, which are there before the tables.
    bool beforeUpdate = false;
    /// That of its own node, unless another is named.
    Ref<Text> text;

    void OnWake() override;
    void OnStart() override;
    static void Describe(Fields& fields);
};

} // namespace game
