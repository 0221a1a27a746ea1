#pragma once

#include "runtime/error.h"

#include <string>

// What an action says when it fails.
std::string errorOf(auto action) {
    try {
        action();
    } catch (const Error& error) {
        return error.what();
    }
    return "no error";
}
