#include "roles/model/GrainPrintDispatcher.h"

#include "cards/model/CardManager.h"
#include "framework/base/AtStart.h"
#include "proto/grain_prints.pb.h"
#include "roles/model/BackpackManager.h"
#include "tables/fights/Stage.h"
#include "tables/system/Localization.h"

namespace game {
namespace {

const AtStart kJoinGrainPrints([] { GrainPrintDispatcher::Join(DispatcherOrder::GrainPrint); });

} // namespace

std::string ElementText(const GrainPrint& print) {
    const auto* element = AtkElementCSVData::Instance().Lookup(print.Element);
    return element ? LocalizationManager::GetFormatLocalString("GRAIN_PRINT_ELEMENT", element->Desc.Text()) : "";
}

void GrainPrintDispatcher::Regist() {
    Push<pb::S2CNotifyGPLevelExpChange>(&BackpackManager::GrainPrintLevelUp);
    Push<pb::S2CNotifyGPStarChange>(&BackpackManager::GrainPrintStarUp);
    AnyAnswer<pb::ResInalyGrainPrint>(&GrainPrintDispatcher::OnInlaid);
    Answer<pb::ResUnloadGrainPrint>(&CardManager::UnInlayGrainPrint, ResultTexts::ByName());
    Answer<pb::ResLevelUpGrainPrint>(ResultTexts::ByName());
    Answer<pb::ResStarUpGrainPrint>(ResultTexts::ByName());
    Answer<pb::ResGrainPrintBind>(&BackpackManager::GrainPrintBind, ResultTexts::ByName());
}

void GrainPrintDispatcher::SendInalyGrainPrint(std::int64_t cardUid, std::int64_t itemUid, int position) {
    inlaidUid_ = itemUid;
    Send<pb::ReqInalyGrainPrint>([&](auto& m) {
        m.set_card_uid(cardUid);
        m.set_item_uid(itemUid);
        m.set_position(position);
    });
}

void GrainPrintDispatcher::SendUnloadGrainPrint(std::int64_t cardUid, int position) {
    Send<pb::ReqUnloadGrainPrint>([&](auto& m) {
        m.set_card_uid(cardUid);
        m.set_position(position);
    });
}

void GrainPrintDispatcher::SendLevelUpGrainPrint(std::int64_t itemUid, const std::vector<std::int64_t>& materials) {
    Send<pb::ReqLevelUpGrainPrint>([&](auto& m) {
        m.set_item_uid(itemUid);
        m.mutable_materials()->Add(materials.begin(), materials.end());
    });
}

void GrainPrintDispatcher::SendGrainPrintStarUp(std::int64_t itemUid, const std::vector<std::int64_t>& materials) {
    Send<pb::ReqStarUpGrainPrint>([&](auto& m) {
        m.set_item_uid(itemUid);
        m.mutable_materials()->Add(materials.begin(), materials.end());
    });
}

void GrainPrintDispatcher::SendBind(std::int64_t itemUid, bool bind) {
    Send<pb::ReqGrainPrintBind>([&](auto& m) {
        m.set_item_uid(itemUid);
        m.set_bind(bind);
    });
}

void GrainPrintDispatcher::OnInlaid(const pb::ResInalyGrainPrint& answer) {
    if (answer.result() == pb::ResInalyGrainPrint::SUCCESS) return CardManager::Instance().InlayGrainPrint(answer);
    const auto print = BackpackManager::Instance().GetGrainPrint(inlaidUid_);
    const std::string element = print ? ElementText(*print) : "";
    if (answer.result() == pb::ResInalyGrainPrint::GRAIN_PRINT_NOT_MATCH && !element.empty())
        prompts::toast(element);
    else
        ResultTexts::ByName().Toast(answer);
}

} // namespace game
