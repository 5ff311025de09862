#pragma once
#include "ui/pages/UIManagerEx.h"

namespace game {

/// Shows exactly so many parts below a node, and fills them.
template <class V, class Fill>
void ShowParts(std::vector<Ref<V>>& parts, AnyNode parent, size_t count, Fill fill) {
    while (parts.size() < count) parts.push_back(UIManagerEx::Instance().OnCreatUI<V>(parent));
    for (size_t i = 0; i < parts.size(); ++i) {
        parts[i]->Active(i < count);
        if (i < count) fill(*parts[i], i);
    }
}

} // namespace game
