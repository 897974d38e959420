using Costumes;
using Voriz;

namespace KZ.UI.Bruisers;

/// <summary>The spawn points for the menu's bruisers. The bruiser of a point is created when it is first needed, and kept.</summary>
public sealed class BruiserMenuSpawner : Component
{
    const string TemplateKey = "Player";

    sealed class ActorHolder
    {
        public Actor? bruiser;
        public bool locked;
    }

    /// <summary>Called when the bruiser of a point has been created. It is still hidden.</summary>
    public Action<int, Actor>? OnBruiserGenerated;

    public Transform[]? _spawnPoint;

    /// <summary>The parent of the bruisers; without it, each is a child of its point.</summary>
    public Transform? _bruiserParent;

    bool _isReady;
    ActorHolder[] _actorHolders = [];

    public int TotalPoints => _spawnPoint?.Length ?? 0;

    public Actor? GetActor(int point)
    {
        if (!Exists(point) || _spawnPoint![point] == null) return Missing<Actor>(point);
        return _actorHolders[point].bruiser.Live() ?? GenBruiserFor(point);
    }

    /// <summary>Whether a point is locked, and so never assigned.</summary>
    public bool GetLock(int point) => Exists(point) ? _actorHolders[point].locked : Missing<bool>(point);

    public void SetLock(int point, bool locked)
    {
        if (Exists(point)) _actorHolders[point].locked = locked;
    }

    /// <summary>The point of a bruiser, or -1.</summary>
    public int SetPointFor(Actor? actor) => actor == null ? -1 : Array.FindIndex(_actorHolders, holder => holder.bruiser == actor);

    /// <summary>The first point that isn't locked, or -1.</summary>
    public int GetFirstFreePoint() => Array.FindIndex(_actorHolders, static holder => !holder.locked);

    protected override void OnCreated() => Init();

    void Init()
    {
        if (_isReady) return;
        _actorHolders = [.. Enumerable.Range(0, TotalPoints).Select(static _ => new ActorHolder())];
        _isReady = true;
    }

    bool Exists(int point)
    {
        Init();
        return point >= 0 && point < _actorHolders.Length;
    }

    static T? Missing<T>(int point)
    {
        LogLV.LogFormatE("[BruiserMenuSpawner] No spawn set for {0}", point);
        return default;
    }

    Actor? GenBruiserFor(int point)
    {
        if (CostumePool.I.Live()?.BruiserResources.Live()?.GetData<Template>(TemplateKey).Live() is not { } template) return null;
        var place = _spawnPoint![point];
        if (template.Instantiate(place.Position, place.Rotation, _bruiserParent.Live() ?? place).Live()?.Get<Actor>() is not { } actor)
            return null;
        actor.DrawBruiser = false;
        actor.ControlledBy = Actor.ControlledTypes.Animation;
        actor.IgnoreNetworkSetup = true;
        _actorHolders[point].bruiser = actor;
        SafeCall.Raise(OnBruiserGenerated, point, actor);
        return actor;
    }
}
