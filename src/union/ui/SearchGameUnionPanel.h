// For a player without a guild: twenty to choose from, a search, and the way to found one.
#pragma once
#include "net/replies/UnionReplies.h"
#include "union/ui/UnionViews.h"

class SearchGameUnionPanel : public BasePanel<SearchGameUnionPanel> {
public:
    static constexpr int kShown = 20;

    Ref<InputField> InputFieldIDName;
    Ref<Toggle> hideFullUnion;
    Ref<Object> UnionItem, ParentNode;
    Ref<TutorialSystem> teach_gonghui2;
    List<UnionInof> twentyUnionList, SearchResultList;
    List<UnionInof> AllUnion;  ///< those of the last full list that were not drawn yet
    bool isSearchUnion = false;

    void RefreshUnionUI();
    void BtnOfChangeTwentyUnion();
    void BtnOfSearchUnion();
    void OnClickJoinUnion(int unionId);
    void BtnOfCreateAnUnion() { ShowPanel(PanelName::CreateUnion_Window); }
    void BtnOfGoBackMainPanel() { ShowPanel(PanelName::MainPanel); }
    void OnClose() { BtnOfGoBackMainPanel(); }

    /// For developers: fills the service with guilds, in the names of the players of a file.
    void Create100Union();
    void ReadFile(const std::string& fileName);

private:
    void _OnEnable() override { RefreshUnionUI(); }
    void GetUnionMemberInfo(const std::string& txt);
    void ShowSearchUnionInfo(const std::string& txt);
    /// It runs without the panel too.
    static void GetApplyInfo(int unionId, const std::string& txt);
    /// Places in the pool of the guilds that may be drawn.
    List<int> Candidates() const;
    /// False when fewer are left.
    bool GetTwentyUnion();
    void UpdateUnionInfo(const List<UnionInof>& list);

    int RefreshCount = 0;
    int searches_ = 0;  ///< tells the replies of the newest search from older ones
    bool isClick = false;
    List<std::string> str;
};
