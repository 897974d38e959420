using Skein.StateSync;

/// <summary>The body of a computer's crane: eases its tip towards the aim, keeps its piston together, and sounds as it moves.</summary>
public sealed class Crane : Component
{
    /// <summary>Where it is, seen from above, is the first aim.</summary>
    public Transform? craneTarget;

    public Body? machineDeck, mainJib, pistonStart, pistonMiddle, pistonEnd, armTip, hook;

    /// <summary>The base, which travels along its own forward.</summary>
    public Body? lowerHalf;

    /// <summary>The share of its way that the tip goes in a second.</summary>
    public float movementDampening;

    public bool AllowAudio = true;
    public Audio.GeneralAudioData? translateAudioData, rotateAudioData;

    /// <summary>The aim, at height 0.</summary>
    public Vector3 targetPosition;

    Audio.PooledAudioSource? craneTranslateAudioSource, craneRotateAudioSource;
    Transform? heardAt;

    protected override void OnStarted()
    {
        if (AllowAudio && machineDeck != null)
        {
            heardAt = machineDeck.Transform;
            craneTranslateAudioSource = CraneSounds.Start(translateAudioData, heardAt);
            craneRotateAudioSource = CraneSounds.Start(rotateAudioData, heardAt);
        }
        if (craneTarget != null) targetPosition = craneTarget.Position with { Y = 0 };
    }

    protected override void OnStep()
    {
        if (pistonStart != null && pistonEnd != null && pistonMiddle != null && !pistonMiddle.GameObject.FollowsServer())
            pistonMiddle.MoveTo(pistonMiddle.Position = (pistonStart.Position + pistonEnd.Position) / 2);
        if (armTip == null || armTip.GameObject.FollowsServer()) return;
        var tip = armTip.Position;
        armTip.MoveTo(Vector3.Lerp(tip, targetPosition with { Y = tip.Y }, Math.Clamp(Clock.Step * movementDampening, 0, 1)));
    }

    protected override void OnFrame()
    {
        CraneSounds.FollowJib(craneTranslateAudioSource, mainJib);
        CraneSounds.FollowDeck(craneRotateAudioSource, machineDeck);
    }

    protected override void OnDestroyed()
    {
        Audio.StageSound.Release(ref craneTranslateAudioSource, heardAt);
        Audio.StageSound.Release(ref craneRotateAudioSource, heardAt);
    }
}
