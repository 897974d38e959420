using Wire;

namespace Voriz;

/// <summary>
/// The health and stamina of a bruiser. Once a frame the server turns the damage since the last one into pain, knock-outs, waking and
/// death. Clients only read the two values.
/// </summary>
public sealed partial class StatusHandeler : NetworkBehaviour
{
    /// <summary>The longest knock-out in seconds; each one makes the next 1.5 s longer.</summary>
    const float LongestKnockout = 20, KnockoutGrowth = 1.5f;

    const float SlipTime = 0.05f;

    const uint HealthBit = 1, StaminaBit = 2;

    public bool initialized = true;

    /// <summary>Whether the bruiser dies at health 0. Otherwise it is only knocked out.</summary>
    public bool canDie;

    public float maxHealth = 100, maxStamina = 100;
    public float healthRegeneration = 5;

    /// <summary>The losses of health within a frame that hurt, and that knock out.</summary>
    public float painThreshold = 10, knockoutThreshold = 25;

    public float maxUnconsciousTime = 3.5f, minUnconsciousTime = 3.5f;

    /// <summary>
    /// The values that the status bar has last shown. A bruiser sits down by itself only when it has more health than that.
    /// </summary>
    public float lastHealth, lastStamina;

    /// <summary>Whether the bruiser takes no damage.</summary>
    public bool invulnerable;

    /// <summary>Whether only force can kill the bruiser.</summary>
    public bool immortal;

    /// <summary>Whether knock-outs and death are silent.</summary>
    public bool blockAudioEvents;

    /// <summary>A factor on all damage that the bruiser takes.</summary>
    public float _damageModifer = 1;

    /// <summary>Damage since the last frame.</summary>
    public float healthDamage, staminaDamage;

    /// <summary>Seconds left of the knock-out.</summary>
    public float unconsciousTime;

    float m_health = 100, m_stamina = 100;

    /// <summary>A factor on damage, which starts at 0 after waking and reaches 1 within 4 s.</summary>
    public float dmgModifier;

    /// <summary>Whether the bruiser has been killed. It then feels no pain, is not knocked out, and nothing protects it.</summary>
    public bool dying;

    /// <summary>Whether the next update of the health kills.</summary>
    public bool forceDie;

    bool alwaysDrain;
    float staminaVibrateTimer;
    (Vector3 Point, long Frame) lastHit = (default, -1);
    Actor actor = null!;

    BodyHandeler Body => actor.bodyHandeler;

    public float health
    {
        get => m_health;
        set => Networkm_health = value;
    }

    public float stamina
    {
        get => m_stamina;
        set => Networkm_stamina = value;
    }

    float Networkm_health { set => SetSyncVar(value, ref m_health, HealthBit); }
    float Networkm_stamina { set => SetSyncVar(value, ref m_stamina, StaminaBit); }

    /// <summary>Kills the bruiser in the next frame, unless it is immortal and no force is used.</summary>
    public bool TryKill(bool forceKillImmortal, Action? killCallback = null)
    {
        if (immortal && !forceKillImmortal) return false;
        Kill();
        killCallback?.Invoke();
        return true;
    }

    /// <summary>Kills the bruiser in the next frame, whatever protects it.</summary>
    public void Kill()
    {
        if (actor.actorState == Actor.ActorState.Dead) return;
        if (!dying) Log.Info("[BRUISER] Kill: Killed");
        canDie = forceDie = dying = true;
        healthDamage = maxHealth;
    }

    /// <summary>Makes the bruiser dead at once; only the server can.</summary>
    public void KillBruiser()
    {
        if (actor.actorState == Actor.ActorState.Dead) return;
        actor.actorState = Actor.ActorState.Dead;
        Sound(EffectsHandeler.SoundType.Death);
    }

    /// <summary>Brings a dead bruiser back to life, still knocked out.</summary>
    public void Resurrect()
    {
        if (actor.actorState != Actor.ActorState.Dead) return;
        dying = canDie = forceDie = false;
        healthDamage = 0;
        health = maxHealth;
        actor.actorState = Actor.ActorState.Unconscious;
    }

    /// <summary>The point at which a contact has hurt in this frame. Null for other damage, and on clients.</summary>
    public Vector3? LastHitPoint => lastHit.Frame == Clock.Frame ? lastHit.Point : null;

    internal void NoteHit(Vector3 point) => lastHit = (point, Clock.Frame);

