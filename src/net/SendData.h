// Now and then tells the maker's service what the player owns.
#pragma once

class SendData {
public:
    static void SendDatas(int prob);
};
