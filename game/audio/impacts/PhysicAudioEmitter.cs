using KZ.Networking.Router;
using Skein.StateSync.Routers;
using Wire;

namespace Audio;

/// <summary>Plays an impact sound when a body hits something: the harder, the louder and lower.</summary>
/// <remarks>On clients, the sounds of a synced body come from the server through the router, not from its own contacts.</remarks>
public sealed class PhysicAudioEmitter : Component
{
    public const int MAX_COLLISION_POINTS = 4;

    /// <summary>Keeps the pitch above 0, at which a clip would never end and never free its source.</summary>
    public const float LowestPitch = 0.15f;

    const float RetriggerSeconds = 0.25f;

    public enum ImpactState { None, Soft, Hard }

    public PhysicsAudioData? audioData;
    public RigidbodySyncRouter? Sync;

    /// <summary>The router that sends the sounds to clients; by default the stage's.</summary>
    public PhysicsAudioRouter? AudioRouter;

    public ImpactState currentImpactState;

    float enableTimer, retriggerDelay = 0.5f;

    /// <summary>
    /// Whether the server decides about the sounds. It also does for resting pieces of the stage, which are kinematic on clients and have
    /// no contacts there.
    /// </summary>
    bool Synced => Sync != null && (Sync.Syncing || Sync.KZEsDelMapa());

    /// <summary>Mutes an object that has just appeared, while it settles.</summary>
    public void OnReset() => enableTimer = audioData.Live()?.enableCooldownDelay ?? enableTimer;

    public void UpdateImpl()
    {
        if (retriggerDelay >= 0 && (retriggerDelay -= Clock.Delta) < 0) currentImpactState = ImpactState.None;
        if (enableTimer >= 0) enableTimer -= Clock.Delta;
    }

    public void SetImpactState(ImpactState newState) => currentImpactState = newState;

    public void ImpactSoundCheck(Contact collision)
    {
        var magnitude = collision.RelativeVelocity.Length();
        if (!HasData() || magnitude < audioData!.softTriggerThreshold) return;
        Span<Vector3> collisionPoints = stackalloc Vector3[Math.Min(collision.Points.Length, MAX_COLLISION_POINTS)];
        for (var i = 0; i < collisionPoints.Length; i++) collisionPoints[i] = collision.Points[i].Position;
        ImpactSoundCheck(magnitude, collision.OtherObject.Transform.Position, collisionPoints);
    }

    /// <summary>Plays the sound in the middle of the contact points; without any, at the position.</summary>
    public void ImpactSoundCheck(float magnitude, Vector3 position, ReadOnlySpan<Vector3> contactPoints = default)
    {
        if (NetworkClient.active && !NetworkServer.active && Synced || !HasData()) return;
        var data = audioData!;
        var hard = magnitude > data.hardTriggerThreshold;
        var clips = data.ClipsOf(hard);
        if (clips.Length == 0) return;

        if (contactPoints.Length > 0) position = Vector3.Zero;
        foreach (var point in contactPoints) position += point / contactPoints.Length;
        var (cap, lowest, highest) = hard
            ? (data.hardImpactVolumeModifier, data.minHardImpactPitchModifier, data.maxHardImpactPitchModifier)
            : (data.softImpactVolumeModifier, data.minSoftImpactPitchModifier, data.maxSoftImpactPitchModifier);
        var index = StageSound.Dice.Range(0, clips.Length);
        var volume = Math.Clamp(MathF.Log2(magnitude), 0, cap);
        var pitch = Math.Max(StageSound.Dice.Range(lowest, highest) - 0.025f * magnitude, LowestPitch);

        StageSound.PlayEffect(clips[index], position, volume, pitch);
        currentImpactState = hard ? ImpactState.Hard : ImpactState.Soft;
        retriggerDelay = RetriggerSeconds;
        if (NetworkServer.active && Synced && AudioRouter != null)
            AudioRouter.SendEmittionEvent(data, index, hard, position.AsVector2(), volume, pitch);
    }

    protected override void OnCreated()
    {
        // Also looks at inactive objects, because a scene's networked objects are inactive until they are spawned.
        if (AudioRouter == null && Sync != null) AudioRouter = Find.First<PhysicsAudioRouter>(inactive: true);
        if (AudioRouter != null && audioData != null) AudioRouter.RegisterEmitterData(audioData);
    }

    protected override void OnEnabled()
    {
        OnReset();
        PhysicsAudioManager.Instance.Live()?.AddPhysicsAudioEmitter(this);
    }

    protected override void OnContactBegan(Contact contact)
    {
        if (retriggerDelay <= 0 && enableTimer <= 0) ImpactSoundCheck(contact);
    }

    protected override void OnDisabled() => PhysicsAudioManager.Instance.Live()?.RemovePhysicsAudioEmitter(this);

    bool HasData()
    {
        if (audioData == null) LogLV.LogFormatW("Tried to play sound on {0}, but no audio data was found", Name);
        return audioData != null;
    }
}
