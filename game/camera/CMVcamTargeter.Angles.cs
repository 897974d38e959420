// The camera angles of a stage: fixed offsets between which the camera blends, or an orbit.
public sealed partial class CMVcamTargeter
{
    /// <summary>Reads the angles and limits of the stage, and gives the camera the component that follows them.</summary>
    public void GetOrientations()
    {
        if (_CameraSettings == null) _CameraSettings = Find.First<CMOffsets>();
        if (_CameraSettings.Live() is not { } settings) return;
        _LoopingOrientations = settings._loopingOffsets;
        _CurrentIndex = settings._CurrentIndex;
        orbitRotation = settings.orbitRotation;

        KZOrbita = settings.useOrbit;
        if (KZOrbita && Get<OrbitFollow>() == null)
        {
            if (Get<OffsetFollow>() is { } fixedFollow) fixedFollow.Destroy();
            GameObject.Add<OrbitFollow>();
        }
        else if (!KZOrbita && Get<OffsetFollow>() == null)
        {
            if (Get<OrbitFollow>() is { } orbit) orbit.Destroy();
            GameObject.Add<OffsetFollow>();
        }
        if (settings.DummyTarget == null) settings.DummyTarget = new GameObject("Camera dummy").Transform;

        OrbitVel = settings.OrbitLerpSpeed;
        WinnerDollyIn = settings.WinnerZoomIn;
        WinnerZoomDuration = settings.WinnerZoomDuration;
        // A crane calls this in each frame, which must not cut a blend between two angles short.
        if (!KZOrbita && !animOffset.animating && _CurrentIndex >= 0 && _CurrentIndex < settings.Offsets.Count)
            Get<OffsetFollow>()!.Offset = animStartFollow = settings.Offsets[_CurrentIndex].TargetOffset;

        var composer = KZCompositor;
        if (settings.MinGlobalFOV != 0) composer.m_MinimumFOV = settings.MinGlobalFOV;
        if (settings.MaxGlobalFOV != 0) composer.m_MaximumFOV = Math.Max(settings.MaxGlobalFOV, composer.m_MinimumFOV);
    }

    /// <summary>Aims at the offset of the current angle; an index outside the list changes nothing.</summary>
    public void SetOrientation()
    {
        if (_CameraSettings != null && _CurrentIndex >= 0 && _CurrentIndex < _CameraSettings.Offsets.Count)
            orbitRotation = _CameraSettings.Offsets[_CurrentIndex].TargetOffset;
    }

    void ResetOrientation()
    {
        if (_CameraSettings != null) _CurrentIndex = _CameraSettings._CurrentIndex = _CameraSettings._DefaultIndex;
        if (KZOrbita) Get<OrbitFollow>()!.Angle = 0;
        else SetOrientation();
    }

    void CycleCameraAngle()
    {
        var count = _CameraSettings!.Offsets.Count;
        if (KZOrbita) TurnFaster(1);
        else if (count > 1 && Get<OffsetFollow>() != null) GoTo((_CurrentIndex + 1) % count);
    }

    void StepAngle(int sign)
    {
        if (KZOrbita)
        {
            TurnFaster(sign);
            return;
        }
        var count = _CameraSettings!.Offsets.Count;
        var next = _CurrentIndex + sign;
        if (_LoopingOrientations && count > 0) next = (next + count) % count;
        if (next >= 0 && next < count && next != _CurrentIndex) GoTo(next);
    }

    /// <summary>Blends to another angle within a second.</summary>
    void GoTo(int index)
    {
        _CurrentIndex = _CameraSettings!._CurrentIndex = index;
        if (Get<OffsetFollow>() is { } follow) animStartFollow = follow.Offset;
        SetOrientation();
        animOffset.Value = 0;
        animOffset.AnimateTo(1, 1);
    }

    /// <summary>Places the camera, also half-way between two angles.</summary>
    void StandAtAngle()
    {
        if (Get<OffsetFollow>() is not { } follow) return;
        var offset = Maths.Slerp(animStartFollow, orbitRotation, animOffset.Update());
        follow.Offset = KZAjusteDesplazamiento is { } adjust ? adjust(offset) : offset;
    }

    void TurnFaster(int sign) => _CurrentOrbitVel = Math.Clamp(_CurrentOrbitVel + sign * 0.5f * OrbitVel, -OrbitVel, OrbitVel);

    void Orbit()
    {
        var follow = Get<OrbitFollow>()!;
        follow.Offset = new Vector3(0, OrbitHeight, KZCompositor.m_MinimumDistance);
        follow.Speed = MathF.Abs(_CurrentOrbitVel);
        follow.Input = Math.Sign(_CurrentOrbitVel);
    }
}
