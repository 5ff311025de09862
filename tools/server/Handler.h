#pragma once
// All that a handler commonly needs. Fights and made-up players have headers of their own in services/.

#include "server/Clock.h"
#include "server/Records.h"
#include "server/Rules.h"
#include "server/services/Bag.h"
#include "server/services/Cards.h"
#include "server/services/Deeds.h"
#include "server/services/Economy.h"
#include "server/services/Profile.h"
#include "server/services/Roles.h"
