/*
 * Writes shader parameters from outside: one found by its name, or a clock that is moved on.
 */
#include "shaders/Effect.h"

using openfl::display::ShaderParameter;

void Effect::setValue(Ref<openfl::display::Shader> shader, String name, double value) {
    if (!shader || name.isNull()) return;
    if (auto parameter = shader->data.get(name).to<Ref<ShaderParameter>>()) parameter->value = {value};
}

// Carries on from the parameter's present value, so a time set by a script is kept.
void advance(const Ref<ShaderParameter>& time, double elapsed) {
    time->setElement(0, time->element(0).toFloat() + elapsed);
}
