/*
 * Sets the letters of a text apart: the base class builds the mesh, SpaceLetters then moves the
 * letters in it, and the preferred width grows to match.
 */
#include "ui/text/UIT_TextExtend.h"

#include "ui/effects/LetterSpacing.h"

namespace game {

ENGINE_COMPONENT(UIT_TextExtend);

void UIT_TextExtend::SetCharacterSpacing(int spacing) {
    // The exchange stores the new value and yields the old one, so an unchanged spacing triggers
    // no rebuild.
    if (std::exchange(spacing_, spacing) == spacing) return;
    MarkDirty();
    Owner().Tell(NodeChange::Content);
}

float UIT_TextExtend::PreferredWidth() {
    return Text::PreferredWidth() + static_cast<float>(spacing_ ? spacing_ * MostLetterSteps(*this) : 0);
}

void UIT_TextExtend::Describe(Fields& fields) {
    Text::Describe(fields);
    fields.Add<UIT_TextExtend>("characterSpacing", &UIT_TextExtend::CharacterSpacing,
                               &UIT_TextExtend::SetCharacterSpacing);
}

void UIT_TextExtend::BuildMesh(Mesh& mesh) {
    Text::BuildMesh(mesh);
    SpaceLetters(*this, mesh, static_cast<float>(spacing_));
}

} // namespace game
