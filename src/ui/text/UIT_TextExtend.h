#pragma once
#include "engine/ui/Text.h"
#include "framework/Namespace.h"

namespace game {

/// A text whose letters stand further apart, by a fixed number of canvas units.
class UIT_TextExtend final : public Text {
public:
    int CharacterSpacing() const { return spacing_; }
    void SetCharacterSpacing(int spacing);

    float PreferredWidth() override;
    static void Describe(Fields& fields);

private:
    void BuildMesh(Mesh& mesh) override;

    int spacing_ = 0;
};

} // namespace game
