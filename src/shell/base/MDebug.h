// The game's own log. Each level stays silent until the hub copies its switches in when it starts.
#pragma once
#include "shell/base/Prelude.h"

enum class MDebugType { Normal = 0, Detail = 1 };

/// The text form of one part of a message; "Null" for a missing one.
class MDebugText {
public:
    MDebugText(std::nullptr_t) : text("Null") {}
    MDebugText(const char* t) : text(t ? t : "Null") {}
    MDebugText(std::string t) : text(std::move(t)) {}
    MDebugText(std::string_view t) : text(t) {}
    MDebugText(DateTime t) : text(DateTimeText(t)) {}
    MDebugText(TimeSpan t) : text(TimeSpanText(t)) {}
    MDebugText(const std::exception& e) : text(e.what()) {}
    MDebugText(const Object* o) : text(o ? o->Name() : "Null") {}
    template <class T>
    MDebugText(const Ref<T>& ref) : text("Null") {
        if (T* target = ref.Get()) {
            if constexpr (std::is_same_v<std::remove_const_t<T>, Object>)
                text = target->Name();
            else
                text = target->Owner().Name();
        }
    }
    template <class T>
        requires(std::is_arithmetic_v<T> || std::is_enum_v<T>)
    MDebugText(T value) {
        if constexpr (std::is_same_v<T, bool>)
            text = value ? "True" : "False";
        else if constexpr (std::is_same_v<T, char>)
            text = std::string(1, value);
        else if constexpr (std::is_enum_v<T>)
            text = EnumText(value);
        else if constexpr (std::is_floating_point_v<T>)
            text = NumberText(value);
        else
            text = std::to_string(value);
    }
    std::string text;
};

/// Each part of a message stands on a line of its own.
class MDebug {
public:
    inline static bool AllowLog = false;
    inline static bool AllowLogWarning = false;
    inline static bool AllowLogError = false;

    template <class... A>
    static void Log(const A&... parts) {
        if (AllowLog) Write(LogLevel::Info, {MDebugText(parts)...});
    }
    template <class... A>
    static void LogWarning(const A&... parts) {
        if (AllowLogWarning) Write(LogLevel::Warning, {MDebugText(parts)...});
    }
    template <class... A>
    static void LogError(const A&... parts) {
        if (AllowLogError) Write(LogLevel::Error, {MDebugText(parts)...});
    }
    // The object that a line is about has no part in the text.
    template <class About, class... A>
    static void Log(MDebugType, const About&, const A&... parts) {
        Log(parts...);
    }
    template <class About, class... A>
    static void LogWarning(MDebugType, const About&, const A&... parts) {
        LogWarning(parts...);
    }
    template <class About, class... A>
    static void LogError(MDebugType, const About&, const A&... parts) {
        LogError(parts...);
    }

    // A missing list of parts marks the place only.
    static void Log(std::nullptr_t) {
        if (AllowLog) engine::Log::Info("没有参数, 仅做标记！");
    }
    static void LogWarning(std::nullptr_t) {
        if (AllowLogWarning) engine::Log::Warning("没有参数,仅做标记!");
    }
    static void LogError(std::nullptr_t) {
        if (AllowLogError) engine::Log::Error("没有参数,仅做标记!");
    }
    template <class About>
    static void Log(MDebugType, const About&, std::nullptr_t) {
        if (AllowLog) engine::Log::Info("没有参数,仅做标记!");
    }

private:
    static void Write(LogLevel level, std::initializer_list<MDebugText> parts);
};
