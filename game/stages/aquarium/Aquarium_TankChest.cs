using Audio;
using KZ.Game.Critters;

/// <summary>A treasure chest that opens and closes by itself, and bubbles and creaks while open.</summary>
public sealed class Aquarium_TankChest : Component
{
    const float HeardWithin = 10, HeardUpTo = 50;

    public Body? chestLid;

    /// <summary>Torque on the lid about the world's x axis.</summary>
    public float hingeSpeed;

    /// <summary>Seconds in the closed state, and seconds in the open state.</summary>
    public float openedTime, closedTime;

    public ParticleSystem? bubbles;
    public int bubbleRate;
    public GeneralAudioData? bubbleChestAudioData;

    public bool open;
    public float timer, triggerDelay;

    /// <summary>Particle system whose rate follows the lid.</summary>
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
