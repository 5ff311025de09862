// Filling bag, card box and mailbox at the log-in, from the bytes of the messages to the power of every card. 1,000
// cards, 3,000 items and 200 mails are to take less than 30 ms, and ten times as many at most twelve times as long.
#include <benchmark/benchmark.h>

#include "SampleGame.h"
#include "cards/model/CardManager.h"
#include "proto/cards.pb.h"
#include "proto/items.pb.h"
#include "proto/mail.pb.h"
#include "roles/model/BackpackManager.h"
#include "social/model/MailManager.h"
#include "tables/cards/GrainPrint.h"
#include "tables/items/Equip.h"
#include "tables/items/Item.h"

namespace game {
namespace {

constexpr int kItemsPerCard = 3, kCardsPerMail = 5;

/// Grain prints, equipment and plain items in turn.
std::string BagBytes(int count) {
    const auto any = [](const auto& table, int uid) { return table.mDataInfoList()[uid / 3 % table.RowCount()].ID; };
    pb::S2CNotifyItemInit init;
    for (int uid = 1; uid <= count; ++uid) {
        auto& item = *init.add_info();
        item.set_uid(uid);
        item.set_num(1);
        if (uid % 3 == 0) {
            item.set_def_id(any(GrainPrintCSVData::Instance(), uid));
            item.mutable_grainprint()->set_level(1);
        } else {
            item.set_def_id(uid % 3 == 1 ? any(EquipCSVData::Instance(), uid) : any(ItemCSVData::Instance(), uid));
        }
    }
    return init.SerializePartialAsString();
}

/// Normal cards, each with its skills and a grain print.
std::string CardBytes(int count) {
    const auto& rows = CardCSVData::Instance().GetNomalCard();
    pb::S2CNotifyCardInit init;
    for (int uid = 1; uid <= count; ++uid) {
        const auto& row = *rows[uid % rows.size()];
        auto& card = *init.add_card();
        card.set_uid(uid);
        card.set_def_id(row.TmplID);
        card.set_level(1 + uid % Card::GetMax());
        card.add_boxs()->set_item_id(uid * 3);
        for (const int skillId : row.SkillIds()) {
            auto& skill = *card.add_skills();
            skill.set_skill_id(skillId);
            skill.set_skill_lv(1);
        }
    }
    return init.SerializePartialAsString();
}

std::string MailBytes(int count) {
    pb::S2CNotifyMailInit init;
    for (int id = 1; id <= count; ++id) {
        auto& mail = *init.add_mails();
        mail.set_mail_id(id);
        mail.set_title("A gift from the harbour");
        mail.set_content(std::string(200, 'x'));
        mail.set_time(id * 7919 % count);
        mail.set_read(id % 2 == 0);
    }
    return init.SerializePartialAsString();
}

void FillBagAndCardBox(benchmark::State& state) {
    const SampleGame game;
    const int count = static_cast<int>(state.range());
    const std::string bagBytes = BagBytes(count * kItemsPerCard), cardBytes = CardBytes(count);
    const std::string mailBytes = MailBytes(count / kCardsPerMail);
    for (auto _ : state) {
        pb::S2CNotifyItemInit items;
        items.ParsePartialFromString(bagBytes);
        BackpackManager::Instance().S2CNotifyItemInit_init(items);
        pb::S2CNotifyCardInit cards;
        cards.ParsePartialFromString(cardBytes);
        CardManager::Instance().S2CNotifyCardInit_init(cards);
        pb::S2CNotifyMailInit mails;
        mails.ParsePartialFromString(mailBytes);
        MailManager::Instance().InitMails(mails);
    }
    if (CardManager::Instance().AllCards().back()->GetPower() == 0) state.SkipWithError("the cards have no power");
}
BENCHMARK(FillBagAndCardBox)->Arg(1000)->Arg(10000)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace game
