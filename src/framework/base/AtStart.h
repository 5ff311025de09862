#pragma once

namespace game {

/// A step that the client takes once when it starts, such as joining a dispatcher or setting a port. It is declared in
/// the source that it concerns, so no shared file lists the features. The order of the steps is not defined.
///
///     const AtStart kJoinMail([] { MailRequestDispatcher::Join(); });
class AtStart {
public:
    /// Notes a step for the start of the program. Only for objects at namespace scope.
    explicit AtStart(void (*step)());
    AtStart(const AtStart&) = delete;
    AtStart& operator=(const AtStart&) = delete;

    /// Takes the steps of all sources in the program. Called once for each engine, after the floors are connected.
    static void RunAll();

private:
    void (*const step_)();
    const AtStart* const previous_;
};

} // namespace game
