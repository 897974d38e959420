/// <summary>The angles from which a stage can be watched.</summary>
public sealed class CMOffsets : Component
{
    /// <summary>One angle: where the camera stands, seen from what it shows.</summary>
    public sealed class CMOffset
    {
        public Vector3 TargetOffset;
        public List<Renderer> DisableRenderList = [];
        public bool IsDefaultOffset;
    }

    public List<CMOffset> Offsets = [];
    public int _CurrentIndex, _DefaultIndex;

    /// <summary>Stepping past an end goes on at the other.</summary>
    public bool _loopingOffsets;

    /// <summary>The present angle.</summary>
    public Vector3 orbitRotation;

    public float OrbitLerpSpeed = 4;
    public float WinnerZoomIn = 10, WinnerZoomDuration = 1.2f;

    /// <summary>Circle around instead of standing at fixed angles.</summary>
    public bool useOrbit;

    /// <summary>What to show while there is nothing else.</summary>
    public Transform? DummyTarget;

    /// <summary>Limits of the lens; 0 leaves the composer's own.</summary>
    public float MinGlobalFOV, MaxGlobalFOV;

    public float minDistanceToTarget = 10, maxDistanceToTarget = 100;

    /// <summary>Tuning that travels with the angles, for cameras of a stage's own.</summary>
    public float positionInterpolationSpeed = 5, targetInterpolationSpeed = 2, orthographicSafeAreaMulti = 4, OrbitLerpSpeedFast = 8;

    public void SetupCameraOffsets(int startIndex, List<CMOffset> offsets, bool looping)
    {
        Offsets = offsets;
        _CurrentIndex = _DefaultIndex = startIndex;
        _loopingOffsets = looping;
        orbitRotation = offsets[startIndex].TargetOffset;
    }
}
