#pragma once

namespace game {

/// Sets the ports of the framework that tables answer: the texts of times, and where sounds lie. Once at start; the
/// tables need not be loaded yet.
void ConnectTables();

} // namespace game
