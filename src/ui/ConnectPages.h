#pragma once
#include "framework/base/Port.h"

namespace game {

/// Tells that all pages are gone, after a switch of scenes or a restart. ModelManager answers with ResetOpenPage.
inline Port<void()> gateResetsOpenPages;

/// Sets the ports of the floors below that concern pages. It is called once at start, after those floors are connected.
void ConnectPages();

} // namespace game
