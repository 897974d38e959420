using Skein.StateSync;

/// <summary>A computer-driven crane: moves its tip smoothly towards the aim, aligns its piston, and plays its engine sounds.</summary>
public sealed class Crane : Component
{
    /// <summary>Object whose horizontal position is the first aim.</summary>
    public Transform? craneTarget;

    public Body? machineDeck, mainJib, pistonStart, pistonMiddle, pistonEnd, armTip, hook;

    /// <summary>The base, which drives along its own forward axis.</summary>
    public Body? lowerHalf;

    /// <summary>Rate at which the tip approaches the aim: the share of the way in a second.</summary>
    public float movementDampening;

    public bool AllowAudio = true;
    public Audio.GeneralAudioData? translateAudioData, rotateAudioData;

    /// <summary>The current aim, at height 0.</summary>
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
