// What most files use of the standard library. It is read once and then handed to every compilation, as reading it
// takes longer than the rest of a file. Files still include what they use.
#include <algorithm>
#include <cmath>
#include <deque>
#include <filesystem>
#include <functional>
#include <future>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>
