using KZ.Stages.Vents;
using Wire;

namespace KZ.Content;

/// <summary>
/// The state and look of a fan on every machine. Only the wind's direction is synced; each machine turns the wheel by itself.
/// </summary>
public sealed class Fan : NetworkBehaviour
{
    const uint WayBit = 1;

    /// <summary>The tilt of the blades in degrees, and the force of the full wind on paper.</summary>
    const float Tilt = 24, Gale = 14;

    FanAnimator animator = null!;
    bool blows;
    float share;

    /// <summary>The component that holds the fan's times, speeds and sounds.</summary>
    public FanController Controller => Get<FanController>()!;

    /// <summary>Whether the wind blows up: in the present spin, or at rest in the next.</summary>
    public bool BlowsUp => blows;

    /// <summary>The strength of the wind, from 0 at rest to 1 at full speed.</summary>
    public float Strength => share;

    internal Transform? Wheel { get; set; }
    internal Transform[] Blades { get; set; } = [];
    internal WindZone? Draught { get; set; }

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        writer.Write(blows);
        return initialState || syncVarDirtyBits != 0;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState) => blows = reader.ReadBoolean();

    protected override void OnAttached() => (animator, blows) = (Get<FanAnimator>()!, Controller._nextSpinCW);

    // A machine that has just joined may have missed the last change of direction.
    protected override void OnStarted() => animator.Skip(blows ? FanAnimator.ToClockwise : FanAnimator.ToAnticlockwise);

    protected override void OnFrame()
    {
        var motor = Controller;
        // While the fan spins, the controller's next direction is the opposite one.
        if (isServer) SetSyncVar(motor._nextSpinCW == (motor._currentFanState == FanController.FanState.NotSpinning), ref blows, WayBit);
        share = Maths.Lerp(share, motor.FanSpeedTValue < 0.02f ? 0 : motor.FanSpeedTValue, Clock.Delta * 10);
        if (Wheel == null || Draught == null) return;

        var way = blows ? 1 : -1;
        var turn = way * (motor.FanOffLazySpinPercent * (1 - share) - share) * motor.FanSpinSpeed * Clock.Delta;
        Wheel.LocalRotation = Quaternion.Normalize(Wheel.LocalRotation * Maths.FromEuler(0, 0, turn));
        foreach (var blade in Blades) blade.LocalRotation = Maths.FromEuler(0, animator.Pitch * Tilt, 0);
        Draught.Strength = way * share * Gale;
    }
}
