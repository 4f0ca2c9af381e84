// Now and then tells the maker's service what the player owns. Its source: net/SendData.cpp.
#pragma once
#include <string>

class SendData {
public:
    /// Sends in `prob` of 101 calls.
    static void SendDatas(int prob);
    static std::string GetJsonString();
    /// Fragments that the four rarest heroes have cost, and those still held of them.
    static int GetTotalDebris();
    static int GetDebris(int roleId);
};
