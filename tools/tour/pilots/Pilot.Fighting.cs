using KZ.Game;
using Voriz;
using static KZ.NetworkedInput.InputState;

namespace KZ.Tour;

// Blows, and what follows a knock-out. Any habit may pick a fight.
partial class Pilot
{
    /// <summary>The furthest and the nearest distance from which a blow lands. Any nearer, the arms have no room.</summary>
    const float Reach = 1.25f, Elbowroom = 0.8f;

    /// <summary>The distance to the drop at which a load is let go.</summary>
    const float ThrowsFrom = 1.3f;

    /// <summary>The distance to a rail at which a load is heaved over it.</summary>
    const float HeavesFrom = 2.3f;

    /// <summary>Seconds after which a load that gets nowhere is dropped.</summary>
    const float Patience = 8;

    const float NearThrowPoint = 2.5f;
    const float RandomButton = 0.1f;

    readonly RayHit[] rail = new RayHit[1];
    Actor? load;
    Vector3? drop;
    GameObject? throwPoint;
    List<GameObject> throwPoints = [];
    double nextBlow, pickedUp, nextGrab, nextLook, whimEnds;
    string whim = INPUT_JUMP;

    /// <summary>The bruiser that it has picked up and still holds.</summary>
    public Actor? Load => load != null && HandsOn(load.Transform) > 0 ? load : null;

    public bool IsEnemy(Actor other) => AreEnemies(Actor, other);

    public static bool AreEnemies(Actor one, Actor other) =>
        other.initialized && other.crewID != one.crewID && other.actorState != Actor.ActorState.Dead;

    /// <summary>The enemy that is nearest, awake or not.</summary>
    public Actor? NearestEnemy() => NearestEnemy(Place);

    public Actor? NearestEnemy(Vector3 place, float within = float.PositiveInfinity)
    {
        Actor? nearest = null;
        foreach (var other in Actor.CachedActors)
            if (IsEnemy(other) && Vector3.Distance(PlaceOf(other), place) is var distance && distance < within)
                (nearest, within) = (other, distance);
        return nearest;
    }

    /// <summary>Goes to an enemy and hits them; takes one who is knocked out to a throw point or a drop. A load is carried on first.</summary>
    public void Fight(Actor enemy)
    {
        if (Load.Live() is { } held) Carry(held);
        else if (enemy.IsLimp) PickUp(enemy);
        else Hit(enemy);
    }

    /// <summary>Goes to an enemy and punches, kicks and butts.</summary>
    public void Hit(Actor enemy)
    {
        var distance = Vector3.Distance(Place, PlaceOf(enemy));
        if (distance > Elbowroom) Travel(PlaceOf(enemy));
        else Face(PlaceOf(enemy));

        if (distance < Reach && Clock.Now >= nextBlow)
        {
            Tap(Dice.Unit() switch { < 0.35f => INPUT_GRAB_LEFT, < 0.7f => INPUT_GRAB_RIGHT, < 0.85f => INPUT_KICK, _ => INPUT_DUCK });
            nextBlow = Clock.Now + Dice.Range(0.5f, 0.7f);
        }
        else if (Clock.Now >= whimEnds && Dice.Chance(RandomButton))
        {
            // Some of these become a jump, a dive or a crouch.
            (whim, whimEnds) = (Buttons[Dice.Range(0, Buttons.Length - 2)], Clock.Now + Dice.Range(0.05f, 0.4f));
        }
        if (Clock.Now < whimEnds) Hold(whim);
    }

    void PickUp(Actor sleeper)
    {
        var waist = sleeper.bodyHandeler.Waist.Position;
        Travel(waist);
        load = sleeper;
        pickedUp = Clock.Now;
        nextLook = 0;
        if (DistanceTo(waist) < 2 && Clock.Now >= nextGrab) Grab(sleeper.Transform);
    }

    void Carry(Actor held)
    {
        if (Clock.Now >= nextLook) LookForDrop();
        var carried = Clock.Now - pickedUp;
        if (carried < 0.4 && HandsOn(held.Transform) < 2)
        {
            Walk(held.bodyHandeler.Waist.Position);
            Grab(held.Transform);
            return;
        }
        var aim = drop ?? throwPoint.Live()?.Transform.Position;
        if (aim is not { } edge || carried > Patience || carried > 0.7 && CanThrow(held, edge))
        {
            if (aim is not null) Face(aim.Value);
            load = null;
            nextGrab = Clock.Now + 0.8;
            return;
        }
        if (drop is null) Travel(edge - Vector3.UnitY);
        else Walk(edge);
        Grab(held.Transform);
        // Over a rail a load is heaved, again and again.
        if (!IsRailed(edge) || DistanceTo(edge) < HeavesFrom && carried % 1.2 < 0.8) Hold(INPUT_LIFT);
    }

    /// <summary>Over a rope or a rail goes only what is let go while it swings up and out.</summary>
    bool CanThrow(Actor held, Vector3 edge)
    {
        if (!IsRailed(edge)) return DistanceTo(edge) < ThrowsFrom;
        var chest = held.bodyHandeler.Chest;
        return DistanceTo(edge) < HeavesFrom && chest.Position.Y > Place.Y + 0.6f
            && chest.PartRigidbody!.Velocity is var swing && swing.Y > 0.5f && Vector3.Dot(swing, WayTo(edge)) > 0;
    }

    bool IsRailed(Vector3 edge) => Physics.SphereCast(Place, 0.2f, WayTo(edge), rail, DistanceTo(edge), Ground.Stage) > 0;

    /// <summary>Where the stage has throw points, only a drop beside the nearest one counts, and only once that is near.</summary>
    void LookForDrop()
    {
        if (throwPoints.FirstOrDefault() == null) throwPoints = Find.AllByTag(KZPuntosLanzamiento.Etiqueta);
        (throwPoint, drop) = (KZLanzamientoGrupal.Nearest(throwPoints, Place), Ground.NearestDrop(Place));
        nextLook = Clock.Now + (throwPoint != null ? 0.3 : 1);
        if (throwPoint == null || drop is not { } edge) return;
        if (DistanceTo(throwPoint.Transform.Position) > NearThrowPoint || DistanceTo(edge) > NearThrowPoint + ThrowsFrom) drop = null;
    }
}
