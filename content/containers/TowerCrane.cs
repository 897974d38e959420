/*
 * Assembles a crane from separate bodies under one root and hangs a box from it. Build makes
 * tower, tip, hook and box first, then deck, jib and piston, and hands the bodies to Crane, which
 * Crane_RandomPointMover steers. Of the crane's frame, tower and tip are the synced parts; Aiming
 * works out the others from these two on each step. Lamp watches the crane's target and gives
 * warning through a cue.
 */
using static KZ.Content.CraneParts;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A crane that a computer drives: a tower on rails behind the quays, whose box wanders before them.</summary>
static class TowerCrane
{
    /// <summary>
    /// The tip starts 18 from the tower along z. The jib covers 11.5 of that and the piston the
    /// rest. Its three sections of 3.8 can span 11.4 without a gap, so the tip may be up to 22.9
    /// away.
    /// </summary>
    const float RailZ = 12, BoxZ = -6, TipHeight = 14, Jib = 11.5f, PistonSection = 3.8f, Travel = 3;

    /// <summary>Builds the crane and returns its box.</summary>
    public static Piece Build(Stage stage, string name, float x)
    {
        var root = stage.Group(name);
        var foot = new Vector3(x, Containers.Surface + 0.5f, RailZ);
        var tower = Tower(root, foot);
        var tip = root.Group("Tip", new(x, TipHeight, BoxZ)).Pulley().Machinery(synced: true);
        // The seed is x cut to a whole number, so 13.5 gives 13.
        var (box, hook) = TinBox.Hang(stage, tip, seed: (int)x);

        var deck = root.Group("Deck");
        deck.Block("Cab", 1, 0.9f, (-1.4f, 1.2f), Yellow with { Bevel = 0.22f });
        deck.Block("Weight", 0.9f, 0.7f, (-4.4f, -3), Stuff.Plastic.Dangerous(Faces.Sides));
        var jib = root.Group("Jib").Girder((-3, Jib), 0.9f);
        // The second argument is where a tube begins, in section lengths from its origin: the
        // start runs forward, the middle lies half to each side, and the end runs back. This has
        // to match the points at which Aim puts them. The shrinking radii let the tubes slide into
        // one another.
        Piece[] piston = [Piston("start", 0, 0.3f), Piston("middle", -0.5f, 0.23f), Piston("end", -1, 0.17f)];
        var crane = root.Add<Crane>(made =>
        {
            made.lowerHalf = tower.Body;
            made.machineDeck = deck.Machinery().Body;
            made.mainJib = jib.Machinery().Body;
            made.pistonStart = piston[0].Body;
            made.pistonMiddle = piston[1].Body;
            made.pistonEnd = piston[2].Body;
            made.armTip = tip.Body;
            made.craneTarget = tip.Transform;
            made.hook = hook.Body;
            made.movementDampening = 0.5f;
            (made.translateAudioData, made.rotateAudioData) = (Ratchet, Whirr);
        });
        // Deck, jib and piston were built without a place of their own, so they are posed at once
        // here; later steps move them as bodies. Crane has to be set first, since Aim reads it.
        root.Add<Aiming>(aiming => aiming.Crane = crane).Aim(static (body, at, turn) => body.Transform.SetPose(at, turn));
        root.Add<Crane_RandomPointMover>(mover =>
        {
            mover.crane = crane;
            // The centre is straight below the tip's first place.
            mover.armMovementCenterPoint = stage.Group("Berth", new(x, 0, BoxZ)).Transform;
            mover.armMovementRadius = 2.5f;
            mover.stateChangeDelayMin = 3;
            mover.stateChangeDelayMax = 7;
            mover.maxDistanceBaseCanMove = Travel;
            mover.baseMovementSpeed = 1;
            mover.distanceToOrigin = 26;
            mover.timeAllowedAtDistance = 5;
            mover.hookForceMin = 0.02f;
            mover.hookForceMax = 0.06f;
        });
        Lamp(stage, crane, hook);
        stage.VisualOnly(() => Rails(stage, foot));
        return box;

        Piece Piston(string part, float from, float radius)
        {
            var piece = root.Group($"Piston {part}");
            piece.Rod("Tube", Vector3.UnitZ * (from * PistonSection), Vector3.UnitZ * ((from + 1) * PistonSection), radius, from == 0
                ? Yellow : Stuff.Steel);
            return piece.Machinery();
        }
    }

