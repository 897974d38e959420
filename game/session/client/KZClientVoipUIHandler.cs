using Skein.Components;

namespace KZ.Networking.Components.Client;

/// <summary>Creates the display of who speaks, which lives as long as a remote client.</summary>
public sealed class KZClientVoipUIHandler : NetComponent
{
    GameObject? _uiRef;

    protected override void OnAttached()
    {
        base.OnAttached();
        _uiRef = SessionInterface.Make("VoipUI", Transform);
        if (_uiRef != null) _uiRef.Transform.LocalPosition = Vector3.Zero;
    }

    protected override void OnDestroyed() => _uiRef.Live()?.Destroy();
}
