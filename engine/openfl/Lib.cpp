/*
 * Tells the time since the start and opens web pages through the platform's host, with a limit on
 * pages while scripts have limited rights.
 */
#include "openfl/Lib.h"

#include "lime/app/Application.h"
#include "platform/allowance.h"
#include "platform/host.h"
#include "platform/log.h"
#include "runtime/script_rights.h"

namespace openfl {

Ref<display::Sprite> Lib::current;
Ref<lime::app::Application> Lib::application;

int Lib::getTimer() { return int(platform::host().now() / 1000); }

void Lib::getURL(Value request, String) {
    // A text, or a request object that carries one.
    String address = request.isText() ? request.text() : getProperty(request, "url").to<String>();
    static platform::Allowance pages(3, 0.05);
    // take() runs only under limited rights, so other calls use up nothing.
    if (ScriptRights::areLimited() && !pages.take())
        return platform::log("Not opened, so soon after another page: " + address.std());
    platform::host().openAddress(address.std());
}

} // namespace openfl
