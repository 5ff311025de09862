/*
 * Turns the formulas in buff data into plain arithmetic and lets an Evaluator compute it.
 * Substitute cuts the text at the separators and asks Names for the number behind a name; the
 * reader stored in Names decides which health an enemy is taken to have. InfluenceResult then
 * reads the outcome as an amount, while CanTakeEffect compares it with "1". Nothing is kept here
 * between calls, but the health of the player's side comes from the shared Board().
 */
#include "battle/buffs/ConculationToolEx.h"

#include "battle/BattleDataBorad.h"
#include "battle/buffs/BuffDataEx.h"
#include "battle/formula/Evaluator.h"
#include "battle/skills/SkillResult.h"
#include "battle/units/Units.h"
#include "engine/base/Numbers.h"

namespace game::ConculationToolEx {
namespace {

using enum BattleProperty;
using Tarnex::Evalator::Evaluator;

constexpr std::string_view kSeparators = "+-*/()=<>";

// The comparison is exact, so case and blanks count. An unknown name throws, since a 0 in its
// place would quietly change the result.
BattleProperty PropertyNamed(std::string_view name) {
    for (const auto& [known, property] : EnumNames(BattleProperty{}))
        if (known == name) return property;
    throw std::invalid_argument(Format("\"{0}\" is no attribute", name));
}

float OfPlayerSide(const EntityTemplateEx& unit, BattleProperty property) {
    // HPP is a share on top: 2000 health with an HPP of 0.1 counts as 2200. MaxHP gets no such
    // addition.
    if (property == HP) return static_cast<float>(Board().CurTotalHP) * (1 + unit.GetData(HPP));
    if (property == MaxHP) return static_cast<float>(Board().MaxHP);
    return unit.GetData(property);
}

/// Amounts go by the health that an enemy shows,
float ForAmount(const EntityTemplateEx& unit, std::string_view name) {
    const BattleProperty property = PropertyNamed(name);
    if (!unit.IsEnemy()) return OfPlayerSide(unit, property);
    if (property == HP) return static_cast<float>(unit.curShowHp) * (1 + unit.GetData(HPP));
    if (property == MaxHP) return static_cast<float>(unit.MaxHp);
    return unit.GetData(property);
}

/// and conditions by what it really has.
float ForCondition(const EntityTemplateEx& unit, std::string_view name) {
    // The lower-case spelling is mapped before the exact lookup. For an enemy, HP comes straight
    // from GetData, without the HPP that ForAmount adds.
    const BattleProperty property = name == "hp" ? HP : PropertyNamed(name);
    return unit.IsEnemy() ? unit.GetData(property) : OfPlayerSide(unit, property);
}

/// The evaluator reads neither an exponent nor two signs in a row.
void AppendNumber(std::string& text, float number) {
    char digits[64];
    const char* end = std::to_chars(digits, std::end(digits), number, std::chars_format::fixed).ptr;
    const bool hasSign = std::signbit(number);
    if (hasSign) text += '(';
    text.append(digits, end - digits);
    if (hasSign) text += ')';
}

struct Names {
    const EntityTemplateEx *caster, *target;
    float (*read)(const EntityTemplateEx& unit, std::string_view name);

    float ValueOf(std::string_view piece) const {
        // The last character chooses the unit, so no blank may follow it: "AP1" reads AP of the
        // caster. When that unit is missing, or the piece ends in something else, the result is 0
        // and the name isn't looked up.
        const auto* unit = piece.back() == '1' ? caster : piece.back() == '2' ? target : nullptr;
        return unit ? std::round(read(*unit, piece.substr(0, piece.size() - 1))) : 0;
    }
};

bool IsName(std::string_view piece) { return !piece.empty() && (piece.front() < '0' || piece.front() > '9'); }

/// A `factor` other than 0 takes the place of the number at the end.
std::string Substitute(std::string_view formula, const Names& names, float factor = 0) {
    std::string text;
    while (true) {
        const std::string_view piece = formula.substr(0, formula.find_first_of(kSeparators));
        const bool isLast = piece.size() == formula.size();
        if (isLast && factor != 0) {
            // With a factor of 0.8 and an AP of 1200, "AP1*0.5" becomes "1200*0.8". The last piece
            // must be a number here, so a formula that ends in a name or a parenthesis throws.
            const auto written = ParseNumber<float>(piece);
            if (!written) throw std::invalid_argument(Format("\"{0}\" is no factor", piece));
            if (*written != factor) {
                AppendNumber(text, factor);
                return text;
            }
        }
        if (IsName(piece))
            AppendNumber(text, names.ValueOf(piece));
        else
            text += piece;
        if (isLast) return text;
        text += formula[piece.size()];
        formula.remove_prefix(piece.size() + 1);
    }
}

bool SeesTarget(const BuffDataEx& buff, const SkillResultDataEx* skillResult) {
    // Without a TriggerEntity there is no caster to compare with, so the target stays visible.
    if (!buff.TriggerEntity || buff.buffInfo.buffdescType.find("Execute") == std::string::npos) return true;
    return skillResult && skillResult->Skill->CurEntity.EntityId == buff.TriggerEntity->EntityId;
}

} // namespace

float InfluenceResult(std::string_view influence, float influenceValue, const EntityTemplateEx* caster,
                      const EntityTemplateEx* target) {
    const bool amongEnemies = caster && target && caster->IsEnemy() && target->IsEnemy();
    const std::string text = Substitute(influence, {caster, target, ForAmount}, amongEnemies ? influenceValue : 0);
    const auto result = ParseNumber<double>(Evaluator().evaluate(text));
    if (!result) throw std::invalid_argument(Format("\"{0}\" gives no number", text));
    // Converting a double beyond the range of float is undefined, so 1e300 becomes the greatest
    // float instead.
    constexpr double kMost = std::numeric_limits<float>::max();
    return static_cast<float>(std::clamp(*result, -kMost, kMost));
}

bool CanTakeEffect(std::string_view conditions, const BuffDataEx& buff, const SkillResultDataEx* skillResult) {
    if (StringUtil::IsEmpty(conditions)) return true;
    // A hidden target is passed as null and its attributes read as 0, so "AP2>0" becomes "0>0" and
    // fails.
    const Names names{buff.TriggerEntity, SeesTarget(buff, skillResult) ? buff._EffectEntity : nullptr, ForCondition};
    // All are computed, so that a wrong one shows whatever the others say.
    Evaluator evaluator;
    bool holds = false;
    for (const std::string_view condition : Split(conditions, ";"))
        holds |= evaluator.evaluate(Substitute(condition, names)) == "1";
    return holds;
}

} // namespace game::ConculationToolEx
