using KZ.Networking.Sync;
using Skein.Environment.Fracturing;
using Skein.StateSync;
using Voriz;
using Wire;

namespace KZ.Environment.Breakable;

/// <summary>Lets blows wear a thing down until it breaks. The server judges them from the round's start on; every machine hears of them.</summary>
public class ObjectHealth : NetworkBehaviour, IBreakable
{
    /// <summary>Less than this is wear: being stood on, carried and bumped into.</summary>
    const float LeastDamage = 0.8f;

    /// <summary>Fist, forearm and elbow land one after the other, and are one blow.</summary>
    const float Respite = 0.25f;

    const float CrashShare = 0.55f;
    const byte Whole = byte.MaxValue;

    public float MaxHealth = 12;

    /// <summary>No blow but a fatal one takes more than this share.</summary>
    public float MostPerHit = 1;

    /// <summary>Flying into something at this speed takes a good half of its health.</summary>
    public float CrashSpeed = float.PositiveInfinity;

    Body? body;
    float lost, speed;
    byte share = Whole;
    double nextHit;
    bool started;

    /// <summary>Dropped onto the stage during a round, it is spared its first landing.</summary>
    bool falling;

    public event Action? OnBroken;

    /// <summary>It has lost health and is still whole. Not raised for what happened before this machine joined.</summary>
    public event Action? OnHit;

    public bool IsBroken { get; private set; }

    /// <summary>The share of its health that is left, from 0 to 1.</summary>
    public float Left => share / (float)Whole;

    /// <summary>On the server: the bruiser that dealt the last blow, or null.</summary>
    public Actor? LastHitBy { get; private set; }

    /// <summary>It was broken already when this machine joined.</summary>
    public bool BrokeUnseen { get; private set; }

    /// <summary>Takes health, on the server.</summary>
    public void Damage(float amount, Actor? by = null)
    {
        if (!NetworkServer.active || IsBroken || !(amount > 0)) return;
        (lost, LastHitBy) = (lost + amount, by);
        SetShare((byte)Math.Clamp(MathF.Ceiling((1 - lost / MaxHealth) * Whole), 0, Whole));
    }

    /// <summary>Breaks it at once, on the server.</summary>
    public void Break()
    {
        if (NetworkServer.active) SetShare(0);
    }

    public override float GetNetworkSendInterval() => 0;

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        if (!initialState) writer.WritePackedUInt32(syncVarDirtyBits);
        if (!initialState && syncVarDirtyBits == 0) return false;
        writer.Write(share);
        return true;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        if (initialState) share = reader.ReadByte();
        else if (reader.ReadPackedUInt32() != 0) SetShare(reader.ReadByte());
    }

    public override void OnStartClient()
    {
        if (share > 0 || IsBroken) return;
        BrokeUnseen = true;
        Finish();
    }

    /// <summary>What breaking does to the thing itself, on every machine.</summary>
    protected virtual void Shatter()
    {
        if (Get<NetFractureSync>() is not { } fracture) return;
        // Also on a client: a thing that was dropped onto the stage has no number in the router's list.
        if (BrokeUnseen) fracture.Vanish();
        else if (NetworkServer.active) fracture.Break(Transform.Position, MaxHealth);
        else fracture.TriggerFracture(Transform.Position, MaxHealth);
    }

    protected override void OnAttached() => body = Get<Body>();

    protected override void OnStarted()
    {
        if (NetworkServer.active) RoundStart.Await(GameStarted);
        falling = started && body != null && !body.Kinematic;
    }

    // By the time of a contact the body has been stopped.
    protected override void OnStep() => speed = body != null && !body.Asleep ? body.Velocity.Length() : 0;

    protected override void OnContactBegan(Contact contact)
    {
        if (!NetworkServer.active || Clock.Now < nextHit || contact.Points.Length == 0) return;
        if (!(started |= JointBreakSyncTrigger.JointsActive)) return;
        var damage = HitDamage.Of(contact);
        if (damage < HitDamage.Fatal) damage = Math.Min(damage, MaxHealth * MostPerHit);
        if (Crashes(contact) && !falling) damage = Math.Max(damage, MaxHealth * CrashShare);
        falling = false;
        if (damage < LeastDamage) return;
        nextHit = Clock.Now + Respite;
        Damage(damage, MasterBreakCache.LookupBruiser(contact.Other));
    }

    protected override void OnDestroyed() => RoundStart.Forget(GameStarted);

    void GameStarted() => started = true;

    /// <summary>A limb that flies at it is a blow, not a crash; and what is carried is spared.</summary>
    bool Crashes(in Contact contact) =>
        body != null && body.TiedBy.IsEmpty && Math.Min(speed, contact.RelativeVelocity.Length()) >= CrashSpeed
        && Vector3.Dot(contact.Points[0].Normal, contact.RelativeVelocity) >= CrashSpeed / 2;

    void SetShare(byte value)
    {
        if (IsBroken || value == share) return;
        SetSyncVar(value, ref share, 1);
        if (share > 0) SafeCall.Raise(OnHit);
        else Finish();
    }

    void Finish()
    {
        IsBroken = true;
        SafeCall.Raise(OnBroken);
        Shatter();
    }
}
