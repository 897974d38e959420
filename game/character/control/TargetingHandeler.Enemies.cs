using KZ.Game;

namespace Voriz;

// The choice of the enemy that a computer bruiser chases, and of the place where it throws that enemy off.
partial class TargetingHandeler
{
    public enum TargettingBehavior { targetBruisers, targetCustom }

    /// <summary>Seconds for which a computer bruiser cheers over a corpse while living enemies are left.</summary>
    const float CheerTime = 3;

    /// <summary>The value of <see cref="currentThrowPointRescanTime"/> from which each choice searches the scene for throw points.</summary>
    const float RequiredThrowPointRescanTime = 0.25f;

    const int k_TargettingListInitialiseSize = 16;

    /// <summary>Every enemy that the bruiser has met.</summary>
    public readonly List<Actor> actorsToTarget = new(k_TargettingListInitialiseSize);

    public Actor? currentTargetActor;

    /// <summary>The point that the bruiser chases: its enemy's chest.</summary>
    public Transform? actorIntrest;

    /// <summary>The throw point to which the bruiser carries an enemy that it holds with both hands.</summary>
    public GameObject? throwTarget;

    /// <summary>The hold that a climbing bruiser reaches for, in preference to any enemy.</summary>
    public Collider? asideroIA;

    List<GameObject> _throwPoints = [];

    /// <summary>
    /// The frame times of all choices so far. No search resets it: the first few choices of a life share one search, and each later one
    /// makes its own. A carry has a single choice.
    /// </summary>
    float currentThrowPointRescanTime;

    double? cheerBegan;

    /// <summary>A scripted goal in place of an enemy. Null lets the bruiser choose an enemy again.</summary>
    public Transform? TargetOverride
    {
        get;
        set => (field, Behavior) = (value, value != null ? TargettingBehavior.targetCustom : TargettingBehavior.targetBruisers);
    }

    public TargettingBehavior Behavior { get; private set; }

    /// <summary>Chooses the nearest enemy of a computer bruiser, and the place to throw it.</summary>
    public void FindActors()
    {
        if (!initialized || actor.ControlledBy != Actor.ControlledTypes.AI || IsPlayed) return;
        var eyes = cUpper.Bounds.Centre;
        if (Body.leftGrabJoint == null || Body.rightGrabJoint == null) throwTarget = null;
        else if (throwTarget == null) throwTarget = ChooseThrowPoint(eyes);

        if (currentTargetActor != null && currentTargetActor.actorState == Actor.ActorState.Dead) currentTargetActor = null;
        actorsToTarget.RemoveAll(static enemy => enemy == null);
        foreach (var other in Actor.CachedActors)
        {
            if (other.crewID != actor.crewID && other.actorState != Actor.ActorState.Dead && !actorsToTarget.Contains(other))
                actorsToTarget.Add(other);
        }

        if (Clock.Now - cheerBegan >= CheerTime && actorsToTarget.Exists(static enemy => !IsDead(enemy)))
            actorsToTarget.RemoveAll(static enemy => IsDead(enemy));

        var best = currentTargetActor != null ? DistanceTo(currentTargetActor) : float.PositiveInfinity;
        foreach (var enemy in actorsToTarget)
            if (enemy != actor && DistanceTo(enemy) <= best) (currentTargetActor, best) = (enemy, DistanceTo(enemy));

        cheerBegan = currentTargetActor != null && IsDead(currentTargetActor) ? cheerBegan ?? Clock.Now : null;
        if (Behavior == TargettingBehavior.targetCustom) (currentTargetActor, actorIntrest) = (null, null);
        else if (currentTargetActor != null) actorIntrest = currentTargetActor.bodyHandeler.Chest.PartTransform;

        float DistanceTo(Actor enemy) => Vector3.DistanceSquared(enemy.bodyHandeler.Head.Position, eyes);
        static bool IsDead(Actor enemy) => enemy.actorState == Actor.ActorState.Dead;
    }

    /// <summary>Searches the scene for throw points.</summary>
    public void UpdateThrowpoints() => _throwPoints = Find.AllByTag(KZPuntosLanzamiento.Etiqueta);

    GameObject? ChooseThrowPoint(Vector3 from)
    {
        if (currentThrowPointRescanTime >= RequiredThrowPointRescanTime || _throwPoints.FirstOrDefault() == null) UpdateThrowpoints();
        else currentThrowPointRescanTime += Clock.Delta;
        var agreed = KZIATrepar.MapaActivo ? KZLanzamientoGrupal.Punto(actor, currentTargetActor, _throwPoints) : null;
        return agreed != null ? agreed : KZLanzamientoGrupal.Nearest(_throwPoints, from);
    }

    void FaceEnemy()
    {
        if (asideroIA != null) upperIntrest = asideroIA;
        else if (currentTargetActor != null) (upperIntrest, lowerIntrest) = Aim(currentTargetActor.bodyHandeler);

        static (Collider?, Collider?) Aim(BodyHandeler enemy) => (enemy.Chest.PartCollider, enemy.Hips.PartCollider);
    }
}
