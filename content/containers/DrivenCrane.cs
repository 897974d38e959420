using Skein.StateSync.Routers;
using static KZ.Content.CraneParts;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The crane that a player can drive. Its boom slides out in three lengths, and stays below the jibs of the other two cranes.
/// </summary>
static class DrivenCrane
{
    const float TipHeight = 11, Section = 10, RamSection = 1.9f;

    /// <summary>
    /// The lamp blinks while the aim leads the boom by this many metres: the driver moves it, and the box follows a second later.
    /// </summary>
    const float Underway = 0.3f;

    /// <summary>The hinges of boom, ram and tie in the deck's frame, whose z is the direction of the arm.</summary>
    static readonly Vector3 Heel = new(0, 4.4f, 0.3f), RamFoot = new(0, 3.1f, 0.75f), Gantry = new(0, 6.6f, -1.3f);

    /// <summary>Builds the crane and returns its box.</summary>
    public static Piece Build(Stage stage)
    {
        const float reach = (Containers.Berth - CraneController.CRANE_ARM_MIN) / CraneController.MAX_DIST;
        var root = stage.Group("Crane Driven");
        var crane = root.Add<CraneController>(static made => made.dampedArmSyncPosition = made.distanceFromCenter = reach);
        crane.craneTarget = stage.Group("Aim", new(Containers.Berth, 0, 0))
            .With<TransformSyncRouter>(static router => router.DeltaThreshold = 0.01f).Transform;
        (crane.translateAudioData, crane.rotateAudioData) = (Ratchet, Whirr);

        var deck = Deck(stage, root, crane);
        DriversSeat.Build(stage, crane, deck, new(0, 0, 1.5f));
        new GameObject("Round the seat").Add<NavHole>(static hole => hole.Size = new(5, 1, 5));

        Piece[] pieces = [.. ((string[])["Main jib", "Linkage", "Counterweight", "Tie back", "Head jib", "Piston start", "Piston middle",
            "Piston end"])
            .Select(name => root.Group(name))];
        var posed = Array.ConvertAll(pieces, piece => deck.Group($"{piece.Object.Name} pose").Transform);
        root.Add<CraneAnimator>().States[CraneController.CRANE_ARM_MOVE_ANIM] = share => Pose(posed, share);
        Pose(posed, reach);
        Boom(pieces);
        foreach (var (piece, pose) in pieces.Zip(posed)) piece.Machinery().Transform.SetPose(pose.Position, pose.Rotation);

        crane.MainJib = posed[0];
        crane.Linkage = posed[1];
        crane.CounterWeight = posed[2];
        crane.TieBack = posed[3];
        crane.HeadJib = posed[4];
        crane.pistonStart = posed[5];
        crane.pistonMiddle = posed[6];
        crane.pistonEnd = posed[7];
        crane.MainJibRB = pieces[0].Body;
        crane.LinkageRB = pieces[1].Body;
        crane.CounterWeightRB = pieces[2].Body;
        crane.TieBackRB = pieces[3].Body;
        crane.HeadJibRB = pieces[4].Body;
        crane.pistonStartRB = pieces[5].Body;
        crane.pistonMiddleRB = pieces[6].Body;
        crane.pistonEndRB = pieces[7].Body;
        // The crane's arm pushes the driver's hands by the square of its speed. That of the tip would tear them off the sticks.
        crane.craneArm = crane.pistonEndRB;
        var (box, hook) = TinBox.Hang(stage, pieces[4], seed: 0);
        var aim = crane.craneTarget;
        var tip = pieces[4].Transform;
        hook.Lamp(() => ((aim.Position - tip.Position) with { Y = 0 }).Length() > Underway);
        return box;
    }

    /// <summary>Places the eight pieces of the boom for a share of its reach. The head jib's place is the tip.</summary>
    static void Pose(Transform[] posed, float share)
    {
        var tip = new Vector3(0, TipHeight, CraneController.CRANE_ARM_MIN + CraneController.MAX_DIST * share);
        var along = Vector3.Normalize(tip - Heel);
        var ramHead = Heel + along * 4.2f - Vector3.UnitY * 0.45f;
        var tieEnd = Heel + along * 7;
        Place(0, Heel, along);
        Place(1, (Heel + tip) / 2, along);
        Place(2, new(0, 4.3f, -1.9f - 0.8f * share), Vector3.UnitZ);
        Place(3, tieEnd, tieEnd - Gantry);
        Place(4, tip, along);
        Place(5, RamFoot, ramHead - RamFoot);
        Place(6, (RamFoot + ramHead) / 2, ramHead - RamFoot);
        Place(7, ramHead, ramHead - RamFoot);

        void Place(int piece, Vector3 at, Vector3 way) =>
            (posed[piece].LocalPosition, posed[piece].LocalRotation) = (at, Maths.LookRotation(way, Vector3.UnitY));
    }

