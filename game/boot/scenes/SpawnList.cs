namespace KZ.Data.Loading;

public enum SpawnType { Object, Actor }

/// <summary>An object or bruiser that the server spawns on request.</summary>
public readonly record struct SpawnInfo(SpawnType Type, Template? Item, Vector3 Offset = default, bool RandomRotate = false);

/// <summary>The networked things that can be spawned on a stage.</summary>
public sealed class SpawnList : Asset, ILoadedAsset, IDataRegister
{
    /// <summary>The template of the winners' prize.</summary>
    public Template? WinItem { get; init; }

    public SpawnInfo[] Spawnables { get; init; } = [];

    public bool Loading => false;
    public bool IsDone => true;
    public AssetStatus Status => AssetStatus.Succeeded;
    public float PercentComplete => 1;

    public void LoadData(Action? onComplete = null) => onComplete?.Invoke();
    public void Unload() { }

    public void Register()
    {
        NetObjectRegistery.Register(WinItem);
        foreach (var spawnable in Spawnables) NetObjectRegistery.Register(spawnable.Item);
    }

    public void Unregister()
    {
        NetObjectRegistery.Unregister(WinItem);
        foreach (var spawnable in Spawnables) NetObjectRegistery.Unregister(spawnable.Item);
    }
}
