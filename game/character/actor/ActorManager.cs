namespace Voriz;

/// <summary>
/// Finds a bruiser by its root transform. A scene has at most one manager, and bruisers register themselves on the server.
/// </summary>
public sealed class ActorManager : Component
{
    readonly Dictionary<Transform, Actor> m_ActorTransforms = [];

    public static ActorManager? Instance { get; private set; }

    public void AddActorTransform(Transform actorTransform, Actor actor) => m_ActorTransforms[actorTransform] = actor;
    public void RemoveActorTransform(Transform actorTransform) => m_ActorTransforms.Remove(actorTransform);
    public bool ContainsActor(Transform actorTransform) => m_ActorTransforms.ContainsKey(actorTransform);

    /// <summary>The bruiser of a transform. Throws for an unknown one, see <see cref="ContainsActor"/>.</summary>
    public Actor GetActor(Transform actorTransform) => m_ActorTransforms[actorTransform];

    protected override void OnAttached()
    {
        if (Instance != null) GameObject.Destroy();
        else Instance = this;
    }

    internal static void ResetStatics() => Instance = null;
}