    public void SetMaxUnconsciousTime(float time) => maxUnconsciousTime = minUnconsciousTime = time;

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        var bits = initialState ? HealthBit | StaminaBit : syncVarDirtyBits;
        if (!initialState) writer.WritePackedUInt32(bits);
        if ((bits & HealthBit) != 0) writer.Write(m_health);
        if ((bits & StaminaBit) != 0) writer.Write(m_stamina);
        return bits != 0;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        var bits = initialState ? HealthBit | StaminaBit : reader.ReadPackedUInt32();
        if ((bits & HealthBit) != 0) m_health = reader.ReadSingle();
        if ((bits & StaminaBit) != 0) m_stamina = reader.ReadSingle();
    }

    protected override void OnAttached() => actor = Get<Actor>()!;

    protected override void OnFrame()
    {
        if (!initialized || !(NetworkServer.active || actor._overrideNetworkAuthority)) return;
        if (actor.actorState != Actor.ActorState.Dead) UpdateLiving();
        UpdateStatusBar();
    }

    void UpdateLiving()
    {
        maxUnconsciousTime = KnockoutLength(maxUnconsciousTime - Clock.Delta / 20);
        dmgModifier = Math.Clamp(dmgModifier + 0.25f * Clock.Delta, 0, 1);
        UpdateGrab();
        UpdateHealth();
        UpdateStamina();
        CheckConscious();
    }

    float KnockoutLength(float wanted) => wanted < minUnconsciousTime ? minUnconsciousTime : Math.Min(wanted, LongestKnockout);

    void UpdateGrab()
    {
        var left = Body.Grab(MovementHandeler.Side.Left);
        var right = Body.Grab(MovementHandeler.Side.Right);
        if (!left.Holds && !right.Holds) return;

        alwaysDrain = false;
        var drain = Math.Max(DrainOfHold(left), DrainOfHold(right));
        if (actor.controlHandeler.inWater) drain *= 2;
        staminaDamage += Clock.Delta * drain;
    }

    /// <summary>The stamina that the hold of a hand costs each second. The hand may also slip.</summary>
    float DrainOfHold(GrabSlot hand)
    {
        if (hand.Interactable is not { } record) return 0;
        // Destroyed and inactive objects cannot be held.
        if (record.gameObject == null || !record.gameObject.Active)
        {
            hand.Release();
            return 0;
        }
        if (record.alwaysDrain) alwaysDrain = true;
        if (record.grabModifier == InteractableObject.Grab.Break && (hand.SlippingFor += Clock.Delta) >= SlipTime) hand.Release();

        var drain = record.grabModifier switch
        {
            InteractableObject.Grab.DrainSlow => 5,
            InteractableObject.Grab.DrainMedium => 20,
            InteractableObject.Grab.DrainFast => 50,
            _ => 0,
        };
        if (drain == 0) return 0;
        alwaysDrain = true;
        if (stamina > 0) return drain;
        stamina = -20;
        hand.Release();
        actor.controlHandeler.grabDelay = Dice.Shared.Range(0, 0.1f);
        return drain;
    }

    void UpdateHealth()
    {
        var before = health;
        var now = before;
        var wasUnconscious = actor.actorState == Actor.ActorState.Unconscious;
        if (now < maxHealth) now += Clock.Delta * healthRegeneration;
        if (now > 0) now -= healthDamage * (wasUnconscious ? 0.25f : dmgModifier);
        if (invulnerable && !dying && now < before) now = before;

        var loss = before - now;
        if (!wasUnconscious && !dying && loss >= painThreshold)
        {
            if (loss >= knockoutThreshold) KnockOut();
            else actor.effectsHandeler.blink = 200;
        }
        if (forceDie)
        {
            forceDie = false;
            KillBruiser();
        }
        if (now <= 0) Collapse();

        health = Math.Clamp(now, 0, maxHealth);
        healthDamage = 0;
        ClearDamageTypes();
    }

    void Collapse()
    {
        if (canDie)
        {
            KillBruiser();
        }
        else if (!actor.IsLimp && !dying)
        {
            KnockOut();
        }
        Body.ResetLeftGrab();
        Body.ResetRightGrab();
        Body.LeftHand.PartRigidbody!.Continuous = Body.LeftForarm.PartRigidbody!.Continuous = false;
        Body.RightHand.PartRigidbody!.Continuous = Body.RightForarm.PartRigidbody!.Continuous = false;
    }

    void KnockOut()
    {
        unconsciousTime = maxUnconsciousTime = KnockoutLength(maxUnconsciousTime + KnockoutGrowth);
        actor.actorState = Actor.ActorState.Unconscious;
        CheckForDamageAchievements();
        Sound(EffectsHandeler.SoundType.KO);
    }

    void Sound(EffectsHandeler.SoundType type)
    {
        if (blockAudioEvents) return;
        var pitch = Math.Clamp(Clock.Scale / Dice.Shared.Range(0.9f, 1.1f), 0.2f, 1.8f);
        actor.effectsHandeler.AudioEvent(type, Body.Head.Position, pitch, 3);
    }

    void UpdateStamina()
    {
        var now = stamina;
        var holds = Body.leftGrabJoint != null || Body.rightGrabJoint != null;
        var onGround = actor.controlHandeler.onGround;
        if (!holds || (onGround && !alwaysDrain))
        {
            if (onGround) now = Math.Clamp(now, 0, maxStamina);
            if (now < maxStamina) now += 80 * Clock.Delta;
        }
        if (now > 0) now -= 0.8f * staminaDamage;
        stamina = Math.Clamp(now, -100, maxStamina);
        staminaDamage = 0;
        VibrateWhenTired();
    }

    /// <summary>Vibrates the pad while the stamina runs out, faster towards the end.</summary>
    void VibrateWhenTired()
    {
        staminaVibrateTimer += Clock.Delta;
        var left = stamina / maxStamina;
        if (left >= 0.5f) return;
        var calm = Math.Clamp(2 * left, 0.01f, 1);
        if (left / calm >= 0.5f * staminaVibrateTimer) return;
        if (actor.inputHandler != null) actor.inputHandler.SetVibration(0.1f, 1 - calm, 0.2f);
        staminaVibrateTimer = 0;
    }

    void CheckConscious()
    {
        if (actor.actorState != Actor.ActorState.Unconscious)
        {
            if (unconsciousTime > 0) unconsciousTime = Math.Clamp(unconsciousTime - Clock.Delta, 0, maxUnconsciousTime);
            return;
        }
        unconsciousTime = Math.Min(unconsciousTime - Clock.Delta, maxUnconsciousTime);
        if (unconsciousTime > 0) return;
        unconsciousTime = 0;
        health = maxHealth;
        dmgModifier = 0;
        actor.actorState = Actor.ActorState.Fall;
    }
}
