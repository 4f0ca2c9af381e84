// The day's guild tasks and the rewards for the day's contribution. All of it is kept on the device.
#pragma once
#include "items/Deal.h"

class UnionTasks {
public:
    /// Places in the table.
    enum Task { Visit, Stages, Arena, Shopping, GoldDonation, DiamondDonation, kTasks };
    static constexpr int kRewards = 5;
    /// Keys; all but the contribution's are followed by a place.
    static constexpr const char *FinishUnionTaskNum = "funiontasks", *GetUnionTaskReward = "getureward",
                                *GetContribution = "getcon", *getProgressReward = "getprorew";

    enum class State { Open, Claimable, Claimed };
    static State StateOfTask(int task);
    static State StateOfReward(int reward);
    static int Completions(int task);
    static int DonateDiamondNum() { return Completions(DiamondDonation); }
    static int ContributionToday();

    /// Marks the visit, and what the day's battles have done.
    static void NoteProgress();
    static void CountDonation(int task);
    /// While the task is open.
    static Deal Donation(int task);
    /// A purchase in the guild shop.
    static void CountShopping();
    /// Sends the task's funds and contribution to the guild. False when it can't be claimed.
    static bool ClaimTask(int task);
    static bool ClaimReward(int reward);
    /// Daily reset.
    static void ClearData();
    static void GetUpdateInfo(const std::string& txt);
};
