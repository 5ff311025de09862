#pragma once
// What nearly every source file from this floor up needs; compiled once per build.
#include "engine/Precompiled.h"
#include "proto/common.pb.h"
