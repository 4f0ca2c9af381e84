// The state machine of heroes and enemies. All behaviour lives in the states; each has one instance for all
// actors.
#pragma once
#include "shell/base/MDebug.h"

template <class T>
class RoleStateBase {
public:
    Ref<T> Target;  ///< the actor that entered last

    virtual ~RoleStateBase() = default;
    virtual void Enter(T&) { MDebug::Log("?>??????"); }
    virtual void Execute(T&) {}
    /// Only ChangeState runs it. What must end with a state, the owner's EndMove ends.
    virtual void Exit(T&) {}
    virtual void StateExitSth(T&) {}
};

/// Gives a state its one instance:  class PlayerIdle : public SharedState<PlayerIdle, Player>
template <class State, class T>
class SharedState : public RoleStateBase<T> {
public:
    static State& Instance() {
        static State instance;
        return instance;
    }
};

template <class T>
class RoleStateMachine {
public:
    explicit RoleStateMachine(T& owner) : m_pOwner(owner) {}

    /// Enters also the state that is current. A transition asked for inside Enter completes at once.
    void SetCurrentState(RoleStateBase<T>& state) {
        if (m_pCurrentState) m_pCurrentState->StateExitSth(m_pOwner);
        Begin(state);
    }
    void SMUpdate() {
        if (m_pCurrentState) m_pCurrentState->Execute(m_pOwner);
    }
    /// The transition that remembers the state it leaves. Without a new state the machine stays as it is.
    void ChangeState(RoleStateBase<T>* pNewState) {
        if (!pNewState) return MDebug::LogError("bu cun zai de zhuang tai");
        if (m_pCurrentState) m_pCurrentState->Exit(m_pOwner);
        m_pPreviousState = m_pCurrentState;
        Begin(*pNewState);
    }
    void RevertToPreviousState() { ChangeState(m_pPreviousState); }
    /// None before the first transition.
    RoleStateBase<T>* CurrentState() const { return m_pCurrentState; }
    RoleStateBase<T>* PreviousState() const { return m_pPreviousState; }
    void log() {}

private:
    void Begin(RoleStateBase<T>& state) {
        m_pOwner.EndMove();
        m_pCurrentState = &state;
        state.Target = &m_pOwner;
        state.Enter(m_pOwner);
    }

    T& m_pOwner;
    RoleStateBase<T>* m_pCurrentState = nullptr;
    RoleStateBase<T>* m_pPreviousState = nullptr;
};
