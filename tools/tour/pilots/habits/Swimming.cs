using KZ.NetworkedInput;
using Voriz;

namespace KZ.Tour;

/// <summary>In the water a pilot makes for the nearest dry mesh and takes hold there. Where there is none, it fights on.</summary>
sealed class Swimming : Habit
{
    const float Sight = 40, ArmsReach = 1;

    /// <summary>The height over the water from which a shore is a wall.</summary>
    const float Wall = 0.6f;

    List<Transform>? steps;

    /// <summary>The steps up which it goes.</summary>
    Transform? boarding;

    public override Rank Urgency => Rank.Reflex;

    public static bool IsAfloat(Pilot pilot) => !pilot.OnGround && Liquid.At(pilot.Place) != null;

    public override bool Act(Pilot pilot)
    {
        if (pilot.Actor.IsLimp) return false;
        if (!IsAfloat(pilot)) return GoUp(pilot);
        var body = pilot.Actor.bodyHandeler;
        var (left, right) = (body.Grab(MovementHandeler.Side.Left), body.Grab(MovementHandeler.Side.Right));
        if (Footholds.HoldsFirm(left) || Footholds.HoldsFirm(right)) return false;
        var level = Liquid.At(pilot.Place)!.Level;
        if (!FindShore(pilot.Place, level, 12, out var shore) && !FindShore(pilot.Place, level, -0.5f, out shore)) return Brawl(pilot);
        if (shore.Position.Y > level + Wall && RoundSteps(pilot)) return true;
        var way = Maths.Direction((shore.Position - pilot.Place) with { Y = 0 });
        pilot.LastFooting = shore.Position + way;
        pilot.Walk(pilot.LastFooting, mindEdges: false);
        var isThere = pilot.DistanceTo(shore.Position) < ArmsReach
            || Physics.Ray(pilot.Place with { Y = level + 0.1f }, way, out _, ArmsReach, Ground.Stage);
        // A hand that has caught another swimmer opens again; a flag stays in the one that the shore leaves free.
        if (left.Holds ? IsFlag(left) : isThere) pilot.Hold(InputState.INPUT_GRAB_LEFT);
        if (right.Holds ? IsFlag(right) && !(isThere && left.Holds) : isThere) pilot.Hold(InputState.INPUT_GRAB_RIGHT);
        return true;
    }

    static bool IsFlag(GrabSlot hand) => hand.Rigidbody.Live()?.Get<KZ.Gamemodes.CTF.Flag>() != null;

    /// <param name="depth">From far below a low step is nearer than the high side beside it.</param>
    static bool FindShore(Vector3 at, float level, float depth, out NavHit shore) =>
        NavMesh.NearestPoint(at with { Y = level - depth }, 2 * Sight, out shore) && shore.Position.Y > level - 0.2f;

    /// <summary>Swims round to steps that are near. In waves the mesh lacks them, and nobody gets up a hull in the corner beside them.</summary>
    bool RoundSteps(Pilot pilot)
    {
        steps ??= Find.All<Collider>().FindAll(static part => part.Name == "Slipway").ConvertAll(static slope => slope.Transform.Parent!);
        foreach (var near in steps)
        {
            if (near == null || near.PointToLocal(pilot.Place) is not { X: > -3 and < 3, Z: > 0 and < 5 } at) continue;
            boarding = near;
            pilot.Walk(near.PointToWorld(new(0, 0, MathF.Abs(at.X) > 0.8f ? 5 : -1)), mindEdges: false);
            return true;
        }
        return false;
    }

    /// <summary>Goes on up the steps once it stands on them. By the mesh, its way would lead back into the water.</summary>
    bool GoUp(Pilot pilot)
    {
        if (boarding.Live()?.PointToLocal(pilot.Place) is not { X: > -2 and < 2, Z: > -0.5f and < 5 } at)
        {
            boarding = null;
            return false;
        }
        pilot.Walk(boarding!.PointToWorld(new(0, 0, at.Z - 1)), mindEdges: false);
        return true;
    }

    static bool Brawl(Pilot pilot)
    {
        if (pilot.NearestEnemy().Live() is not { } enemy) return true;
        pilot.Hit(enemy);
        pilot.Walk(Pilot.PlaceOf(enemy), mindEdges: false);
        return true;
    }
}
