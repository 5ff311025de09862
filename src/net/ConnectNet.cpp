#include "net/ConnectNet.h"

#include "net/system/ModelDispatcher.h"
#include "net/system/SystemRequestDispatcher.h"

namespace game {

void ConnectNet() {
    ModelDispatcher::Join(DispatcherOrder::Model);
    SystemRequestDispatcher::Join(DispatcherOrder::System);
}

} // namespace game
