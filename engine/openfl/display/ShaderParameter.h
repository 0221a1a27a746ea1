#pragma once

#include "openfl/display/BitmapData.h"

namespace openfl::display {

enum class ShaderParameterType {
    BOOL,
    BOOL2,
    BOOL3,
    BOOL4,
    FLOAT,
    FLOAT2,
    FLOAT3,
    FLOAT4,
    INT,
    INT2,
    INT3,
    INT4,
    MATRIX2X2,
    MATRIX2X3,
    MATRIX2X4,
    MATRIX3X2,
    MATRIX3X3,
    MATRIX3X4,
    MATRIX4X2,
    MATRIX4X3,
    MATRIX4X4,
};

// A number, flag, vector or matrix that a shader reads.
class ShaderParameter : public Object {
  public:
    String name;
    Value type;              // a ShaderParameterType, null for a word that is none
    Array<> value = nullptr; // one element for each component; the next draw sees every change of the list

    HIDDEN Value element(int index) const { return value.isNull() ? Value() : value[index]; }
    HIDDEN void setElement(int index, Value element); // makes the list as long as needed

    HIDDEN Value::Kind kind = Value::Kind::Float; // or Int, Bool
    HIDDEN int components = 1;
};

// A picture that a shader reads.
class ShaderInput : public Object {
  public:
    String name;
    Ref<BitmapData> input;
};

} // namespace openfl::display
