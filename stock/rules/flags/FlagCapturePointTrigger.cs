namespace KZ.Gamemodes.CTF;

/// <summary>A trigger that belongs to a base on another object.</summary>
public sealed class FlagCapturePointTrigger : Component
{
    /// <summary>The one above it, unless another is named.</summary>
    public FlagCapturePoint? flagCP;

    protected override void OnStarted() => flagCP = flagCP.Live() ?? GetInParents<FlagCapturePoint>();
    protected override void OnTriggerEntered(Collider other) => flagCP.Live()?.Receive(other);
}
