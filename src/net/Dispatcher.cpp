#include "net/Dispatcher.h"

#include "framework/base/Prompts.h"
#include "tables/system/Localization.h"

namespace game {

ResultTexts ResultTexts::ByName() {
    ResultTexts texts;
    texts.byName_ = true;
    return texts;
}

void ResultTexts::Toast(int code, const google::protobuf::EnumDescriptor& codes) const {
    const auto show = [](std::string_view key) {
        // This text has a place for the currency that is short, which the answer does not name.
        if (key == "MONEY_NOT_ENOUGH")
            return prompts::toast(LocalizationManager::GetFormatLocalString(
                key, LocalizationManager::GetLocalString("UI_SOME_CURRENCY")));
        prompts::toast(LocalizationManager::GetFormatLocalString(key));
    };
    if (const auto found = keys_.find(code); found != keys_.end()) return show(found->second);
    if (!byName_ || code == 0) return;
    const auto* member = codes.FindValueByNumber(code);
    show(member ? member->name() : std::to_string(code));
}

} // namespace game
