using Skein.Components;

namespace KZ.Networking.Components.Client;

/// <summary>Creates the coin board, which lives as long as the client.</summary>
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
