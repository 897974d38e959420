using Audio;

/// <summary>A fan with a physically spinning body. It blows what is in its trigger up, rests, sucks it down, and rests again.</summary>
/// <remarks>Runs on every machine. A body with several colliders is pushed once for each.</remarks>
public sealed class FanForce : Component
{
    public enum FanState { Stoped, Accelerating, Decelerating }

    public enum ForceType { Push, Pull }

    const float TopSpeed = 10, Standstill = 0.1f, FirstRest = 4, BladeTorque = 0.5f;

    /// <summary>Bodies inside the trigger, with one entry for each of their colliders.</summary>
    public readonly List<Body> targetsInSphere = [];

    /// <summary>The rotor, which spins about its own z axis. Each blade flips about its own y axis.</summary>
    public Body fanRigidbody = null!;

    public Body[] bladeRigidbody = [];

    /// <summary>Light that pulses green during a push and red during a pull.</summary>
    public Light? fanLight;

    public FanState fanState;
    public ForceType forceType;

    /// <summary>Duration of a rest and of a spin, in seconds.</summary>
    public float restartDelay, activeTime;

    public float applyedTorque;
    public double power = 2;
    public float powerReduction = 1;

    /// <summary>Sources whose volume follows the fan's speed, up to <see cref="maxVolume"/>.</summary>
    public AudioSource[] audioSource = [];

    public WindZone? windZone;
    public AudioSource? turnA, turnB, fanOn, fanLoop;
    public float fanLoopVolume = 1, fanLoopVolumeStartStep = 0.1f, fanLoopVolumeEndStep = 0.1f, maxVolume = 1;

    /// <summary>
    /// Colliders that belong to <see cref="targetsInSphere"/>, index by index: a destroyed collider no longer knows its body when it
    /// leaves.
    /// </summary>
    readonly List<Collider> inside = [];

    float activeTimer, fanLoopCurrentVolume;

    /// <summary>Seconds since the present rest began. The first rest is longer, so it starts below zero.</summary>
    public float restartTimer { get; private set; }

    /// <summary>Angular speed in radians a second, capped at 10.</summary>
    public float fanSpeed { get; private set; }

    float Sign => forceType == ForceType.Push ? 1 : -1;

    /// <summary>Push strength at a fan speed, from 0 to 10. Each physics step applies a twentieth of it.</summary>
    public float ExponentialVolicty(float speed) => Math.Clamp((float)Math.Pow(speed, power) / powerReduction, 0, 10);

    public void ChangeDirection()
    {
        forceType = forceType == ForceType.Pull ? ForceType.Push : ForceType.Pull;
        if (forceType == ForceType.Push) TurnA();
        else TurnB();
    }

    public void TurnA() => turnA.Live()?.Play();
    public void TurnB() => turnB.Live()?.Play();

    /// <summary>Does nothing: the light follows the spin by itself.</summary>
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
                restartTimer = 0;
                fanState = FanState.Accelerating;
                fanOn.Live()?.Play();
                break;
            case FanState.Accelerating when (activeTimer += Clock.Delta) >= activeTime:
                activeTimer = 0;
                fanState = FanState.Decelerating;
                break;
            case FanState.Decelerating when fanSpeed <= Standstill:
                // The blades flip three times, and end up reversed.
                fanState = FanState.Stoped;
                ChangeDirection();
                Later(ChangeDirection, 0.25f);
                Later(ChangeDirection, restartDelay - 0.5f);
                break;
        }
    }
}
