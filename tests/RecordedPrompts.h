#pragma once
#include <vector>

#include "framework/base/Prompts.h"

namespace game {

/// Stands in for the pages, and keeps what they would show. It is made after the engine and lasts as long as it is
/// used.
struct RecordedPrompts {
    struct Box {
        std::string text;
        Action confirm, cancel;
    };

    RecordedPrompts() {
        prompts::toast.Set([this](const std::string& text) { toasts.push_back(text); });
        prompts::messageBox.Set([this](const std::string& text, Action confirm, Action cancel) {
            boxes.push_back({text, std::move(confirm), std::move(cancel)});
        });
        prompts::waitMask.Set([this](bool raised) { masked = raised; });
    }
    RecordedPrompts(const RecordedPrompts&) = delete;
    ~RecordedPrompts() {
        prompts::toast.Set({});
        prompts::messageBox.Set({});
        prompts::waitMask.Set({});
    }

    std::vector<std::string> toasts;
    std::vector<Box> boxes;
    bool masked = false;
};

} // namespace game
