#include "chat/EventInfo.h"

EventInfoJson EventInfoJson::Parse(const std::string&) {
    UNBUILT("EventInfoJson.Parse");
    return {};
}
