#pragma once
#include "framework/base/Port.h"

namespace game {

/// All pages are gone, at a switch of scenes or a restart. ModelManager answers with ResetOpenPage.
inline Port<void()> gateResetsOpenPages;

/// Answers the ports of the floors below that concern pages. Once at start, after theirs.
void ConnectPages();

} // namespace game
