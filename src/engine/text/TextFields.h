/*
 * Registers the fields that text components share, those of the style by way of Style and
 * SetStyle.
 */
#pragma once
#include "engine/scene/Fields.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// What templates set in every component that shows a text.
template <class C>
void DescribeText(Fields& fields) {
    fields.Add<C>("text", &C::GetText, &C::SetText).template Add<C>("align", &C::GetAlign, &C::SetAlign);
    const auto add = [&fields](const char* name, auto value) {
        fields.Add<C>(
            name, [value](const C& self) { return self.Style().*value; },
            [value](C& self, auto wanted) {
                // Changed in a copy and handed over whole, so that SetStyle can compare it with
                // the old style, as SceneText does to build its mesh anew.
                TextStyle style = self.Style();
                style.*value = wanted;
                self.SetStyle(style);
            });
    };
    add("size", &TextStyle::size);
    add("lineHeight", &TextStyle::lineHeight);
    add("bold", &TextStyle::bold);
    add("wrap", &TextStyle::wrap);
    add("tags", &TextStyle::tags);
}

} // namespace engine
