/*
 * Turns the events of the fight into calls on the widgets of single units. AddHead makes the
 * anchors and stores them in heads_, where HeadOf finds them by the address of the unit, so a unit
 * must outlive its anchor. Health events are matched by position, buff events by the entity they
 * name. A tap goes through OpenBuffTip, which collects the buff ids and hands them to the page.
 */
#include "battle_ui/hud/Com_UnitHeads.h"

#include "battle/BattleEvents.h"
#include "battle/BattleManager.h"
#include "battle/buffs/BuffDataEx.h"
#include "battle/stage/ShownHealth.h"

namespace game {

ENGINE_COMPONENT(Com_UnitHeads);

Ref<ModleHeadData> Com_UnitHeads::HeadOf(const EntityTemplateEx& unit) const {
    const auto found = std::ranges::find(heads_, &unit, [](const auto& head) { return &head->Unit(); });
    return found == heads_.end() ? nullptr : *found;
}

void Com_UnitHeads::OnCreate() {
    using Enemies = std::vector<EnemyDataEx*>;
    WhileAlive(msg::DataToUI_AllCardEnter, [this] {
        for (const auto* card : Battle().CardData) AddHead(*card);
    });
    WhileAlive(msg::MgrToUI_InitEnmeyHp, [this](const Event& event) { InitEnemyHp(event.Data<Enemies>()); });
    // Unlike InitEnemyHp, this adds enemies to the present wave: existing anchors and the boss
    // panel stay as they are.
    WhileAlive(msg::MgrToUI_InitEnmeyHp1, [this](const Event& event) {
        for (const auto* enemy : event.Data<Enemies>()) AddHead(*enemy);
    });
    WhileAlive(msg::MgrToUI_UpdateEnemyHp,
               [this](const Event& event) { UpdateEnemyHp(event.Data<EnemyPosToHp>().pos); });
    WhileAlive(msg::MgrToUI_UpdateEnemyHpWithEnemyDie, [this](const Event& event) {
        // The event carries a bare position, so the side is checked too, or a card with the same
        // number would lose its overlays.
        for (const auto& head : heads_)
            if (head->Unit().IsEnemy() && head->Unit().Pos == event.Data<int>()) head->OnDeath();
    });
    WhileAlive(msg::MgrToUI_ShowEnemyHp, [this] { ShowOverlays(true); });
    WhileAlive(msg::MgrToUI_HideEnemyHp, [this] { ShowOverlays(false); });
    ListenToBuffs();
    setOnClick(
        [this](const PointerEventPtr& event, Ref<Node>) { OpenBuffTip(bossInfo->Boss(), event->position, {100, -40}); },
        bossInfo->BuffStrip());
}

void Com_UnitHeads::ListenToBuffs() {
    const auto pass = [this](std::string_view name, void (BuffIconController::*operation)(const BuffDataEx&)) {
        WhileAlive(name, [this, operation](const Event& event) {
            const BuffDataEx& buff = *event.Data<BuffPtr>();
            if (auto* icons = IconsOf(buff._EffectEntity)) (icons->*operation)(buff);
        });
    };
    pass(msg::MgrToUI_AddBuffIcon, &BuffIconController::AddBuffIcon);
    pass(msg::MgrToUI_FreshBuffIcon, &BuffIconController::FreshBuffIcon);
    // A lower count is a redraw of the same icon, so it shares the handler of a refresh.
    pass(msg::MgrToUI_ReduceBuffCount, &BuffIconController::FreshBuffIcon);
    pass(msg::MgrToUI_RemoveBuffIcon, &BuffIconController::DeletBuffIcon);
}

void Com_UnitHeads::InitEnemyHp(const std::vector<EnemyDataEx*>& wave) {
    for (const auto& head : heads_)
        if (head->Unit().IsEnemy()) Destroy(Ref<Node>(head->Owner()));
    // Destroyed anchors must leave the list before AddHead runs, since HeadOf calls Unit() on its
    // entries without testing them.
    std::erase_if(heads_, [](const auto& head) { return !head; });

    const auto boss = std::ranges::find_if(wave, &EnemyDataEx::IsBoss);
    // The boss has to be set before the anchors are made, because AddHead compares each unit with
    // it to decide who gets the small bar and icons. A wave without a boss passes null.
    bossInfo->Init(boss == wave.end() ? nullptr : *boss);
    for (const auto* enemy : wave) AddHead(*enemy);
}

void Com_UnitHeads::AddHead(const EntityTemplateEx& unit) {
    if (HeadOf(unit)) return;
    const auto head = UIManagerEx::Instance().OnCreatUI<ModleHeadData>(Tran_BuffIcon);
    if (!head) return;
    // Sets the unit that Unit() dereferences, so it comes before the anchor enters heads_.
    head->InitHeadIcon(unit, &unit == bossInfo->Boss());
    heads_.push_back(head);
    setOnClick(
        [this, &unit](const PointerEventPtr& event, Ref<Node>) { OpenBuffTip(&unit, event->position, {100, -15}); },
        head->TapArea());
}

// A change of a second boss says "boss" too, so only the position tells whose it is.
void Com_UnitHeads::UpdateEnemyHp(int pos) {
    if (const auto* boss = bossInfo->Boss(); boss && boss->Pos == pos) bossInfo->FreshHp();
    for (const auto& head : heads_)
        if (head->Unit().IsEnemy() && head->Unit().Pos == pos) head->FreshHp();
}

void Com_UnitHeads::ShowOverlays(bool shown) {
    for (const auto& head : heads_) head->ShowOverlays(shown);
}

BuffIconController* Com_UnitHeads::IconsOf(const EntityTemplateEx* unit) const {
    if (!unit) return nullptr;
    // The panel is asked first because the boss has an anchor as well, whose own icons are never
    // filled by InitHeadIcon.
    if (unit == bossInfo->Boss()) return &bossInfo->Icons();
    const auto head = HeadOf(*unit);
    return head ? &head->Icons() : nullptr;
}

void Com_UnitHeads::OpenBuffTip(const EntityTemplateEx* unit, Vec2 screenPoint, Vec2 offset) {
    const auto* icons = IconsOf(unit);
    if (!icons || !OnBuffsTapped) return;
    // IconsOf gives null for a null unit, so the unit can be dereferenced here. Without shown
    // buffs no tip opens.
    if (const auto ids = icons->ShownBuffsOf(*unit); !ids.empty()) OnBuffsTapped(ids, screenPoint, offset);
}

} // namespace game
