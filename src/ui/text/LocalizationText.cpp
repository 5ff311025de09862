/*
 * Puts localized strings into text widgets, either on request or, for the component, once in
 * OnStart with the key that its template holds.
 */
#include "ui/text/LocalizationText.h"

#include "startup/update/LocalTextAsset.h"

namespace game {

ENGINE_COMPONENT(LocalizationText);

void LocalizationManager::SetTextDesc(Ref<Text> widget, std::string_view key) {
    if (widget) widget->SetText(GetLocalString(key));
}

void LocalizationText::OnWake() {
    // A node without a Text gets one here, so OnStart has a widget to fill.
    if (!text) text = Owner().GetOrAdd<Text>();
}

void LocalizationText::OnStart() {
    if (key.empty() || !text) return;
    text->SetText(beforeUpdate ? EarlyText(key) : LocalizationManager::GetLocalString(key));
}

void LocalizationText::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add("key", &LocalizationText::key)
        .Add("beforeUpdate", &LocalizationText::beforeUpdate)
        .Add("text", &LocalizationText::text);
}

} // namespace game
