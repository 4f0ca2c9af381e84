#include "net/SendData.h"

#include "engine/core/Log.h"

void SendData::SendDatas(int prob) { UNBUILT("SendData.SendDatas"); }
