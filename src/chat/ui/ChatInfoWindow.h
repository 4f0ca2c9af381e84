// Another player's profile. Opened from a head in the chat.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
struct ChatInfo;

/// A hero of that player's team.
class HeadCell : public Component {
public:
    Ref<Label> level;
    Ref<Image> head;
    List<Ref<Object>> stars;
};

class ChatInfoWindow : public BasePanel<ChatInfoWindow> {
public:
    inline static std::string InfoUid;  ///< whose profile; set before the window opens
    List<Ref<HeadCell>> heads;
    Ref<Label> nickname, id, unionId, fight, rank, likeNum, vip;
    Ref<Image> headicon, headBoxBG;
    Ref<Object> profile, noProfile;  ///< the second one until the service has answered

    void GetInfoSuc(const std::string& text);
    void FillData(const ChatInfo& ct);
    static std::string getRank(int rank);
    void AddLike();
    void LikeSuc(const std::string& json);

protected:
    void _OnEnable() override;
};
