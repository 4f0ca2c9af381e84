// Every reader of bytes that come from outside, as one function each. tools/fuzz feeds them whatever
// libFuzzer thinks of; readers_test.cpp feeds them their seeds, and the inputs in found/NAME that once showed
// a fault.
#pragma once
#include <string>
#include <vector>

struct OutsideReader {
    std::string name;
    /// Whether the input was taken. Nothing may be thrown, whatever it is.
    bool (*read)(const std::string& input);
    std::vector<std::string> seeds;  ///< sound inputs, to start from
};

/// Loads what the readers need of the game, once in a process.
std::vector<OutsideReader> PrepareReaders();
