using Voriz;

namespace KZ.Utils;

/// <summary>A call for a bruiser that enters or leaves.</summary>
public delegate void BruiserAction(Actor bruiser);

/// <summary>Reports who enters and leaves the trigger on its object: either certain objects, or bruisers as a whole.</summary>
public sealed class TriggerDetection : Component
{
    Action? objectEntered, objectExited;
    GameObject[] listenFor = [];
    bool anything;

    BruiserAction? bruiserEntered, bruiserExited;
    bool everyPart;
    BodyEnum[] listenParts = [];

    /// <summary>The number of relevant parts inside, for each bruiser.</summary>
    readonly Dictionary<Actor, int> inside = [];

    /// <summary>Listens for any of the given objects.</summary>
    public void Setup(Action? onEnterResponse, Action? onExitResponse, params GameObject[] ListenFor)
    {
        objectEntered = onEnterResponse;
        objectExited = onExitResponse;
        listenFor = ListenFor;
    }

    /// <summary>Listens for all solid colliders, each of which counts by itself.</summary>
    public void SetupForAnything(Action? onEnterResponse, Action? onExitResponse)
    {
        objectEntered = onEnterResponse;
        objectExited = onExitResponse;
        anything = true;
    }

    /// <summary>Listens for bruisers. A bruiser enters with its first relevant part, and leaves with the last one.</summary>
    /// <param name="alwaysTrigger">Whether further parts are reported as well when they enter.</param>
    /// <param name="listenParts">The relevant parts. None, or <see cref="BodyEnum.Any"/>, stands for all parts.</param>
    public void Setup(BruiserAction? onEnterResponse, BruiserAction? onExitResponse, bool alwaysTrigger, params BodyEnum[]? listenParts)
    {
        bruiserEntered = onEnterResponse;
        bruiserExited = onExitResponse;
        everyPart = alwaysTrigger;
        this.listenParts = listenParts ?? [];
    }

    protected override void OnTriggerEntered(Collider other)
    {
        if (IsListenedFor(other)) objectEntered?.Invoke();
        if (BruiserOf(other).Live() is not { } bruiser) return;
        var parts = inside.GetValueOrDefault(bruiser);
        inside[bruiser] = parts + 1;
        if (parts == 0 || everyPart) bruiserEntered?.Invoke(bruiser);
    }

    protected override void OnTriggerExited(Collider other)
    {
        if (IsListenedFor(other)) objectExited?.Invoke();
        // A bruiser that is destroyed inside counts as leaving, too.
        var bruiser = BruiserOf(other);
        if (ReferenceEquals(bruiser, null) || !inside.TryGetValue(bruiser, out var parts)) return;
        if (parts > 1)
        {
            inside[bruiser] = parts - 1;
            return;
        }
        inside.Remove(bruiser);
        bruiserExited?.Invoke(bruiser);
    }

    bool IsListenedFor(Collider other) => anything ? !other.Trigger : Array.IndexOf(listenFor, other.GameObject) >= 0;

    Actor? BruiserOf(Collider collider)
    {
        if (bruiserEntered is null && bruiserExited is null) return null;
        if (collider.GetInParents<Actor>(inactive: true) is not { } actor) return null;
        if (listenParts.Length == 0 || Array.IndexOf(listenParts, BodyEnum.Any) >= 0) return actor;
        foreach (var part in listenParts)
            if (actor.bodyHandeler.EnumToBodyPart(part).PartTransform == collider.Transform) return actor;
        return null;
    }
}
