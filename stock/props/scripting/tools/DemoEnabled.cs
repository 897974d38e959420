namespace KZ.Game.Tool;

/// <summary>Lists what a demo would show and hide; the full game leaves both as they are.</summary>
public sealed class DemoEnabled : Component
{
    public GameObject[] _enabled = [], _disabled = [];
}
