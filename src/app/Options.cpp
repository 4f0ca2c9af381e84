/*
 * Turns the command line into the fields of Options. Read() goes through the arguments once, takes
 * a value from behind the equals sign or from the next argument, checks it, and returns at the
 * first fault with a line for the user. Rules that need all options, such as the default data
 * folder, come after the loop.
 */
#include "app/Options.h"

#include <pwd.h>
#include <unistd.h>

#include "engine/core/Strings.h"

using namespace engine;

// Defaults and limits are written out by hand here, so a change in Read() or in the fields'
// defaults needs one here, too.
const char* Options::Help() {
    return R"(Usage: lumaron [options]

  --size WIDTHxHEIGHT  size of the window (as it was left; at first as the screen has room) or of a picture
                       (1280x720)
  --fullscreen         fill the screen; F11 and Alt+Enter change it at any time
  --data FOLDER        where the player's data is kept (~/.local/share/lumaron)
  --speed NUMBER       how fast the game's time runs, 0.1 to 20 (1)
  --seed NUMBER        the same chance in every run
  --panel NAME         open one panel in place of the game's start
  --shot FILE.png      draw one picture without a window, then end
  --tour [FOLDER]      play the scripted tour without a window and leave its numbered pictures (./pictures).
                       It is a new player's, unless --data says whose
  --device KIND        phone, editor, iphone or other (phone)
  --desktop            say in a window, too, why the game can't start: for a desktop's menu
  --help               this text
)";
}

/// "" for a user without a home. A folder that all users share would be no place for a save.
static std::string DefaultData() {
    const char* xdg = std::getenv("XDG_DATA_HOME");
    // Only an absolute path counts, as the XDG rules ask; with a relative one the home folder is
    // used.
    if (xdg && *xdg == '/') return std::string(xdg) + "/lumaron";
    const char* home = std::getenv("HOME");
    if (!home || !*home) {
        // Without HOME the system's list of users is asked, which may have no entry for this user.
        const passwd* user = ::getpwuid(::getuid());
        home = user ? user->pw_dir : nullptr;
    }
    return home && *home ? std::string(home) + "/.local/share/lumaron" : "";
}

std::string Options::Read(const std::vector<std::string>& arguments) {
    for (size_t i = 0; i < arguments.size(); i++) {
        std::string name = arguments[i], value;
        // Only the first equals sign splits, so --data=/a=b means the folder /a=b.
        size_t equals = name.find('=');
        bool hasValue = equals != name.npos;
        if (hasValue) {
            value = name.substr(equals + 1);
            name.erase(equals);
        }
        if (name == "--help" || name == "-h") {
            help = true;
            // Reading goes on, so a fault further along is still reported.
            continue;
        }
        // A flag takes no value: --desktop=1 gets past this and is refused below as an unknown
        // option.
        if (bool* flag = name == "--fullscreen" ? &fullScreen
                         : name == "--desktop"  ? &desktop
                                                : nullptr;
            flag && !hasValue) {
            *flag = true;
            continue;
        }
        static const char* const known[] = {"--size",  "--data", "--speed", "--seed",
                                            "--panel", "--shot", "--tour",  "--device"};
        if (std::find(std::begin(known), std::end(known), name) == std::end(known))
            return "There is no option " + arguments[i] + "; --help lists them all";
        // Only two dashes mark the next option, so --seed -5 works. An empty value as in --data=
        // is not filled from the next argument but refused below.
        if (!hasValue && i + 1 < arguments.size() && !arguments[i + 1].starts_with("--")) {
            value = arguments[++i];
            hasValue = true;
        }
        // The tour is the one option whose value may be left out.
        if (name == "--tour" && value.empty()) value = "pictures";
        if (value.empty()) return name + " needs a value; --help shows which";

        auto wrong = [&] { return name + " can't be " + value + "; --help shows what it can be"; };
        if (name == "--size") {
            size_t x = value.find('x');
            if (x == value.npos || !ParseInt(value.substr(0, x), width) ||
                !ParseInt(value.substr(x + 1), height) || width < 320 || height < 180 || width > 8192 ||
                height > 8192)
                return wrong();
            sizeGiven = true;
        } else if (name == "--speed") {
            // Asked this way round, the test also refuses NaN, for which every comparison is
            // false.
            if (!ParseFloat(value, speed) || !(speed >= 0.1f && speed <= 20)) return wrong();
        } else if (name == "--seed") {
            int64_t number;
            if (!ParseInt64(value, number)) return wrong();
            // A negative seed keeps its bits: -1 becomes the largest uint64_t.
            seed = static_cast<uint64_t>(number);
        } else if (name == "--device") {
            if (value == "phone")
                device = DeviceKind::Phone;
            else if (value == "editor")
                device = DeviceKind::Editor;
            else if (value == "iphone")
                device = DeviceKind::IPhone;
            else if (value == "other")
                device = DeviceKind::Other;
            else
                return wrong();
        } else {
            (name == "--data" ? data : name == "--panel" ? panel : name == "--shot" ? shot : tour) = value;
        }
    }
    if (!shot.empty() && !tour.empty()) return "--shot and --tour don't go together";
    // Noted before the default fills data in, since afterwards the two can't be told apart.
    dataGiven = !data.empty();
    if (!dataGiven) data = DefaultData();
    // The help needs no folder, so it is shown even to a user without a home.
    return data.empty() && !help ? "There is no home folder for the player's data; --data says where it goes"
                                 : "";
}
