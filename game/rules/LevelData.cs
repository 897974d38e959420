/// <summary>Describes a stage to the options that choose one. All of them lie under <see cref="Folder"/>.</summary>
public sealed class LevelData : Asset
{
    public const string Folder = "Levels/";

    public string Scene = "", Description = "", Instructions = "";
    public bool Finished;
    public Texture? Icon;

    /// <summary>The ids of the modes that it offers.</summary>
    public List<string> GameModes = [];

    public override string ToString() => Name;
}
