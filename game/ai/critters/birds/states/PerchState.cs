using static KZ.Game.Critters.BirdActor;

namespace KZ.FSM.Bird;

/// <summary>The bird sits on its perch, pecks and hops, until its time is over or a bruiser comes near.</summary>
public sealed class PerchState(BirdFSM machine) : CalmState("Perch", BirdStateID.Perch, machine)
{
    /// <summary>The time in this state after which the bird may peck or hop again.</summary>
    float perchActionTime;

    float Pause => Dice.Shared.Range(actorRef.MinPerchActionTime, actorRef.MaxPerchActionTime);

    public override void EnterServer()
    {
        base.EnterServer();
        actorRef.BreakJoint();
        SetDuration(actorRef.MinPerchTime, actorRef.MaxPerchTime);
        perchActionTime = Pause;
        actorRef.ChangePartGravity(true);
    }

    public override void FixedUpdateLogicServer()
    {
        if (!BeginAwakeStep()) return;
        UpdateAnger();
        actorRef.FoldWings();
        if (actorRef.ShouldFlyAway())
        {
            actorRef.SitUp();
            actorRef.Change(BirdStateID.Wandering);
        }
        else if (birdMachine.currTimeInState > birdMachine.maxTimeInState)
        {
            ChooseNext();
        }
        else
        {
            if (birdMachine.currTimeInState > perchActionTime && HasGround(2)) Fidget();
            actorRef.SitUp();
            AnimateFace(TweetType.Idle);
        }
    }

    void Fidget()
    {
        perchActionTime = birdMachine.currTimeInState + Pause;
        var whim = Dice.Shared.Range(0, 100f);
        if (whim > 75) actorRef.HopAction();
        else if (whim > 50) actorRef.PeckAction();
    }
}
