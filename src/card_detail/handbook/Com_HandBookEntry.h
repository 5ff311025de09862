#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/pages/UIBase.h"

namespace game {

/// The base of the tiles of all books: a picture and a name, which are dimmed under a lock until the entry is found.
class Com_HandBookEntry : public UIBase {
protected:
    void ShowEntry(const std::string& name, bool unlocked);

    View<Image> Img_Icon{this, "Img_Icon"};

private:
    View<Text> Txt_Name{this, "Txt_Name"};
    View<Node> Img_Lock{this, "Img_Lock"};
};

} // namespace game
