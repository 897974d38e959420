namespace KZ.Config;

/// <summary>An entry of a rotation: a stage and the mode that is played on it.</summary>
public sealed class GameConfig
{
    /// <summary>The stage's key.</summary>
    public string Map = "";

    /// <summary>The mode's id, such as "melee".</summary>
    public string Mode = "";

    public int Score;
}
