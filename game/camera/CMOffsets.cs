/// <summary>The camera angles of a stage, and the limits of its camera.</summary>
public sealed class CMOffsets : Component
{
    /// <summary>A camera angle: the offset from the framed point to the camera.</summary>
    public sealed class CMOffset
    {
        public Vector3 TargetOffset;
        public List<Renderer> DisableRenderList = [];
        public bool IsDefaultOffset;
    }

    public List<CMOffset> Offsets = [];
    public int _CurrentIndex, _DefaultIndex;

    /// <summary>Whether stepping past either end of the list continues at the other.</summary>
    public bool _loopingOffsets;

    /// <summary>The offset of the current angle.</summary>
    public Vector3 orbitRotation;

    public float OrbitLerpSpeed = 4;
    public float WinnerZoomIn = 10, WinnerZoomDuration = 1.2f;

    /// <summary>Whether the camera orbits its target instead of standing at fixed angles.</summary>
    public bool useOrbit;

    /// <summary>The target of the camera for as long as it has no other.</summary>
    public Transform? DummyTarget;

    /// <summary>The limits of the field of view. 0 keeps the composer's own limit.</summary>
    public float MinGlobalFOV, MaxGlobalFOV;

    public float minDistanceToTarget = 10, maxDistanceToTarget = 100;

    /// <summary>Tuning for cameras of a stage's own.</summary>
    public float positionInterpolationSpeed = 5, targetInterpolationSpeed = 2, orthographicSafeAreaMulti = 4, OrbitLerpSpeedFast = 8;

    public void SetupCameraOffsets(int startIndex, List<CMOffset> offsets, bool looping)
    {
        Offsets = offsets;
        _CurrentIndex = _DefaultIndex = startIndex;
        _loopingOffsets = looping;
        orbitRotation = offsets[startIndex].TargetOffset;
    }
}
