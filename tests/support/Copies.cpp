/*
 * Forks, runs the work in the child and brings its string back through a pipe. The child leaves by
 * Answer alone and never returns into the caller's code.
 */
#include "support/Copies.h"

#include <sys/wait.h>
#include <unistd.h>

#include "engine/storage/Preferences.h"

[[noreturn]] static void Answer(int to, const std::function<std::string()>& work, int seconds) {
    // The default action of SIGALRM kills the child, which the parent then reports as a death by
    // signal.
    alarm(static_cast<unsigned>(seconds));
    std::string answer;
    try {
        answer = work();
    } catch (const std::exception& error) {
        answer = std::string("died: ") + error.what();
    }
    for (size_t at = 0; at < answer.size();) {
        const ssize_t written = write(to, answer.data() + at, answer.size() - at);
        if (written <= 0) break;
        at += static_cast<size_t>(written);
    }
    _exit(0);
}

std::string InACopy(const std::function<std::string()>& work, int seconds) {
    int ends[2];
    if (pipe(ends) != 0) return "died: there is no pipe";
    engine::Preferences::Flush();  // so that no write is under way
    const pid_t copy = fork();
    if (copy == 0) Answer(ends[1], work, seconds);
    // While the parent holds this end open, read would never see the end of the data.
    close(ends[1]);
    std::string answer;
    char part[65536];
    for (ssize_t count; (count = read(ends[0], part, sizeof part)) > 0;)
        answer.append(part, static_cast<size_t>(count));
    close(ends[0]);
    int status = 0;
    // Reading comes before waiting, because a child with a long answer blocks on a full pipe until
    // someone reads.
    waitpid(copy, &status, 0);
    return WIFSIGNALED(status) ? "died: signal " + std::to_string(WTERMSIG(status)) : answer;
}
