using KZ.Networking.Sync;
using Skein.Environment.Fracturing;
using Skein.StateSync;
using Voriz;
using Wire;

namespace KZ.Environment.Breakable;

/// <summary>
/// The health of an object that breaks under blows. The server computes the damage from the start of the round on, and syncs the health.
/// </summary>
public class ObjectHealth : NetworkBehaviour, IBreakable
{
    /// <summary>The threshold below which damage is ignored, as from standing on the object, carrying it or bumping into it.</summary>
    const float LeastDamage = 0.8f;

    /// <summary>The seconds in which further contacts belong to the same blow. Fist, forearm and elbow hit one after the other.</summary>
    const float BlowTime = 0.25f;

    const float CrashShare = 0.55f;
    const byte Whole = byte.MaxValue;

    public float MaxHealth = 12;

    /// <summary>The greatest share of the health that a single blow takes, unless it is fatal.</summary>
    public float MostPerHit = 1;

    /// <summary>The speed of an impact that takes a good half of the health.</summary>
    public float CrashSpeed = float.PositiveInfinity;

    Body? body;
    float lost, speed;
    byte share = Whole;
    double nextHit;
    bool started;

    /// <summary>Whether the object was dropped onto the stage during the round and has yet to land. The landing does no damage.</summary>
    bool falling;

    public event Action? OnBroken;

    /// <summary>Raised when the object has lost health and is still whole. Damage from before this machine joined does not count.</summary>
    public event Action? OnHit;

    public bool IsBroken { get; private set; }

    /// <summary>The share of the health that is left, from 0 to 1.</summary>
    public float Left => share / (float)Whole;

    /// <summary>The bruiser that dealt the last blow, or null. Known on the server only.</summary>
    public Actor? LastHitBy { get; private set; }

    /// <summary>Whether the object had already broken when this machine joined.</summary>
    public bool BrokeUnseen { get; private set; }

    /// <summary>Reduces the health. Works on the server only.</summary>
    public void Damage(float amount, Actor? by = null)
    {
        if (!NetworkServer.active || IsBroken || !(amount > 0)) return;
        lost += amount;
        LastHitBy = by;
        SetShare((byte)Math.Clamp(MathF.Ceiling((1 - lost / MaxHealth) * Whole), 0, Whole));
    }

    /// <summary>Breaks the object at once. Works on the server only.</summary>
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

    /// <summary>Destroys the object itself, on every machine.</summary>
    protected virtual void Shatter()
    {
        if (Get<NetFractureSync>() is not { } fracture) return;
        // Clients do this themselves, because an object that was dropped onto the stage has no number in the router's list.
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

    // Stored in each step, because at the time of a contact the body has already been stopped.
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
        nextHit = Clock.Now + BlowTime;
        Damage(damage, MasterBreakCache.LookupBruiser(contact.Other));
    }

    protected override void OnDestroyed() => RoundStart.Forget(GameStarted);

    void GameStarted() => started = true;

    /// <summary>
    /// Whether the object itself has crashed into something. A limb that hits it is a blow instead, and carried objects are spared.
    /// </summary>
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
