namespace KZ.Game.Tool;

/// <summary>Objects that a demo would show and hide. The full game leaves them as they are.</summary>
public sealed class DemoEnabled : Component
{
    public GameObject[] _enabled = [], _disabled = [];
}
