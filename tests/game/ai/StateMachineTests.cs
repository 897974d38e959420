/*
 * Checks which hooks a state machine calls as server, as client and without a network. Machine
 * offers a Telling as its initial state, and Telling writes the name of each hook it receives into
 * the machine's Diary. The role must be running before the machine is created, which is why the
 * steps come first.
 */
using KZ.FSM;
using KZ.Show;
using Tests.game.net;

namespace Tests.game.ai;

public sealed class StateMachineTests : NetTest
{
    [Theory]
    [InlineData("Server")]
    [InlineData("Client")]
    [InlineData("")]
    public void A_machine_calls_only_the_hooks_of_its_role_and_leaves_a_state_before_it_enters_it_again(string role)
    {
        if (role == "Server") StartHost();
        if (role == "Client") Manager.LaunchClient("127.0.0.1", RawPeer.FreePort());
        Steps(8);
        var machine = new GameObject("Machine").Add<Machine>();
        Steps(1);
        // The step has already entered the initial state, but the name is only filled by
        // ChangeState.
        Assert.Equal("", machine.StateName);
        machine.ChangeState(machine.currentState);
        Assert.Equal("Only", machine.StateName);
        machine.ChangeState(null);
        Steps(1);

        // The first step gives Enter and the three updates, changing to the same state gives Exit
        // and Enter, and null gives the last Exit. The final step adds nothing.
        string[] hooks = role == "" ? [] : ["Enter", "FixedUpdateLogic", "UpdateLogic", "LateUpdateLogic", "Exit", "Enter", "Exit"];
        Assert.Equal(hooks.Select(hook => hook + role), machine.Diary);
    }

    sealed class Machine : StateMachine
    {
        public List<string> Diary { get; } = [];

        public override BaseState GetInitialState() => new Telling(this);
    }

    sealed class Telling(Machine machine) : BaseState("Only", machine)
    {
        public override void EnterServer() => Tell();
        public override void UpdateLogicServer() => Tell();
        public override void FixedUpdateLogicServer() => Tell();
        public override void LateUpdateLogicServer() => Tell();
        public override void ExitServer() => Tell();
        public override void EnterClient() => Tell();
        public override void UpdateLogicClient() => Tell();
        public override void FixedUpdateLogicClient() => Tell();
        public override void LateUpdateLogicClient() => Tell();
        public override void ExitClient() => Tell();

        /// <summary>
        /// The compiler fills in the caller's name, so a call from EnterServer writes
        /// "EnterServer".
        /// </summary>
        void Tell([System.Runtime.CompilerServices.CallerMemberName] string hook = "") => machine.Diary.Add(hook);
    }
}
