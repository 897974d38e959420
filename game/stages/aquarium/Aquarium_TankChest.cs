using Audio;
using KZ.Game.Critters;

/// <summary>A treasure chest that opens and shuts by itself; while it is open it bubbles and creaks.</summary>
public sealed class Aquarium_TankChest : Component
{
    const float HeardWithin = 10, HeardUpTo = 50;

    public Body? chestLid;

    /// <summary>The torque on the lid, about the world's x axis.</summary>
    public float hingeSpeed;

    /// <summary>Seconds until it has opened, for which it so stays shut; and until it has closed.</summary>
    public float openedTime, closedTime;

    public ParticleSystem? bubbles;
    public int bubbleRate;
    public GeneralAudioData? bubbleChestAudioData;

    public bool open;
    public float timer, triggerDelay;

    /// <summary>What has the bubbles' rate.</summary>
    ParticleSystem? bubblesEmmisionModule;

    protected override void OnStarted() => bubblesEmmisionModule = bubbles;

    protected override void OnFrame()
    {
        if ((timer -= Clock.Delta) <= 0) (timer, open) = (open ? openedTime : closedTime, !open);
        if (bubblesEmmisionModule != null) bubblesEmmisionModule.Rate = open ? bubbleRate : 0;
        if (chestLid != null) chestLid.Twist(Vector3.UnitX * (open ? -hingeSpeed : hingeSpeed));
        if (open && triggerDelay <= 0 && bubbleChestAudioData != null && bubbleChestAudioData.GetClip() is var take && take)
        {
            triggerDelay = take.clip!.Length;
            CritterExtensions.Play(take, Transform, HeardWithin, HeardUpTo);
        }
        triggerDelay = Math.Max(triggerDelay - Clock.Delta, 0);
    }
}
