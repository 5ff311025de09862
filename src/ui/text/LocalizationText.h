#pragma once
#include <string>

#include "engine/ui/Text.h"
#include "tables/system/Localization.h"

namespace game {

namespace LocalizationManager {

/// Shows the text with this key. Does nothing when the widget is absent.
void SetTextDesc(Ref<Text> widget, std::string_view key);

/// Puts the values in the places of {0}, {1} and so on. Unlike in GetFormatLocalString, "@" and \t stay as they are.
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
    /// The key of the text. When it is empty the text stays as it is.
    std::string key;
    /// Whether it is one of the early texts, which are there before the tables.
    bool beforeUpdate = false;
    /// The widget that shows it. When the template names none, it is the text on the same node.
    Ref<Text> text;

    void OnWake() override;
    void OnStart() override;
    static void Describe(Fields& fields);
};

} // namespace game
