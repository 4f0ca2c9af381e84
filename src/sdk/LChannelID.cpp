/*
 * Tells which store the build belongs to by comparing LTolvane's channel id with fixed codes.
 * Nothing is remembered: each question asks for the id again, so before LTolvane exists they are
 * all false.
 */
#include "sdk/LChannelID.h"

#include "sdk/LTolvane.h"
#include "shell/base/Settings.h"

namespace {
// Compares text, not numbers, so leading zeros count: "843" does not match "0000843".
bool IsOneOf(std::initializer_list<std::string_view> codes) {
    std::string current = LChannelID::Current();
    return std::find(codes.begin(), codes.end(), current) != codes.end();
}
}  // namespace

std::string LChannelID::Current() {
    Ref<LTolvane> sdk = LTolvane::Instance();
    return sdk ? sdk->getChannelID() : "";
}

bool LChannelID::IsQihoo() { return IsOneOf({"0000843"}); }
bool LChannelID::IsBaidu() { return IsOneOf({"0001214", "0002150", "0000700"}); }
bool LChannelID::IsOppo() { return IsOneOf({"0002275", "0001142"}); }
bool LChannelID::IsCM() { return IsOneOf({"1000000"}); }
bool LChannelID::IsCMMM() { return IsOneOf({"0001582"}); }
bool LChannelID::IsCU() { return IsOneOf({"2000000"}); }
bool LChannelID::IsCT() { return IsOneOf({"3000000", "0002160"}); }
bool LChannelID::Is4399() { return IsOneOf({"0001062"}); }
bool LChannelID::IsHuawei() { return IsOneOf({"0000699"}); }
bool LChannelID::IsVIVO() { return IsOneOf({"0002427"}); }
bool LChannelID::IsPPS() { return IsOneOf({"0002195", "0002196", "0002197", "0002341", "0002343"}); }
bool LChannelID::IsAliOS() { return IsOneOf({"0002490"}); }
// Built on the four questions, so a code added to one of them counts here too.
bool LChannelID::IsOperators() { return IsCT() || IsCM() || IsCMMM() || IsCU(); }

bool LChannelID::IsTest() {
    std::string test = Settings::Text("sdk.testChannel");
    // Without LTolvane the current id is empty; an unset test channel must not match it.
    return !test.empty() && Current() == test;
}
