#pragma once

#include "prelude.h"

#include <vector>

// Where a script's text like "boyfriend.scale.x" or "notes.members[0].x" leads. The first name is looked up
// among what scripts have made and shared, then among the members of the play state (of the game-over screen
// while that shows); every further one is a member of what stands before it.
//
// Scripts ask for the same few paths in every frame, so they are taken apart once, and each step remembers
// where it found its member.
class ObjectPath : public Counted {
  public:
    static Ref<ObjectPath> of(const String& text);

    // Of a single name, the shared variable or the member: script-made sprites need a second name.
    Value read();
    Value write(const Value& value);
    // The whole path; a single name may be a script-made sprite or text.
    Value findObject(bool withTexts = true);
    Value findOwner(bool withTexts = true); // without the last name

    // The same from a given object or class on. Entries of maps answer like members.
    Value readFrom(Value object);
    void writeTo(Value object, const Value& value);

    // One name, with what stands in brackets after it.
    class Step {
      public:
        explicit Step(std::string_view text);
        Value read(const Value& object);
        Value write(const Value& object, const Value& value); // gives the list when an element was written
        Value readEntry(const Value& object);                 // of a map too
        Value readFirst();                                    // from the shared variables, or the screen
        Value writeFirst(const Value& value);
        Value findObject(bool withTexts);

      private:
        Value element(Value value, size_t count) const;
        Value writeElement(const Value& list, const Value& value) const;
        MemberSite member;
        std::vector<int> indexes;
    };

  private:
    explicit ObjectPath(const String& text);
    template <class T, class... Arguments> friend Ref<T> make(Arguments&&... arguments);
    String text;
    std::vector<Step> steps;
};

// The text as the truth value or number that stands there now, if it is one. Events bring all values as texts.
Value readAs(Value::Kind kind, const String& text);

// The play state or, while the player is dead, the game-over screen; null before the first song.
Value currentScreen();
