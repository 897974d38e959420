using Skein.Components;

namespace KZ.Networking.Components.Client;

/// <summary>Holds the display of who speaks for as long as a remote client runs.</summary>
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
