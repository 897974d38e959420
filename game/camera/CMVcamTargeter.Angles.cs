using KZ.Input;
using Voriz;

// The angles of the stage, and what a player's buttons change about the picture.
public sealed partial class CMVcamTargeter
{
    /// <summary>Takes the angles of the stage over.</summary>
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
        // A crane asks in every frame, which must not cut the way to another angle short.
        if (!KZOrbita && !animOffset.animating && _CurrentIndex >= 0 && _CurrentIndex < settings.Offsets.Count)
            Get<OffsetFollow>()!.Offset = animStartFollow = settings.Offsets[_CurrentIndex].TargetOffset;

        var composer = KZCompositor;
        if (settings.MinGlobalFOV != 0) composer.m_MinimumFOV = settings.MinGlobalFOV;
        if (settings.MaxGlobalFOV != 0) composer.m_MaximumFOV = Math.Max(settings.MaxGlobalFOV, composer.m_MinimumFOV);
    }

    /// <summary>Takes the present angle; one that is not in the list changes nothing.</summary>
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

    void StepAngle(int way)
    {
        if (KZOrbita)
        {
            TurnFaster(way);
            return;
        }
        var count = _CameraSettings!.Offsets.Count;
        var next = _CurrentIndex + way;
        if (_LoopingOrientations && count > 0) next = (next + count) % count;
        if (next >= 0 && next < count && next != _CurrentIndex) GoTo(next);
    }

    void GoTo(int index)
    {
        _CurrentIndex = _CameraSettings!._CurrentIndex = index;
        if (Get<OffsetFollow>() is { } follow) animStartFollow = follow.Offset;
        SetOrientation();
        animOffset.Value = 0;
        animOffset.AnimateTo(1, 1);
    }

    void TurnFaster(int way) => _CurrentOrbitVel = Math.Clamp(_CurrentOrbitVel + way * 0.5f * OrbitVel, -OrbitVel, OrbitVel);

    void Orbit()
    {
        var follow = Get<OrbitFollow>()!;
        follow.Offset = new Vector3(0, OrbitHeight, KZCompositor.m_MinimumDistance);
        follow.Speed = MathF.Abs(_CurrentOrbitVel);
        follow.Input = Math.Sign(_CurrentOrbitVel);
    }

    void ProcessPlayerInput(InputUser user)
    {
        if (!user.Valid || user.Actions is not KerfuffleZooInputControls controls) return;
        if (controls.Player.CycleTrackingType.PerformedNow) CycleTrackingType();
        if (controls.Player.CameraPrev.PerformedNow) StepAngle(-1);
        if (controls.Player.CameraNext.PerformedNow) StepAngle(1);
    }

    void CycleTrackingType()
    {
        myTrackType = (trackType)(((int)myTrackType + 1) % 3);
        var record = _CurrentTargetGroup!;
        foreach (ref var member in record.group.Members.AsSpan())
        {
            if (member.Transform == null) continue;
            var actor = GetActorFromTransform(member.Transform);
            var local = actor != null && Actor.LocalPlayers.Contains(actor);
            var shown = !record.IsMarkedToRemove(member.Transform) && (myTrackType == trackType.All || local
                || (myTrackType == trackType.Crew && actor != null && actor.crewID == record.trackingInfo.CrewID));
            if (shown) Weigh(ref member, true);
            else if (myTrackType == trackType.Single) Weigh(ref member, false);
        }
    }

    static void Weigh(ref TargetMember member, bool shown) => member = member with
    {
        Weight = shown ? CMTargetGroupHandler._HumanTrackingWeight : 0,
        Radius = shown ? CMTargetGroupHandler._HumanTrackingRadius : 0,
    };
}
