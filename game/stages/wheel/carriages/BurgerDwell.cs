using Audio;
using Wire;

/// <summary>Limits how long bruisers can stay in a carriage: it creaks louder and louder, and finally falls.</summary>
public sealed class BurgerDwell : NetworkBehaviour
{
    const uint InsideBit = 1, BrokenBit = 2, PercentageBit = 4;

    /// <summary>Text that the name of a bruiser's root object contains.</summary>
    const string _actorTag = "Actor";

    /// <summary>Range of the random time limit, in seconds.</summary>
    public float _dwellTimeUntilCollapseMin = 10, _dwellTimeUntilCollapseMax = 20;

    public Joint?[] _joints = [];
    public AudioClip[] _creakingAudioClips = [];
    public float _percentageBerforeStartCreaking;

    /// <summary>Volume of the creaking over the used share of the time limit.</summary>
    public Curve _creakingCurve = Curve.Linear(0, 0, 1, 1);

    public AudioClip? _snapAudioClip;

    int m_bruisersInside, _lastClipIndex;
    bool _broken, snapped;
    float _percentage, _currentDwellTime, _maxDwellTime;
    PooledAudioSource? _creakingAudioSource;
    Action? creakAgain;

    /// <summary>Number of bruisers' colliders inside, so each bruiser counts several times.</summary>
    public int bruisersInside
    {
        get => m_bruisersInside;
        set => SetSyncVar(value, ref m_bruisersInside, InsideBit);
    }

    public bool Broken => _broken;

    /// <summary>Used share of the time limit, as of the last moment with a bruiser inside.</summary>
    public float Percentage => _percentage;

    /// <summary>On the server: breaks the joints.</summary>
    public void Break()
    {
        foreach (var joint in _joints)
        {
            if (joint == null) continue;
            joint.BreakForce = 0;
            joint.Connected.Live()?.Push(new Vector3(0.001f), PushKind.Impulse);
        }
    }

    /// <summary>A random creaking sound, but not the last one again.</summary>
    public AudioClip? GetClip()
    {
        if (_creakingAudioClips.Length == 0) return null;
        var pick = StageSound.Dice.Range(0, _creakingAudioClips.Length);
        _lastClipIndex = pick == _lastClipIndex ? (pick + 1) % _creakingAudioClips.Length : pick;
        return _creakingAudioClips[_lastClipIndex];
    }

    public void OnCreakingFinished() => _creakingAudioSource = AudioController.HasInstance
        ? AudioController.Instance.Play3DAt(GetClip(), Transform, onComplete: creakAgain ??= OnCreakingFinished,
            volume: _creakingCurve.At(_percentage), minDistance: 10, maxDistance: 50)
        : null;

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        var bits = initialState ? InsideBit | BrokenBit | PercentageBit : syncVarDirtyBits;
        if (!initialState) writer.WritePackedUInt32(bits);
        if ((bits & InsideBit) != 0) writer.WritePackedUInt32((uint)m_bruisersInside);
        if ((bits & BrokenBit) != 0) writer.Write(_broken);
        if ((bits & PercentageBit) != 0) writer.Write(_percentage);
        return bits != 0;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        var bits = initialState ? InsideBit | BrokenBit | PercentageBit : reader.ReadPackedUInt32();
        if ((bits & InsideBit) != 0) m_bruisersInside = (int)Math.Min(reader.ReadPackedUInt32(), ushort.MaxValue);
        if ((bits & BrokenBit) != 0) _broken = reader.ReadBoolean();
        if ((bits & PercentageBit) != 0 && reader.ReadSingle() is var share && float.IsFinite(share)) _percentage = Math.Clamp(share, 0, 1);
        // A client that joins later must not hear the old break.
        if (initialState) snapped = _broken;
        else if (_broken) Snap();
    }

    protected override void OnStarted()
    {
        if (NetworkServer.active) _maxDwellTime = Dice.Shared.Range(_dwellTimeUntilCollapseMin, _dwellTimeUntilCollapseMax);
    }

    protected override void OnTriggerEntered(Collider other)
    {
        if (IsOfBruiser(other)) bruisersInside++;
    }

    protected override void OnTriggerExited(Collider other)
    {
        if (IsOfBruiser(other)) bruisersInside--;
    }

    protected override void OnFrame()
    {
        if (_broken) return;
        if (m_bruisersInside < 1) _currentDwellTime = Math.Clamp(_currentDwellTime - Clock.Delta, 0, _maxDwellTime);
        else Dwell();
        if (_broken || !NetworkClient.active || _percentage <= _percentageBerforeStartCreaking) return;

        if (_creakingAudioSource is null) OnCreakingFinished();
        _creakingAudioSource?.volume = _creakingCurve.At(_percentage);
    }

    protected override void OnDisabled() => StageSound.Release(ref _creakingAudioSource, Transform);

    static bool IsOfBruiser(Collider collider) => collider.Transform.Root.Name.Contains(_actorTag, StringComparison.Ordinal);

    void Dwell()
    {
        _currentDwellTime += Clock.Delta;
        if (NetworkServer.active)
            SetSyncVar(_currentDwellTime < _maxDwellTime ? _currentDwellTime / _maxDwellTime : 1, ref _percentage, PercentageBit);
        if (_percentage < 1) return;

        SetSyncVar(true, ref _broken, BrokenBit);
        if (NetworkServer.active) Break();
        Snap();
    }

    void Snap()
    {
        if (snapped) return;
        snapped = true;
        StageSound.Release(ref _creakingAudioSource, Transform);
        if (AudioController.HasInstance) AudioController.Instance.Play3DAt(_snapAudioClip, Transform, minDistance: 10, maxDistance: 100);
    }
}
