#include "openfl/Lib.h"

#include "lime/app/Application.h"
#include "platform/host.h"
#include "platform/log.h"
#include "runtime/script_rights.h"

#include <optional>

namespace openfl {

Ref<display::Sprite> Lib::current;
Ref<lime::app::Application> Lib::application;

int Lib::getTimer() { return int(platform::host().now() / 1000); }

void Lib::getURL(Value request, String) {
    // A text, or a request object that carries one.
    String address = request.isText() ? request.text() : getProperty(request, "url").to<String>();
    if (ScriptRights::areLimited()) { // which could open one in every frame
        constexpr int PAUSE = 1000;
        static std::optional<int> last;
        if (last && getTimer() >= *last && getTimer() - *last < PAUSE)
            return platform::log("Not opened, so soon after another page: " + address.std());
        last = getTimer();
    }
    platform::host().openAddress(address.std());
}

} // namespace openfl
