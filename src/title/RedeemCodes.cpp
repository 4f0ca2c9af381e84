/*
 * Passes a typed code to DeveloperCommands or to the SDK's redeem service, and turns the service's
 * reply into a message and a yes or no for the caller.
 */
#include "title/RedeemCodes.h"

#include "items/RedeemReport.h"
#include "sdk/LTolvane.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "title/DeveloperCommands.h"

void RedeemCodes::GetCDKey(const std::string& code, Callback<bool> answered) {
    Ref<LTolvane> sdk = LTolvane::Instance();
    if (!sdk) return answered(AnalysisCDKey(false, ""));
    MDebug::Log(code);
    if (DeveloperCommands::IsOne(code)) {
        Guard("developer command", [&] { DeveloperCommands::Run(code); });
        // A command answers false even when it worked, since no reward came from the service.
        return answered(false);
    }
    sdk->GetCDKeyData(code,
                      [answered](bool ok, const std::string& reply) { answered(AnalysisCDKey(ok, reply)); });
}

bool RedeemCodes::AnalysisCDKey(bool ok, const std::string& reply) {
    MDebug::Log(ok, reply);
    // A failed request and a reply without a report end alike: the expiry message and false.
    const std::optional<std::string> report = ok ? RedeemReport(reply, RedeemWindow::Title) : std::nullopt;
    Tell(report.value_or("The redemption code has expired!"));
    return report.has_value();
}
