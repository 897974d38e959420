namespace KZ.Config;

/// <summary>One entry of a rotation.</summary>
public sealed class GameConfig
{
    /// <summary>The stage's key.</summary>
    public string Map = "";

    /// <summary>The mode's id, such as "melee".</summary>
    public string Mode = "";

    public int Score;
}
