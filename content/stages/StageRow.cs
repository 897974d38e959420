using KZ.Content.Music;
using KZ.Core.Loading;
using KZ.Data.Loading;
using KZ.Game.Escalation;
using KZ.Gamemodes;

namespace KZ.Content;

/// <summary>From where, towards where and how wide a stage's thumbnail and loading picture see it.</summary>
/// <param name="At">A spot on the ground, where four bruisers brawl. One flies off to the right: that is the place for the stage's joke.</param>
public readonly record struct StageView(Vector3 From, Vector3 At, float Angle = 32)
{
    /// <summary>Brings on what the pictures should show and a stage at rest has not got, such as a passing truck.</summary>
    public Action? Pose { get; init; }
}

/// <summary>All that the game must know of a stage. It is written in the stage's own folder and named in <see cref="Stages"/>.</summary>
public sealed record StageRow
{
    readonly Action<StageRow> build;

    /// <param name="recipe">Builds the stage with the kit; it runs in one frame.</param>
    public StageRow(string key, Action<Stage> recipe) =>
        (Key, build) = (key, row => Stage.Build(key, row.LocalModes | row.NetworkModes, recipe));

    /// <param name="scene">Builds the whole scene by itself.</param>
    public StageRow(string key, Action scene) => (Key, build) = (key, _ => scene());

    /// <summary>The name of its scene.</summary>
    public string Key { get; }

    /// <summary>How long the clock of its events runs when nobody dies.</summary>
    public int ClockSeconds { get; init; } = 240;

    /// <summary>The keys of assets that the recipe takes with <see cref="Assets.Find"/>; these are made first, spread over frames.</summary>
    public string[] Needs { get; init; } = [];

    /// <summary>Makes what the stage has of its own; the rest comes from <see cref="DefaultStage"/>.</summary>
    public Func<SceneData> Data { get; init; } = static () => new SceneData();

    /// <summary>Its tune and ambience, rendered while the scene loads.</summary>
    public Soundtrack? Sound { get; init; }

    public GameModeEnum LocalModes { get; init; } = GameModeEnum.Melee | GameModeEnum.CrewMelee;
    public GameModeEnum NetworkModes { get; init; } = GameModeEnum.Melee | GameModeEnum.CrewMelee;
    public StageView View { get; init; }

    /// <summary>Makes it an extra map of this name, in the table of extra maps in place of the stage list.</summary>
    public string? ExtraMapName { get; init; }

    /// <summary>The recipe of its scene.</summary>
    public void Build() => build(this);

    /// <summary>Enters the scene and its data, so that the scene loader finds the key. Only <see cref="Stages"/> offers it to players.</summary>
    public void Register()
    {
        Scenes.Register(Key, Build, Needs);
        BuiltIn.Register($"{EscalationUtils.ESCALATION_ASSET_FOLDER}/{Key}", () => Stage.ClockOf(Key, ClockSeconds));
        if (ExtraMapName is null) Assets.Register(Key + StageList.DataSuffix, MakeData, StageList.Label);
    }

    internal SceneData MakeData()
    {
        var data = Data();
        (data.Name, data.SceneRef) = (Key + StageList.DataSuffix, new AssetReference(Key));
        if (Sound is not null) data.AudioConfig = Sound.Config(Key, prepared: ExtraMapName is null);
        return data;
    }
}
