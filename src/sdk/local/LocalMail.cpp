// The heartbeat and the mailbox.
#include "sdk/local/LocalDesk.h"

namespace local {
namespace {

struct MailDesk : Desk {
    explicit MailDesk(Store& of) : Desk(of) {
        SERVE(checkHeartT);
        SERVE(getAllMailListT);
        SERVE(delMailT);
    }

    // The game's own mails come first, then those that listArenaMail answers with. The loop works
    // on copies, so the title and value written here never reach known.
    Json Mail() const {
        Json mails = Json::array();
        const Json& deleted = kept["deletedMail"];
        Json sent = known.value("mail", Json::array());
        const Json awards = store.Ask("listArenaMail")["data"];
        sent.insert(sent.end(), awards.begin(), awards.end());
        for (Json mail : sent) {
            // Ids are compared as JSON and delMailT stores text, so a deletion matches just those
            // mails whose id is a string.
            if (std::find(deleted.begin(), deleted.end(), mail["id"]) != deleted.end()) continue;
            // A mail that brings its own date shows that one in the title; the others show
            // today's.
            mail["title"] = mail.value("title", "") + "_" + mail.value("date", DateText(Time::LocalDate()));
            if (mail.value("value", Json()).is_object()) mail["value"] = Dump(mail["value"]);
            mails.push_back(mail);
        }
        return mails;
    }
    Json checkHeartT(const Arguments&) { return Ok({{"mail", Mail()}, {"time", "60"}}); }
    Json getAllMailListT(const Arguments&) { return Ok(Mail()); }
    Json delMailT(const Arguments& a) {
        for (const std::string& id : Split(TextAt(a, 0), '|')) kept["deletedMail"].push_back(id);
        Save();
        return Ok();
    }
};

}  // namespace

std::unique_ptr<Desk> OpenMailDesk(Store& store) { return std::make_unique<MailDesk>(store); }

}  // namespace local
