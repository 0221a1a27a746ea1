#pragma once

#include "widgets/Alphabet.h"

namespace options {

// A row of an options page. It keeps no value of its own: it reads and writes a preference by name.
class Option : public Object {
  public:
    // A type without a default begins with false, 0, 100 % or its first choice.
    Option(String name, String description, String variable, String type = "bool",
           Value defaultValue = "null variable value", Array<String> options = nullptr)
        : Option(Place::Preferences, name, description, variable, type, defaultValue, options) {}

    Ref<Alphabet> child; // shows the value
    PROPERTY(String, text);
    Function onChange;
    PROPERTY(String, type); // "bool", "int", "float", "percent" or "string"
    bool showBoyfriend = false;
    double scrollSpeed = 50; // how much it changes in a second of holding the key
    String variable;         // name of the preference
    Value defaultValue;
    int curOption = 0; // place of a text among the options
    Array<String> options;
    Value changeValue = 1, minValue, maxValue; // of a press; null: no limit
    int decimals = 1;
    String displayFormat = "%v"; // %v is the value, %d the default
    String description, name;

    Value getValue() const;
    void setValue(Value value);
    void change() { onChange(); }
    void setChild(Ref<Alphabet> text) { child = text; }

    String get_text() const { return child ? child->text : String(); }
    String set_text(String value);
    String get_type();
    String set_type(String value) { return type_ = value; }

    HIDDEN String textFor(Value value); // as the row shows it
    HIDDEN bool isNumber() { return type == "int" || type == "float" || type == "percent"; }
    HIDDEN double limit(double value) const;
    HIDDEN void setNumber(double value); // rounded as its type asks
    HIDDEN void choose(int place);       // among the options, round the ends

  protected:
    enum class Place { Preferences, Modifiers }; // where the value is kept
    Option(Place place, String name, String description, String variable, String type, Value defaultValue,
           Array<String> options);

  private:
    Place place;
    String type_;
};

} // namespace options
