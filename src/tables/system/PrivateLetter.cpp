/*
 * Registers the letter table and links its letters into trees. The rows name only their
 * successors, so Parse walks down from each first letter and records who came before. parent reads
 * that map, and GetLine and GetRoot climb it.
 */
#include "tables/system/PrivateLetter.h"

#include "engine/base/Text.h"

namespace game {

static const bool kPrivateLetterTables = RegisterTables<PrivateLetterCSVData>();

void ReadCell(const CellText& cell, ReplyOption& option) {
    const auto parts = Split(cell.text, cell.separators);
    ReadCell(cell.Inner(parts[0]), option.opId);
    // Without a comma, as in "12", opTxt is left as it was.
    if (parts.size() > 1) option.opTxt = parts[1];
}

PrivateLetterCSVDataInfo::Letters PrivateLetterCSVDataInfo::childs() const {
    Letters letters;
    const auto add = [&](int id) {
        // An id without a row is skipped, so the result may be shorter than the replies.
        if (const auto* letter = PrivateLetterCSVData::Instance().getInfoByID(id)) letters.push_back(letter);
    };
    for (const auto& option : replys()) add(option.opId);
    // WaitReplayId counts only when there are no replies at all.
    if (replys().empty() && WaitReplayId != 0) add(WaitReplayId);
    return letters;
}

const PrivateLetterCSVDataInfo* PrivateLetterCSVDataInfo::parent() const {
    const auto& parents = PrivateLetterCSVData::Instance().Parse();
    const auto found = parents.find(this);
    return found == parents.end() ? nullptr : found->second;
}

const PrivateLetterCSVDataInfo* PrivateLetterCSVDataInfo::GetRoot() const {
    return parent() ? GetLine().front() : nullptr;
}

PrivateLetterCSVDataInfo::Letters PrivateLetterCSVDataInfo::GetLine() const {
    Letters line;
    // The climb ends because a first letter never gets a parent, and every link leads back to one.
    for (const auto* letter = this; letter; letter = letter->parent()) line.push_back(letter);
    std::ranges::reverse(line);
    return line;
}

/// Links each letter once and no first letter at all, so a series that runs in a circle is a tree like any other.
static void LinkBelow(const PrivateLetterCSVDataInfo& first, PrivateLetterCSVData::Parents& parents) {
    // Each letter with the one before it; the next is the last.
    std::vector<std::pair<const PrivateLetterCSVDataInfo*, const PrivateLetterCSVDataInfo*>> open{{&first, nullptr}};
    while (!open.empty()) {
        const auto [letter, before] = open.back();
        open.pop_back();
        // A letter that already has a parent keeps it, and its children are not walked again. This
        // also ends circles: in 1, 2, 3, 2 the second visit to 2 stops here.
        if (before && !parents.emplace(letter, before).second) continue;
        const auto children = letter->childs();
        // Pushed in reverse, so the first reply is popped first and its whole branch is linked
        // before the second reply's.
        for (auto child = children.rbegin(); child != children.rend(); ++child)
            if (!(*child)->First) open.emplace_back(*child, letter);
    }
}

const PrivateLetterCSVData::Parents& PrivateLetterCSVData::Parse() const {
    return parents_.Get([this] {
        Parents parents;
        for (const auto& letter : mDataInfoList())
            if (letter.First) LinkBelow(letter, parents);
        return parents;
    });
}

const PrivateLetterCSVDataInfo* PrivateLetterCSVData::GetRoot(int letterId) const {
    const auto* letter = getInfoByID(letterId);
    // A first letter is returned here, since its own GetRoot would give null.
    return !letter || letter->First ? letter : letter->GetRoot();
}

} // namespace game
