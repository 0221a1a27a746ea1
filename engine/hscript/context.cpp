/*
 * Takes a context apart when it ends, and keeps the linked list of its boxes, which each box
 * enters and leaves by itself.
 */
#include "hscript/context.h"

namespace hscript {

void Context::end() {
    ends = true;
    if (running) return;
    variables.clear();
    onError = nullptr;
    while (boxes) {
        Ref<Box> box = boxes; // may be the last to hold the next one
        boxes = box->next;
        if (boxes) boxes->previous = nullptr;
        // Already out of the list when its value goes, because that can destroy further boxes,
        // which then unlink themselves.
        box->next = nullptr;
        box->value = nullptr;
    }
}

Box::Box(Context& context, Value value) : value(std::move(value)), context(&context), next(context.boxes) {
    if (next) next->previous = this;
    context.boxes = this;
}

Box::~Box() {
    if (next) next->previous = previous;
    if (previous) previous->next = next;
    else if (context->boxes == this) context->boxes = next;
}

} // namespace hscript
