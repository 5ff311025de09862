#pragma once
#include "net/Dispatcher.h"

namespace game {

/// For a page that gets an answer itself; where a dispatcher gets it, the texts stand in its table. Gives whether the
/// request succeeded, and tells the player why not.
///
///     if (ToastResult(answer, {{1, "MAIL_NOT_EXSIT"}})) Close();
template <class Response>
bool ToastResult(const Response& response, const ResultTexts& failures) {
    failures.Toast(response);
    return response.result() == Response::SUCCESS;
}

} // namespace game
