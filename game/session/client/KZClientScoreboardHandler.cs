using Skein.Components;

namespace KZ.Networking.Components.Client;

/// <summary>Holds the coin board for as long as the client runs.</summary>
public sealed class KZClientScoreboardHandler : NetComponent
{
    GameObject? _scoreboardRef;

    protected override void OnAttached()
    {
        base.OnAttached();
        _scoreboardRef = SessionInterface.Make("Coinboard", Transform);
        if (_scoreboardRef == null) LogLV.LogFormatE("[KZClientScoreboardHandler] Coinboard no encontrado en UIDirector.Resources");
        else _scoreboardRef.Transform.LocalPosition = Vector3.Zero;
    }

    protected override void OnDestroyed() => _scoreboardRef.Live()?.Destroy();
}
