#include "platform/fault_handler.h"

#include <atomic>
#include <csignal>
#include <cstring>
#include <pthread.h>
#include <ucontext.h>
#include <unistd.h>

namespace platform {

static FaultHandler handler = nullptr;

static std::uintptr_t placeOf(const void* context) {
#if defined(__x86_64__)
    return static_cast<const ucontext_t*>(context)->uc_mcontext.gregs[REG_RIP];
#elif defined(__aarch64__)
    return static_cast<const ucontext_t*>(context)->uc_mcontext.pc;
#endif
}

static void onFault(int signal, siginfo_t*, void* context) {
    static std::atomic<bool> handling{false};
    static pthread_t thread;
    if (handling.exchange(true)) {
        // The handler has failed itself; or another thread has, which lets the first one finish.
        while (!pthread_equal(thread, pthread_self())) pause();
        _exit(1);
    }
    thread = pthread_self();
    std::signal(SIGALRM, [](int) { _exit(1); });
    alarm(10);
    handler(sigdescr_np(signal), Backtrace::here().from(placeOf(context)));
    _exit(1);
}

void setFaultHandler(FaultHandler next) {
    // A stack of its own, since endless recursion leaves nothing of the old one; a large one, because reading
    // debug information and showing a message box take their share.
    static char stack[1 << 20];
    stack_t ownStack{.ss_sp = stack, .ss_flags = 0, .ss_size = sizeof stack};
    sigaltstack(&ownStack, nullptr);

    handler = next;
    struct sigaction action {};
    action.sa_sigaction = onFault;
    action.sa_flags = SA_SIGINFO | SA_ONSTACK | SA_NODEFER;
    for (int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) sigaction(signal, &action, nullptr);
}

} // namespace platform
