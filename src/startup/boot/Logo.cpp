/*
 * Leads from the first scene to the update scene: ShowLogo ends by activating a node, and
 * EnterUpataeScene on it loads the next scene when it starts.
 */
#include "startup/boot/Logo.h"

#include "engine/assets/Scenes.h"
#include "engine/assets/TextAsset.h"
#include "startup/update/LocalTextAsset.h"

namespace game {

ENGINE_COMPONENT(Logo);

void Logo::Describe(Fields& fields) {
    Component::Describe(fields);
    fields.Add<Logo>("enterUpdate", &Logo::enterUpdate_);
}

Routine Logo::ShowLogo() {
    co_await Seconds(1);
    if (const auto texts = BuiltIn().Load<TextAsset>("LocalRes/Localtextasset/Localtextasset"))
        LocalTextAsset::Instance().LoadData(texts->Bytes());
    // Comes after the texts, so that the update scene finds them loaded; a missing asset does not
    // hold up the start.
    enterUpdate_->SetActive(true);
}

ENGINE_COMPONENT(EnterUpataeScene);

void EnterUpataeScene::OnStart() { Scenes::Get().Load("UpdateScene"); }

} // namespace game
