using Audio;
using Wire;

/// <summary>Breaks a piece off its joints, at a weighted random time or on demand, and pushes it away.</summary>
public sealed class RandomBreak : Component
{
    /// <summary>Seconds before the push, by which time the joints are gone.</summary>
    const float PushDelay = 0.02f;

    /// <summary>Range of the random time, in seconds after the start.</summary>
    public float minBreakTime = 150, maxBreakTime = 300;

    /// <summary>Distribution of the random time within its range. Without a curve the piece breaks only on demand.</summary>
    public Curve? timeWeightingCurve;

    public bool _applyRandomTorqueOnBreak, _applyRandomVelocityOnBreak;
    public float _randomTorqueMagnitude = 1, _randomVelocityManitude = 1;
    public AudioClip[] _breakNoiseClips = [];
    public float _breakNoisePitchMin = 0.8f, _breakNoisePitchMax = 1.2f, _breakNoiseVolume = 1, _breakNoiseMaxDistance = 50;
    public bool _broken;

    /// <summary>Object whose forward axis is the direction of the push; without it the world's z axis is.</summary>
    public Wheel? Wheel;

    public List<Joint?> ConnectedJoints = [];

    /// <summary>Reverses the push: against the forward axis of <see cref="Wheel"/>.</summary>
    public bool IsBackFacing;

    /// <summary>Speed of the push in metres a second.</summary>
    public float ImpulseMagnitude = 7;

    Body? _rigidbody;

    /// <summary>Breaks the piece off. Only the first call has an effect.</summary>
    public void Break(float impulseMultiplier)
    {
        if (_broken) return;
        foreach (var joint in ConnectedJoints) joint.Live()?.BreakForce = 0;
        Run(Push(impulseMultiplier));
        _broken = true;
    }

    protected override void OnAttached() => _rigidbody = Get<Body>();

    protected override void OnStarted()
    {
        if (!NetworkServer.active || timeWeightingCurve is null) return;
        var share = Math.Clamp(timeWeightingCurve.At(Dice.Shared.Unit()), 0, 1);
        Later(() => Break(1), float.Lerp(minBreakTime, maxBreakTime, share));
    }

    protected override void OnJointBroke(Joint joint, float force)
    {
        if (_breakNoiseClips.Length == 0 || !AudioController.HasInstance) return;
        AudioController.Instance.Play3DAt(StageSound.AnyOf(_breakNoiseClips), Transform, volume: _breakNoiseVolume,
            pitch: StageSound.Dice.Range(_breakNoisePitchMin, _breakNoisePitchMax), minDistance: 10, maxDistance: _breakNoiseMaxDistance);
    }

    IEnumerator<Wait> Push(float multiplier)
    {
        yield return PushDelay;
        if (_rigidbody == null) yield break;
        var way = Wheel == null ? Vector3.UnitZ : IsBackFacing ? -Wheel.Transform.Forward : Wheel.Transform.Forward;
        _rigidbody.Push(way * ImpulseMagnitude * multiplier, PushKind.Velocity);
        if (_applyRandomTorqueOnBreak) _rigidbody.Twist(Dice.Shared.Direction() * _randomTorqueMagnitude, PushKind.Velocity);
        if (_applyRandomVelocityOnBreak) _rigidbody.Push(Vector3.UnitZ * _randomVelocityManitude, PushKind.Velocity);
    }
}
