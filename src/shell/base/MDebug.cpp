/*
 * Joins a message's parts line by line and strips trailing newlines, so empty last parts vanish.
 */
#include "shell/base/MDebug.h"

void MDebug::Write(LogLevel level, std::initializer_list<MDebugText> parts) {
    std::string text;
    for (const MDebugText& part : parts) text += part.text + "\n";
    while (!text.empty() && text.back() == '\n') text.pop_back();
    engine::Log::Write(level, text);
}
