// ApplyChairman_Window: who wants to replace a president who is away, and how long it takes.
#pragma once
#include "union/ui/UnionViews.h"

class ApplyChairmanWindow : public BasePanel<ApplyChairmanWindow, UnionWindow> {
public:
    Ref<Label> NameTxt, ContributionTxt, CutDownTxt;
    Ref<Object> Nobody;  ///< covers the three while there is no applicant
    Ref<Object> Apply;   ///< looks idle for the one who has applied

    void BtnOfApplyChirman();
    void ApplyUnionPost();

private:
    void _OnEnable() override;
    void OnFrame() override;
    void AskService() override { AskForApplicant(); }
    void AskForApplicant();
    void GetApplyPreInfo(const std::string& txt);
    void GetApplyInfo(const std::string& txt);
    Newest applicant_;
    DateTime endTime;
    bool isCutDown = false;
};
