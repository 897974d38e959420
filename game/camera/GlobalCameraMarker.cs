namespace KZ.Core;

/// <summary>Places the main camera on a stage, and holds the stage's camera angles, while it is enabled.</summary>
public sealed class GlobalCameraMarker : Component
{
    public List<CMOffsets.CMOffset> CameraOffsets = [];

    /// <summary>The marker with the highest priority places the camera, and of equal ones the last.</summary>
    public int priority;

    /// <summary>Whether stepping past the last angle continues at the first.</summary>
    public bool looping;

    public float RoundEnd_ZoomIn = 10, RoundEnd_ZoomDuration = 1.2f;
    public Transform? TrackingDummy;
    public float OrbitLerpSpeed = 0.075f;
    public bool OrbitStyle;

    /// <summary>Free for a stage's own scripts. The camera does not use these.</summary>
    public float Distance_MinimumToTarget = 10, Distance_MaximumToTarget = 100, RoundEnd_DistanceMultiplier = 0.5f;

    /// <summary>Passes the stage's angles to the camera.</summary>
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
