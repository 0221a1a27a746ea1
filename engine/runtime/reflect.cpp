#include "runtime/reflect.h"

const Class* classOf(const Object*) { return nullptr; }
const Class* findClass(const std::type_info&) { return nullptr; }
bool isSubclass(const Class* type, const Class* base) { return type == base; }
int enumIndex(const Value&, const std::type_info&) { return 0; }
Value Value::ofEnum(const std::type_info&, int index) { return index; }
String objectText(const Value&) { return "object"; }
