/*
 * Holds a pier's tuning values, references and running figures as public fields, while its methods
 * are empty or return constants. IsBroken is the exception, since it reports a field. Calling the
 * methods in any order therefore changes nothing.
 */
using KZ.Environment.Breakable;
using Skein.StateSync.Triggers;

namespace KZ.Stages.Wheel;

/// <summary>Settings of a pier that wears out under load, without behaviour: it never creaks or breaks.</summary>
public sealed class RandomPierBreak : BaseSyncTrigger, IBreakable
{
    public GameObject[] _excludedWheelParts = [];
    public Joint[] _joints = [];
    public Body? _rigidbody;
    public List<RandomPierBreak> _neighbours = [];
    public List<PierBreakInfluence> _influences = [];
    public bool _useStandingBruisers, _useInfluences, _useMatchDuration;
    public FloatRange _baseBreakPotential, _dwellTime, _creakPitch, _breakPitch;
    public float _timeModifier, _distanceModifier, _dwellLoss, _dwellModifier;
    public AudioClip[] _creakClips = [], _breakClips = [];
    public float _creakThreshold, _breakThreshold, _creakVolume, _breakVolume, _breakDelay;
    public PierSoundRouter? _soundRouter;
    public float _currentDwell, _breakPotential, _checkPeriod, _runningTime;
    public int _standingCount, _brokenNeighbours;
    public Vector3 _averageLocalPosition;
    public bool _isBroken;

    /// <summary>Never raised.</summary>
    public event Action? OnBroken { add { } remove { } }

    /// <summary>
    /// Follows the public field, which no method here sets: code that writes true to _isBroken
    /// changes this result, whereas Break does not.
    /// </summary>
    public bool IsBroken => _isBroken;

    public bool JointsActive => false;

    public bool StoodOn => false;

    public void Break() { }

    public void PlayCreakSound(int clip, float pitch) { }

    public void PlayBreakSound(int clip, float pitch) { }

    public void OnNeighbourBroken() { }

    /// <summary>
    /// Zero whatever _averageLocalPosition holds.
    /// </summary>
    public Vector3 GatherAveragePosition() => Vector3.Zero;

    /// <summary>
    /// Zero even when _influences has entries and _useInfluences is true.
    /// </summary>
    public float CalculateInfluence() => 0;
}
