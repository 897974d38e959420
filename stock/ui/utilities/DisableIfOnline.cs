using Skein.Utils;
using Wire;

namespace KZ.UI.Utils;

/// <summary>Shows or hides an object by the kind of game that runs when it is enabled.</summary>
public sealed class DisableIfOnline : Component
{
    public GameObject? _target;
    public bool _showLocal = true, _showClient = true, _showServer = true;

    /// <summary>The object to switch off; this one unless another is given.</summary>
    public GameObject Target => _target != null ? _target : _target = GameObject;

    public bool Check() => NetUtils.IsLocalGame ? _showLocal : NetworkServer.active ? _showServer : NetworkClient.active && _showClient;

    protected override void OnEnabled() => Target.SetActive(Check());
}
