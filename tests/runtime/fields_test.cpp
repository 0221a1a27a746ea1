/*
 * Reads and changes parsed JSON through typed views, where Layer finds its items by position and
 * Cake its fields by name.
 */
#include "runtime/fields.h"
#include "runtime/std/Json.h"

#include <gtest/gtest.h>

namespace {

struct Layer : Array<> {
    ITEM(0, String, taste);
    ITEM(1, double, height);
};
struct Cake : Record {
    FIELD(String, name);
    // The last argument is what a record without a price gives.
    FIELD(double, price, 2.5);
    FIELD(Array<Layer>, layers);
};

TEST(Fields, ReadAndWriteTheRecordItself) {
    Record file =
        haxe::Json::parse(R"({"shop": 7, "name": "Wave", "layers": [["lime", 2, "secret"]]})").to<Record>();
    Cake cake{file};
    EXPECT_EQ(cake.price, 2.5);
    // The view shares its data with the file, so the change shows there, and the undeclared third
    // item survives.
    cake.layers[0].height = cake.layers[0].height + 1;
    cake.price = 3;
    EXPECT_EQ(haxe::Json::stringify(file),
              R"({"shop":7,"name":"Wave","layers":[["lime",3,"secret"]],"price":3})");
}

TEST(Fields, WhatDoesNotFitReadsAsMissing) {
    Cake cake{haxe::Json::parse(R"({"name": null, "layers": 5, "price": "3.5"})").to<Record>()};
    EXPECT_EQ(cake.price, 3.5); // a text may hold a number
    EXPECT_TRUE(cake.name.isNull());
    EXPECT_EQ(cake.layers.length, 0);
}

} // namespace
