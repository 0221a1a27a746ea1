#include "editors/editor_files.h"

#include <gtest/gtest.h>

TEST(EditorFiles, ProposedNamesStayInTheirFolder) {
    struct {
        const char *typed, *name;
    } names[] = {{"bf", "bf.json"}, {" two words ", "two words.json"}, {"", "week.json"},  {" ", "week.json"},
                 {"a/b", "b.json"}, {"..\\..\\x", "x.json"},           {"..", "week.json"}};
    for (auto& [typed, name] : names) EXPECT_EQ(editors::fileNameFor(typed, "week"), name) << typed;
}
