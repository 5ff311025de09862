#include "pack/Packer.h"

#include <gtest/gtest.h>
TEST(A,B){}
