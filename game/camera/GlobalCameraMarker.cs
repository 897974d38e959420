namespace KZ.Core;

/// <summary>Offers a stage's camera place and angles while it is switched on.</summary>
public sealed class GlobalCameraMarker : Component
{
    public List<CMOffsets.CMOffset> CameraOffsets = [];

    /// <summary>The highest one holds; among equals the last.</summary>
    public int priority;

    /// <summary>Stepping past the last angle goes on at the first.</summary>
    public bool looping;

    public float RoundEnd_ZoomIn = 10, RoundEnd_ZoomDuration = 1.2f;
    public Transform? TrackingDummy;
    public float OrbitLerpSpeed = 0.075f;
    public bool OrbitStyle;

    /// <summary>Carried for a stage's own scripts; the camera does not apply them.</summary>
    public float Distance_MinimumToTarget = 10, Distance_MaximumToTarget = 100, RoundEnd_DistanceMultiplier = 0.5f;

    /// <summary>Gives the camera this stage's angles.</summary>
    public void SetupCameraFromMarker(GlobalCamera camera)
    {
        if (camera.CameraScriptRef.Live() is not { } presets || !presets.ActiveAndEnabled)
        {
            Enabled = false;
            return;
        }
        presets.OrbitLerpSpeed = OrbitLerpSpeed;
        presets.WinnerZoomIn = RoundEnd_ZoomIn;
        presets.WinnerZoomDuration = RoundEnd_ZoomDuration;
        presets.useOrbit = OrbitStyle;
        presets.DummyTarget = TrackingDummy;
        if (Find.First<CMOffsets>() is { } found) found.Offsets = CameraOffsets;
        else Log.Error("[CAMERA] Failed to find CMOffsets");
        if (CameraOffsets.Count == 0) return;
        presets.SetupCameraOffsets(Math.Max(0, CameraOffsets.FindIndex(static offset => offset.IsDefaultOffset)), CameraOffsets, looping);
    }

    protected override void OnEnabled()
    {
        if (GlobalCamera.Current.Live() is { } camera) camera.AddMarkers(this);
    }

    protected override void OnDisabled()
    {
        if (GlobalCamera.Current.Live() is { } camera) camera.RemoveMarkers(this);
    }
}
