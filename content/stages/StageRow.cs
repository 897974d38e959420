using KZ.Content.Music;
using KZ.Core.Loading;
using KZ.Data.Loading;
using KZ.Game.Escalation;
using KZ.Gamemodes;

namespace KZ.Content;

/// <summary>The camera of a stage's thumbnail and loading picture: its place, its target and its field of view.</summary>
/// <param name="At">
/// A spot on the ground where four bruisers brawl. One of them flies off to the right, which is the place for the stage's joke.
/// </param>
public readonly record struct StageView(Vector3 From, Vector3 At, float Angle = 32)
{
    /// <summary>Adds what the pictures should show but a stage at rest lacks, such as a passing truck.</summary>
    public Action? Pose { get; init; }
}

/// <summary>All that the game must know of a stage. The row stands in the stage's own folder, and <see cref="Stages"/> lists it.</summary>
public sealed record StageRow
{
    readonly Action<StageRow> build;

    /// <param name="recipe">Builds the stage with the kit; it runs in one frame.</param>
    public StageRow(string key, Action<Stage> recipe) =>
        (Key, build) = (key, row => Stage.Build(key, row.LocalModes | row.NetworkModes, recipe));

    /// <param name="scene">Builds the whole scene by itself.</param>
    public StageRow(string key, Action scene) => (Key, build) = (key, _ => scene());

    /// <summary>The key of the stage, which is also the name of its scene.</summary>
    public string Key { get; }

    /// <summary>The seconds for which the escalation clock runs when nobody dies.</summary>
    public int ClockSeconds { get; init; } = 240;

    /// <summary>
    /// The keys of assets that the recipe takes with <see cref="Assets.Find"/>. These are made before it, spread over several frames.
    /// </summary>
    public string[] Needs { get; init; } = [];

    /// <summary>Makes the stage's own data; the rest comes from <see cref="DefaultStage"/>.</summary>
    public Func<SceneData> Data { get; init; } = static () => new SceneData();

    /// <summary>The tune and ambience, which are rendered while the scene loads.</summary>
    public Soundtrack? Sound { get; init; }

    public GameModeEnum LocalModes { get; init; } = GameModeEnum.Melee | GameModeEnum.CrewMelee;
    public GameModeEnum NetworkModes { get; init; } = GameModeEnum.Melee | GameModeEnum.CrewMelee;
    public StageView View { get; init; }

    /// <summary>Puts the stage into the table of extra maps under this name, and not into the stage list.</summary>
    public string? ExtraMapName { get; init; }

    /// <summary>Runs the recipe of the scene.</summary>
    public void Build() => build(this);

    /// <summary>
    /// Registers the scene and its data, so that the scene loader finds the key. Only <see cref="Stages"/> offers the stage to players.
    /// </summary>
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
