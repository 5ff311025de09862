#pragma once
#include "ui/kit/Guards.h"
