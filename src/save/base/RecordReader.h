// Reads a save text field by field. A field that is missing or damaged takes its default and harms no other.
#pragma once
#include "shell/base/KeptMoment.h"

class RecordReader {
public:
    RecordReader(std::string_view text, char separator) : fields_(Split(text, separator)) {}

    std::string Text(int field) const { return fields_.HasIndex(field) ? fields_[field] : ""; }
    int Int(int field, int otherwise = 0) const;
    float Float(int field, float otherwise = 0) const;
    ServerMoment Date(int field, ServerMoment otherwise = {}) const {
        return ServerMoment::Of(Text(field), otherwise);
    }
    /// A field that is a list of its own. It is as long as `otherwise`, which fills its gaps.
    List<int> Ints(int field, char separator, List<int> otherwise) const;

    /// For a text that is one list.
    static List<int> IntsOf(std::string_view text, char separator, List<int> otherwise);

private:
    List<std::string> fields_;
};
