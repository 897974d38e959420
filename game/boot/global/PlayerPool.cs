using Voriz;

/// <summary>Keeps bruisers that are out of play, hidden and across scenes.</summary>
public sealed class PlayerPool : Component
{
    static PlayerPool? _instance;

    public GameObject? ActorStorage;

    /// <summary>The only instance, which is created when it is first needed.</summary>
    public static PlayerPool Instance => _instance != null ? _instance : new GameObject("PlayerPool").Add<PlayerPool>();

    public void Init()
    {
        if (ActorStorage != null) return;
        ActorStorage = new GameObject("ActorStorage", Transform);
        ActorStorage.SetActive(false);
    }

    /// <summary>Destroys the stored bruisers, and nothing else that is stored.</summary>
    public void ClearActorStorage()
    {
        if (ActorStorage == null) return;
        for (var i = ActorStorage.Transform.ChildCount - 1; i >= 0; i--)
        {
            var stored = ActorStorage.Transform.GetChild(i).GameObject;
            if (stored.Get<Actor>() != null) stored.Destroy();
        }
    }

    protected override void OnCreated()
    {
        if (_instance != null)
        {
            GameObject.Destroy();
            return;
        }
        _instance = this;
        GameObject.KeepAcrossScenes();
        Init();
    }

    internal static void ResetStatics() => _instance = null;
}