    /// <summary>
    /// Builds the tower, whose forward is the direction of the rails. It is round, so that a box that is swung into it slides off.
    /// </summary>
    static Piece Tower(Piece root, Vector3 foot)
    {
        var tower = root.Group("Tower", foot, new(0, 90, 0));
        // Ends the tower at 13.1, which is the underside of the cab: that reaches 0.9 below
        // TipHeight.
        var height = TipHeight - foot.Y - 0.9f;
        tower.Cylinder("Bogie", new(0, 0.35f, 0), 1.9f, 1, Yellow, top: 0.9f);
        tower.Cylinder("Core", default, 0.8f, height, Yellow).Unseen();
        // The girder is laid along z, so its group is turned to stand it upright.
        tower.Group("Lattice", default, new(-90, 0, 0)).Merged().Girder((1, height), 1.15f).Scenery();
        tower.Mirror(side =>
            tower.Mirror(end => tower.Cylinder("Wheel", new(side * 1.2f, 0.3f, end * 1.1f), 0.5f, 0.35f, Stuff.Plastic.Dyed(Coral))
            .Turned(0, 0, 90).Scenery()));
        return tower.Machinery(synced: true);
    }

    /// <summary>Lays the rails. They are longer than the tower's range, since it coasts past its limit.</summary>
    static void Rails(Stage stage, Vector3 foot)
    {
        const float half = Travel + 3.6f;
        var (from, to) = (foot - Vector3.UnitX * half, foot + Vector3.UnitX * half);
        // The offset of 1.2 is that of the wheels. The tower is turned by 90 degrees, so their
        // local x lies across the rails.
        stage.Mirror(side =>
            stage.Rod("Rail", from + new Vector3(0, -0.1f, side * 1.2f), to + new Vector3(0, -0.1f, side * 1.2f), 0.13f, Stuff.Steel));
        stage.Row(9, from, to, (at, _) =>
            stage.Block("Sleeper", at - Vector3.UnitY * 0.75f, new(0.7f, 0.55f, 3.4f), Stuff.Wood.Dyed(Cocoa)));
    }

    /// <summary>Adds a lamp that blinks when the crane takes a new aim.</summary>
    static void Lamp(Stage stage, Crane crane, Piece hook)
    {
        // Shared by the cue, which sets it, and the lamp, which reads it. A further cue while the
        // lamp blinks moves the end back.
        var until = 0.0;
        var blink = stage.Cue(() => until = Clock.Now + Stage.WarningSeconds);
        stage.HostScript(Watch);
        hook.Lamp(() => Clock.Now < until);

        IEnumerator<Wait> Watch()
        {
            // The aim is read again before each wait, so the test sees only the change since the
            // last look, about 0.1 seconds ago. A jump of 2 fires the cue; a drift of 0.3 between
            // two looks does not.
            for (var aim = crane.targetPosition; ; aim = crane.targetPosition)
            {
                yield return 0.1f;
                if (Vector3.Distance(aim, crane.targetPosition) > 0.5f) blink.Fire();
            }
        }
    }

    /// <summary>Poses deck, jib and piston between the tower and the tip, on every machine. The host moves the tip.</summary>
    sealed class Aiming : Component
    {
        public Crane Crane { get; set; } = null!;

        /// <summary>
        /// The tower's top is taken at TipHeight, so the jib is level while the tip is at that
        /// height too. With the tower at z 12 and the tip at -6, the piston's start goes to 0.5,
        /// its end to -6, and its middle halfway, to -2.75. The caller chooses through put whether
        /// bodies are posed at once or moved. All the bodies read here must be set on Crane before.
        /// </summary>
        public void Aim(Action<Body, Vector3, Quaternion> put)
        {
            var top = Crane.lowerHalf!.Transform.Position with { Y = TipHeight };
            var tip = Crane.armTip!.Transform.Position;
            var way = Maths.Direction(tip - top);
            var turn = Maths.LookRotation(way, Vector3.UnitY);
            put(Crane.machineDeck!, top, turn);
            put(Crane.mainJib!, top, turn);
            put(Crane.pistonStart!, top + way * Jib, turn);
            put(Crane.pistonMiddle!, (top + way * Jib + tip) / 2, turn);
            put(Crane.pistonEnd!, tip, turn);
        }

        protected override void OnStep() => Aim(static (body, at, turn) =>
        {
            body.MoveTo(at);
            body.TurnTo(turn);
        });
    }
}
