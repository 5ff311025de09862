#pragma once
// What nearly every source file of this floor needs; compiled once per build.
#include "engine/Precompiled.h"
#include "proto/common.pb.h"
