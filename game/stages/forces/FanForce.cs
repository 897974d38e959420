using Audio;

/// <summary>A fan whose body really spins. It blows what is in its trigger up, rests, sucks it down, and rests again.</summary>
/// <remarks>It runs on every machine, and pushes a body once for each of its colliders.</remarks>
public sealed class FanForce : Component
{
    public enum FanState { Stoped, Accelerating, Decelerating }

    public enum ForceType { Push, Pull }

    const float TopSpeed = 10, Standstill = 0.1f, FirstRest = 4, BladeTorque = 0.5f;

    /// <summary>One entry for each collider inside.</summary>
    public readonly List<Body> targetsInSphere = [];

    /// <summary>It turns about its own z; each blade flips about its own y.</summary>
    public Body fanRigidbody = null!;

    public Body[] bladeRigidbody = [];

    /// <summary>Pulses green while it pushes, and red while it pulls.</summary>
    public Light? fanLight;

    public FanState fanState;
    public ForceType forceType;

    /// <summary>Seconds of a rest and of a spin.</summary>
    public float restartDelay, activeTime;

    public float applyedTorque;
    public double power = 2;
    public float powerReduction = 1;

    /// <summary>These are as loud as the fan is fast, up to <see cref="maxVolume"/>.</summary>
    public AudioSource[] audioSource = [];

    public WindZone? windZone;
    public AudioSource? turnA, turnB, fanOn, fanLoop;
    public float fanLoopVolume = 1, fanLoopVolumeStartStep = 0.1f, fanLoopVolumeEndStep = 0.1f, maxVolume = 1;

    /// <summary>Beside the targets: a collider that has been destroyed no longer knows its body when it leaves.</summary>
    readonly List<Collider> inside = [];

    float activeTimer, fanLoopCurrentVolume;

    /// <summary>Seconds of the present rest; the first begins below zero.</summary>
    public float restartTimer { get; private set; }

    /// <summary>Radians a second, counted up to 10.</summary>
    public float fanSpeed { get; private set; }

    float Sign => forceType == ForceType.Push ? 1 : -1;

    /// <summary>The strength of the push at a speed, from 0 to 10; a twentieth of it is given in each step.</summary>
    public float ExponentialVolicty(float speed) => Math.Clamp((float)Math.Pow(speed, power) / powerReduction, 0, 10);

    public void ChangeDirection()
    {
        forceType = forceType == ForceType.Pull ? ForceType.Push : ForceType.Pull;
        if (forceType == ForceType.Push) TurnA();
        else TurnB();
    }

    public void TurnA() => turnA.Live()?.Play();
    public void TurnB() => turnB.Live()?.Play();

    /// <summary>For stages to bind; the light follows the spin by itself.</summary>
    public void DisableLight() { }

    protected override void OnStarted()
    {
        foreach (var body in bladeRigidbody.Append(fanRigidbody)) (body.SpinLimit, body.SpinDrag) = (1000, 0.1f);
        restartTimer = -FirstRest;
    }

    protected override void OnTriggerEntered(Collider other)
    {
        if (other.Body == null) return;
        inside.Add(other);
        targetsInSphere.Add(other.Body);
    }

    protected override void OnTriggerExited(Collider other)
    {
        if (inside.IndexOf(other) is not (>= 0 and var at)) return;
        inside.RemoveAt(at);
        targetsInSphere.RemoveAt(at);
    }

    protected override void OnFrame()
    {
        var driven = fanState == FanState.Accelerating;
        Cycle();
        var fade = (driven ? fanLoopVolumeStartStep : -fanLoopVolumeEndStep) * Clock.Delta;
        fanLoopCurrentVolume = Math.Clamp(fanLoopCurrentVolume + fade, 0, fanLoopVolume);
        if (fanLoop != null)
        {
            StageSound.SetVolume(fanLoop, driven ? fanLoopVolume : fanLoopCurrentVolume);
            fanLoop.Pitch = fanLoopCurrentVolume;
        }

        var pulse = 0.5f - MathF.Abs((float)(Clock.Now % 1) - 0.5f);
        var lit = fanSpeed > Standstill ? pulse : 0;
        if (fanLight != null) fanLight.Colour = forceType == ForceType.Pull ? new Colour(lit, 0, 0, pulse) : new Colour(0, lit, 0, pulse);
        if (windZone != null) windZone.Strength = Sign * Math.Clamp(fanSpeed * 10 - 1, 0, 1000);
        foreach (var source in audioSource) StageSound.SetVolume(source, Math.Clamp(fanSpeed, 0, maxVolume));
    }

    protected override void OnStep()
    {
        fanSpeed = Math.Min(fanRigidbody.Spin.Length(), TopSpeed);
        var push = Vector3.UnitY * (Sign * ExponentialVolicty(fanSpeed) / 20);
        foreach (var body in targetsInSphere) body.Push(push, PushKind.Velocity);

        fanRigidbody.SpinDrag = fanState switch { FanState.Accelerating => 0, FanState.Decelerating => 100, _ => 10_000 };
        if (fanState == FanState.Accelerating)
        {
            var torque = Math.Clamp(applyedTorque + 10 * Clock.Step, 1, forceType == ForceType.Pull ? 50 : 100);
            fanRigidbody.TwistLocal(Vector3.UnitZ * torque, PushKind.Velocity);
        }
        else applyedTorque = 0;
        foreach (var blade in bladeRigidbody) blade.TwistLocal(Vector3.UnitY * (Sign * BladeTorque), PushKind.Velocity);
    }

    void Cycle()
    {
        switch (fanState)
        {
            case FanState.Stoped when (restartTimer += Clock.Delta) >= restartDelay:
                (restartTimer, fanState) = (0, FanState.Accelerating);
                fanOn.Live()?.Play();
                break;
            case FanState.Accelerating when (activeTimer += Clock.Delta) >= activeTime:
                (activeTimer, fanState) = (0, FanState.Decelerating);
                break;
            case FanState.Decelerating when fanSpeed <= Standstill:
                // The blades flap three times, and end up the other way round.
                fanState = FanState.Stoped;
                ChangeDirection();
                Later(ChangeDirection, 0.25f);
                Later(ChangeDirection, restartDelay - 0.5f);
                break;
        }
    }
}
