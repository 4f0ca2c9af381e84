#include "net/SendRankInfo.h"

void SendRankInfo::SendRankData(RANK_TYPE, int, Shared<HeroData>) { UNBUILT("SendRankInfo.SendRankData"); }
