namespace KZ.Content;

/// <summary>Builds hatches and doors that swing on a spring.</summary>
public static class Flaps
{
    const float LeafThick = 0.1f, Clearance = 0.09f, DoorSwing = 100, DoorReach = 1.1f;

    /// <summary>Builds a hatch that is hinged along z, at its left or right side. Computer bruisers walk on it while it is shut.</summary>
    public static Hatch Hatch(this Site site, string name, Interval x, Interval z, float top, Edge hinge, Stuff stuff)
    {
        var side = hinge == Edge.Left ? -1 : 1;
        var flap = site.Floor(name, x, z, top, stuff, Content.Hatch.Thick);
        // The hinge lies at the lower edge. At the upper one the flap would swing into the wall behind it.
        var pin = new Vector3(side * x.Length / 2, -Content.Hatch.Thick / 2, 0);
        flap.Hinged(pin, Vector3.UnitZ * side, new HingeLimits(0, 85), new HingeSpring(40_000, 5000), Content.Hatch.Mass);
        flap.Rod("Pin", new(pin.X, 0, 0.2f - z.Length / 2), new(pin.X, 0, z.Length / 2 - 0.2f), 0.09f, Stuff.Steel).Scenery();
        return WithSwingSounds(flap, opensAt: 28, "hatch-open", "hatch-shut", volume: 0.25f).Add<Hatch>(hatch => hatch.Piece = flap);
    }

    /// <summary>Builds a door that swings both ways while something is near it, and is locked otherwise.</summary>
    /// <param name="hinge">The foot of the jamb with the hinge; <paramref name="latch"/> is the foot of the other jamb.</param>
    public static Piece SwingDoor(this Site site, string name, Vector3 hinge, Vector3 latch, float height, Stuff stuff)
    {
        var middle = (hinge + latch) / 2;
        var way = latch - hinge;
        var half = way.Length() / 2 - Clearance;
        var turn = MathF.Atan2(-way.Z, way.X) * Maths.ToDegrees;
        var leaf = site.Block(name, middle + Vector3.UnitY * Clearance, new Vector3(half * 2, height - 2 * Clearance, LeafThick), stuff)
            .Turned(0, turn, 0).Target(false)
            .Hinged(-Vector3.UnitX * half, Vector3.UnitY, new HingeLimits(), new HingeSpring(110, 55), mass: 18);
        var sensor = site.Group(name + " sensor", middle, new(0, turn, 0)).Trigger("Sensor", half, (0.1f, height - 0.2f), DoorReach);
        sensor.Add<OnTriggerStayUnlockRotation>(door =>
        {
            door.TargetJoint = (HingeJoint)leaf.Joint!;
            door.MinRotation = -DoorSwing;
            door.MaxRotation = DoorSwing;
        });
        // The door's own leaf would keep it unlocked for ever.
        Physics.Ignore(sensor.Object.Get<Collider>()!, leaf.Collider!);
        return WithSwingSounds(leaf, opensAt: 15, "door-swing", "door-flap", volume: 0.5f);
    }

    /// <summary>Adds the sounds of opening and shutting. They follow from the flap's pose, which every machine has.</summary>
    static Piece WithSwingSounds(Piece flap, float opensAt, string opening, string shutting, float volume)
    {
        var rest = flap.Transform.LocalRotation;
        var open = false;
        return flap.Animated((place, _) =>
        {
            var angle = 2 * MathF.Acos(Math.Min(MathF.Abs(Quaternion.Dot(rest, place.LocalRotation)), 1)) * Maths.ToDegrees;
            if (open ? angle < opensAt / 3 : angle > opensAt) MachineSounds.Play((open = !open) ? opening : shutting, place.Position, volume);
        });
    }
}
