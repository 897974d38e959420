using KZ.Networking.Utils;
using Wire;

namespace KZ.Gamemodes;

/// <summary>On the server, keeps its object switched off in every mode but some.</summary>
public sealed class DisableByGamemode : Component
{
    public GameModeEnum ActiveModes;

    bool _activeState = true;

    protected override void OnEnabled()
    {
        if (!_activeState && NetworkServer.active) GameObject.SetActive(false);
    }

    protected override void OnStarted()
    {
        if (!NetworkServer.active) return;
        _activeState = ActiveModes.HasFlag(KZNetUtils.GetCurrentMode());
        GameObject.SetActive(_activeState);
    }
}
