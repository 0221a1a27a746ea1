/*
 * Fails the test run when the compiler works below C++20.
 */
#include <gtest/gtest.h>
TEST(Build, StandardIsModern) { EXPECT_GE(__cplusplus, 202002L); }
