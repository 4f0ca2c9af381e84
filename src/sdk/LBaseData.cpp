/*
 * Keeps server parameters as text and converts them at each reading. The typed getters all go
 * through GetServerParamS and fall back to the default when the text is no number.
 */
#include "sdk/LBaseData.h"

ENUM(LGameChannel, 默认, 奇虎360, 腾讯, 腾讯专版, 百度, 移动, 移动MM, 联通, 电信, 悠悠村, PPS, 小米纯净包,
     安智包, 陌陌包, 乐视);

std::string LBaseData::GetServerParamS(const std::string& key, const std::string& defaultVal) {
    auto found = serverDynamicData.find(key);
    return found == serverDynamicData.end() ? defaultVal : found->second;
}

int LBaseData::GetServerParamI(const std::string& key, int deaultVal) {
    int value;
    return ParseInt(GetServerParamS(key, ""), value) ? value : deaultVal;
}

bool LBaseData::GetServerParamB(const std::string& key, bool defaultVal) {
    // The default travels as 1 or 0 and is compared like a value. "0" and "-1" are false; "true"
    // is no number and gives the default.
    return GetServerParamI(key, defaultVal) > 0;
}

float LBaseData::GetServerParamF(const std::string& key, float deaultVal) {
    float value;
    return ParseFloat(GetServerParamS(key, ""), value) ? value : deaultVal;
}
