using KZ.Stages.Vents;
using Wire;

namespace KZ.Content;

/// <summary>What every machine knows and shows of a fan of the kit. Only the way of its wind travels; the wheel turns by itself.</summary>
public sealed class Fan : NetworkBehaviour
{
    const uint WayBit = 1;

    /// <summary>How far the blades tilt, in degrees, and how hard the full wind drives paper.</summary>
    const float Tilt = 24, Gale = 14;

    FanAnimator animator = null!;
    bool blows;
    float share;

    /// <summary>Its times, speeds and sounds.</summary>
    public FanController Controller => Get<FanController>()!;

    /// <summary>The present spin, or at rest the next, blows up.</summary>
    public bool BlowsUp => blows;

    /// <summary>From 0 at rest to 1 at full speed.</summary>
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

    // A remote machine may have missed the last flip.
    protected override void OnStarted() => animator.Skip(blows ? FanAnimator.ToClockwise : FanAnimator.ToAnticlockwise);

    protected override void OnFrame()
    {
        var motor = Controller;
        // While it spins, the next way is the other one.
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