    static void Boom(Piece[] pieces)
    {
        pieces[0].Girder((0, Section), 1);
        pieces[1].Girder(Section / 2, 0.68f);
        pieces[2].Block("Weight", 1, 0.65f, 0.7f, Stuff.Plastic.Dangerous(Faces.Sides));
        pieces[3].Rod("Tie", default, new(0, 0, -8.7f), 0.06f, Stuff.Yarn.Dyed(Walnut));
        pieces[4].Girder((-Section, -0.3f), 0.4f).Pulley();
        pieces[5].Rod("Barrel", default, new(0, 0, RamSection), 0.2f, Stuff.Plastic.Dyed(Coral));
        pieces[6].Rod("Sleeve", new(0, 0, -RamSection / 2), new(0, 0, RamSection / 2), 0.15f, Stuff.Steel);
        pieces[7].Rod("Rod", new(0, 0, -RamSection), default, 0.1f, Stuff.Steel);
    }

    /// <summary>Builds the mast with the engine house on it, high enough for everything to pass below.</summary>
    static Piece Deck(Stage stage, Piece root, CraneController crane)
    {
        var deck = root.Group("Deck", default, new(0, 90, 0));
        deck.Cylinder("Mast", default, 0.7f, 3.4f, Yellow, top: 0.55f);
        deck.Block("Engine house", 0.95f, (3.3f, 4.9f), (-1.7f, 0.2f), Yellow with { Bevel = 0.22f });
        stage.VisualOnly(() =>
        {
            deck.Cylinder("Turntable", new(0, -0.05f, 0), 1.35f, 0.07f, Stuff.Plastic.Dyed(Pebble)
                .Printed(Print.Border(Butter, 0.1f, 0.12f).On(Faces.Top)));
            deck.Cylinder("Step", new(0, -0.05f, 1.5f), 0.75f, 0.08f, Stuff.Rubber.Dyed(Teal)
                .Printed(Print.Border(White, 0.07f, 0.1f).On(Faces.Top)));
            deck.Cylinder("Collar", new(0, 2.9f, 0), 0.85f, 0.4f, Stuff.Plastic.Dyed(Coral));
            deck.Mirror(side =>
            {
                deck.Rod("Gantry", new(side * 0.7f, 4.8f, -0.3f), Gantry, 0.09f, Yellow);
                deck.Rod("Slide", new(side * 0.5f, 4.3f, -1.5f), new(side * 0.5f, 4.3f, -2.4f), 0.12f, Stuff.Steel);
                var crank = deck.Group("Crank", new(side * 1.02f, 4.1f, -0.7f))
                    .Animated((wheel, _) => wheel.LocalEulerAngles = Vector3.UnitX * (crane.dampedArmSyncPosition * 2000));
                crank.Cylinder("Wheel", new(0, -0.07f, 0), 0.55f, 0.14f, Stuff.Plastic.Dyed(Coral)).Turned(0, 0, 90);
                crank.Rod("Handle", new(0, 0.36f, 0), new(side * 0.35f, 0.36f, 0), 0.09f, Stuff.Plastic.Dyed(White));
            });
            deck.Cylinder("Funnel", new(0.5f, 4.8f, -1.2f), 0.16f, 0.8f, Stuff.Steel, top: 0.26f);
            crane.EngineSmokeStacks = [deck.Group("Smoke", new(0.5f, 5.6f, -1.2f), new(-90, 0, 0)).Add<ParticleSystem>(CottonWool)];
        });
        crane.MinSmokeRate = 4;
        crane.MaxSMokeRate = 45;
        crane.startBurstcount = 8;
        (crane.IdleColour, crane.ActiveColour) = (Colour.White, new Colour(0.72f, 0.72f, 0.76f));
        deck.LoopedSound("crane-putter-loop", 0.16f, running: true);
        crane.machineDeck = deck.Machinery().Body;
        return deck;
    }

    static void CottonWool(ParticleSystem smoke)
    {
        smoke.SharedMaterial = ParticleMaterials.Puff;
        smoke.Rate = 4;
        smoke.Shape = EmissionShape.Cone(14, 0.1f);
        smoke.Lifetime = (1.4f, 2);
        (smoke.Size, smoke.SizeOverLife) = ((0.6f, 1), new Curve(new(0, 0.3f), new(0.6f, 1), new(1, 0)));
    }
}
