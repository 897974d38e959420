using static KZ.NetworkedInput.InputState;

namespace KZ.Tour;

// The stick: along a path or straight at the goal, back from an edge, and over or around what is in the way.
partial class Pilot
{
    /// <summary>Seconds ahead in which there must be ground.</summary>
    const float Foresight = 0.3f;

    /// <summary>Metres in a second below which the pilot makes no progress.</summary>
    const float LeastProgress = 0.4f;

    /// <summary>The distance at which a goal is reached. Standing there is no lack of progress.</summary>
    const float Arrived = 1.3f;

    const float CornerReached = 0.5f;

    /// <summary>The costs of the navigation areas, the same as for computer bruisers.</summary>
    static ReadOnlySpan<float> AreaCosts => [1, 1, 1, 6];

    readonly NavPath path = new();
    Vector3 stick, goal, lastProgress, detour;
    Transform? footingDeck;
    bool careful;
    float stalled, detourLeft;

    /// <summary>Whether the pilot is on its way somewhere.</summary>
    public bool WantsToMove => stick != Vector3.Zero && (Ground.Between(goal, Place) > Arrived || MathF.Abs(goal.Y - Place.Y) > Arrived);

    /// <summary>A place a little behind where it last stood safely; on a deck that travels, it travels too.</summary>
    public Vector3 LastFooting
    {
        get => footingDeck != null ? footingDeck.PointToWorld(field) : field;
        internal set
        {
            if (OnGround) footingDeck = Actor.controlHandeler.onMovingPlatform ? Actor.controlHandeler.currentMovingPlatform : null;
            field = footingDeck != null ? footingDeck.PointToLocal(value) : value;
        }
    }

    public float DistanceTo(Vector3 place) => Ground.Between(Place, place);

    /// <summary>Walks straight towards a place.</summary>
    /// <param name="mindEdges">False walks on where there is no ground.</param>
    public void Walk(Vector3 place, bool run = false, bool mindEdges = true)
    {
        goal = place;
        stick = WayTo(place);
        careful = mindEdges;
        // A held jump runs.
        if (run) Hold(INPUT_JUMP);
    }

    /// <summary>Walks along the navigation mesh and jumps or climbs at its links; straight on from where no path leads further.</summary>
    public void Travel(Vector3 place, bool run = false)
    {
        Walk(place, run);
        if (!NavMesh.FindPath(Actor.bodyHandeler.Ball.Position, place, path, areaCosts: AreaCosts)) return;
        var next = 1;
        while (next < path.Count - 1 && DistanceTo(path[next]) < CornerReached && path.LinkFrom(next) is null) next++;
        if (path.LinkFrom(next) is { } link && DistanceTo(path[next]) < RunUp && TakeLink(link, path[next], path[next + 1])) return;
        if (next < path.Count - 1 || path.Status == NavPathStatus.Partial && DistanceTo(path[next]) > Arrived) stick = WayTo(path[next]);
    }

    Vector3 WayTo(Vector3 place) => Maths.Direction((place - Place) with { Y = 0 });

    /// <summary>Turns towards a place and hardly moves.</summary>
    public void Face(Vector3 place)
    {
        Walk(place);
        goal = Place;
        stick = stick * 0.2f;
    }

    /// <summary>Lets the stick go.</summary>
    public void Stand()
    {
        goal = Place;
        stick = Vector3.Zero;
        careful = true;
    }

    /// <summary>Jumps after a second without progress, climbs if the goal lies above, and tries another way when neither helps.</summary>
    void GetAhead()
    {
        if (!WantsToMove || Actor.IsLimp || Vector3.Distance(Place with { Y = 0 }, lastProgress) > LeastProgress)
            (lastProgress, stalled) = (Place with { Y = 0 }, 0);
        else stalled += Tick;

        if (stalled > 3)
        {
            var turn = Maths.AxisAngle(Vector3.UnitY, Dice.Range(70f, 130f) * (Dice.Chance(0.5f) ? 1 : -1));
            detour = Vector3.Transform(stick, turn);
            detourLeft = Dice.Range(0.6f, 1.6f);
            stalled = 0;
        }
        if (detourLeft > 0)
        {
            detourLeft -= Tick;
            if (stick != Vector3.Zero) stick = detour;
        }
        else if (stalled >= 1 && OnGround)
        {
            wanted[0] = false;
            Tap(INPUT_JUMP);
        }
        else if (stalled >= 1 && goal.Y > Place.Y + 0.5f)
        {
            Grab();
        }
    }

    /// <summary>The way as it is, or the way back if the feet are about to find nothing.</summary>
    Vector3 Safe(Vector3 way)
    {
        if (!Ground.IsBelow(Place)) return WayTo(LastFooting);
        var drift = (Actor.bodyHandeler.Hips.PartRigidbody!.Velocity - Actor.bodyHandeler.GroundVelocity()) with { Y = 0 } * Foresight;
        var ahead = drift + Maths.Direction(way) * 0.4f;
        if (!Ground.IsBelow(Place + ahead)) return -Maths.Direction(ahead);
        if (OnGround) LastFooting = Place - ahead;
        return way;
    }
}
