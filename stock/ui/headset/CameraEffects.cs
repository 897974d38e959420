namespace KZ.VRGUI;

/// <summary>The image effects that a camera has of its own.</summary>
readonly struct CameraEffects
{
    readonly bool setup;
    readonly Bloom? bloom;

    public CameraEffects(Camera? camera)
    {
        if (camera == null) return;
        (setup, bloom) = (true, camera.Profile.Live()?.Get<Bloom>());
    }

    public void SetCameraEffectsActive(bool active)
    {
        if (setup && bloom is not null) bloom.Active = active;
    }
}
