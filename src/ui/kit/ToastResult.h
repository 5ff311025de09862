#pragma once
#include "net/Dispatcher.h"

namespace game {

/// Returns whether a request succeeded, and tells the player why not. It is for pages that get an answer themselves.
/// When a dispatcher gets it, the texts stand in the table of the dispatcher.
///
///     if (ToastResult(answer, {{1, "MAIL_NOT_EXSIT"}})) Close();
template <class Response>
bool ToastResult(const Response& response, const ResultTexts& failures) {
    failures.Toast(response);
    return response.result() == Response::SUCCESS;
}

} // namespace game
