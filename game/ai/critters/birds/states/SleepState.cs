namespace KZ.FSM.Bird;

/// <summary>The bird waits where the stage has placed it, with its wings folded.</summary>
public sealed class SleepState(BirdFSM machine) : BirdFSMState("Sleep", BirdStateID.Sleeping, machine)
{
    public override void EnterServer()
    {
        base.EnterServer();
        actorRef.ChangePartGravity(false);
    }

    public override void FixedUpdateLogicServer()
    {
        AddTime();
        actorRef.FoldWings();
        actorRef.SitUp();
    }
}
