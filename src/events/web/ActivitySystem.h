// Activities that the maker publishes as web pages. Its source: net/ActivitySystem.cpp.
#pragma once
#include <optional>

#include "shell/base/SingleMono.h"

class JsonValue;

struct ActivityClass {
    std::string image;  ///< the address of its picture
    std::string id;
    int type = 0, small_type = 0;
    std::string content;  ///< its title
    std::string url, reward;
    std::string site;  ///< where it opens by itself: "page_kind_threshold", several joined by ","
    // What the plain page without a phone says, and the panel that its button opens.
    std::string text, panel;

    /// None when a key of the maker's is missing.
    static std::optional<ActivityClass> Prase(const JsonValue& jsonObject);
};

class ActivitySystem : public SingleMono<ActivitySystem> {
public:
    /// None while no list has come.
    static std::optional<List<ActivityClass>> HaveActivity() { return activityList; }
    /// Asks the maker's service for the list.
    void GetGetActivityList();
    /// An empty reply clears the list; one without activities, or a damaged one, leaves it.
    static void AnalyActivityJson(const std::string& jsonString);
    /// It carries the player's token: never log or show it.
    static std::string GetWebViewUrl(const ActivityClass& activity, int width, int height);

private:
    inline static std::optional<List<ActivityClass>> activityList;
};
