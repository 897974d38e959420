using KZ.Stages.Summit;
using KZ.Networking.Utils.Spawn;
using Skein.Environment.Fracturing;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// A cable car: an open tin tub on two arms, with railings along its sides, a windscreen at each end and two gates towards the other car.
/// </summary>
sealed class CableCar
{
    /// <summary>The health of an arm, which is worth three punches.</summary>
    public const float ArmHealth = 36;

    const float HalfLength = 3, HalfWidth = 2, Floor = -0.3f, SideHeight = 0.7f, RailHeight = 1.05f, DashHeight = 0.85f, ScreenTop = 2.1f;
    const float PostHeight = 2.5f, ArmRadius = 0.13f;

    /// <summary>The start and end of a gate along the car.</summary>
    const float GateFrom = 0.5f, GateTo = 1.8f;

    /// <summary>The height of the floor in the tub's own frame.</summary>
    const float Top = Site.EdgeHeight / 2;

    /// <summary>The point where the arms meet, relative to the car.</summary>
    internal static readonly Vector3 Hook = new(0, Floor + 4, 0);

    /// <param name="side">-1 for the near string, whose car begins at the top.</param>
    public CableCar(Stage stage, string name, float side, Colour paint)
    {
        var meeting = Vector3.UnitY * Summit.Height + Summit.Aside * side;
        var car = stage.Group(name, meeting);
        (Tub, Steps) = BuildTub(car, side, paint);
        Arms = car.Mirror(z => Arm(car, z, z == side ? "Outer arm" : "Inner arm"));
        car.Mirror(end => Windscreen(car, end));

        foreach (var spot in Stands(1.9f, side)) stage.Starts(spot);
        Spares = side < 0 ? stage.AddPoints(SpawnPoints.Start, Stands(0.63f, side)) : [];
        var enemies = stage.Enemies(Stands(1.1f, side));
        Controller = car.Add<TelefericoController>(made =>
        {
            (made.puntoSuperior, made.puntoInferior) = (Mark("Upper station", Summit.Uphill), Mark("Lower station", -Summit.Uphill));
            made.puntoDeEncuentro = Mark("Meeting point", default);
            made.empiezaEnSuperior = side < 0;
            made.puntosEnemigos = [.. enemies];
            made.agarre = 1;
            made.retardoRed = 0.11f;
        });
        Controller.AlCaer += _ => Tub.Navigation.Enabled = false;
        stage.VisualOnly(() => Ropeway.String(stage, this, meeting));

        Transform Mark(string mark, Vector3 at) => car.Group(mark, at).Transform;
    }

    public TelefericoController Controller { get; }
    public Piece Tub { get; }
    public Piece[] Arms { get; }

    /// <summary>The step outside each gate. The steps of two cars that are abreast leave a slit between them.</summary>
    public Piece[] Steps { get; }

    /// <summary>Further starts, for modes in which everybody begins in this car.</summary>
    public KZSpawnPoint[] Spares { get; }

    /// <summary>Lets the arms that still hold tremble. Call it in play.</summary>
    public void Shudder()
    {
        foreach (var arm in Arms.Where(static arm => !arm.Object.Get<TelefericoSoporte>()!.Roto)) arm.Rattle();
    }

    static (Piece Tub, Piece[] Steps) BuildTub(Piece car, float side, Colour paint)
    {
        var tin = Stuff.Tin.Dyed(paint);
        var trim = Stuff.Tin.Dyed(Cream);
        var tub = car.Floor("Tub", x: HalfLength, z: HalfWidth, top: Floor, tin);
        const float edge = HalfWidth - 0.08f, end = HalfLength - 0.08f;
        tub.Mirror(x =>
        {
            Side(tub, (x * 0.2f, x * HalfLength), side, tin);
            Side(tub, (x * 0.2f, x * GateFrom), -side, tin);
            Side(tub, (x * GateTo, x * HalfLength), -side, tin);
            tub.Block("Dashboard", new Vector3(x * end, Top, 0), new Vector3(0.16f, DashHeight, 2 * HalfWidth), tin).Target(false);
            tub.Mirror(z => tub.Rod("Frame", new(x * end, Top, z * edge), new(x * end, Top + ScreenTop, z * edge), 0.08f, trim).Target(false));
        });
        var steps = tub.Mirror(x => tub.Block("Step", x: (x * (GateFrom - 0.15f), x * (GateTo + 0.15f)), y: (Top - 0.2f, Top),
            z: (-side * HalfWidth, -side * (HalfWidth + 0.42f)), trim).Target(false).Unmerged());
        tub.VisualOnly(() => Trim(tub, side, paint));
        return (tub.Driven(synced: false).Creaks("pulley-squeak", every: 1.7f, pitch: 1 + side * 0.08f), steps);
    }

    /// <summary>Builds a tin wall under a handrail. It is transparent, so that bruisers who lie behind it can be seen.</summary>
    static void Side(Piece tub, Interval x, float z, Stuff tin)
    {
        Interval across = (z * (HalfWidth - 0.15f), z * HalfWidth);
        tub.Block("Railing", x, (Top, Top + RailHeight), across, tin).Target(false).Unseen();
        tub.VisualOnly(() =>
        {
            var trim = Stuff.Tin.Dyed(Cream);
            var rail = new Vector3(0, Top + RailHeight - 0.07f, across.Middle);
            Vector3 start = rail with { X = x.From + 0.06f }, end = rail with { X = x.To - 0.06f };
            tub.Block("Side", x, (Top, Top + SideHeight), across, tin);
            tub.Rod("Handrail", start, end, 0.07f, trim);
            foreach (var post in Spots.Row((int)x.Length + 2, start, end).Points)
                tub.Rod("Post", post with { Y = Top + SideHeight }, post, 0.045f, trim);
        });
    }

    /// <summary>Builds a windscreen. It is a piece with a body of its own, so that hands can't hold on to it.</summary>
    static void Windscreen(Piece car, float end)
    {
        var foot = new Vector3(end * (HalfLength - 0.08f), Floor + DashHeight, 0);
        var pane = car.Block("Windscreen", foot, new Vector3(0.12f, ScreenTop - DashHeight, 2 * HalfWidth - 0.32f),
            Stuff.Glass.Dyed(Frost.WithAlpha(0.3f))).Kinematic(synced: false).Ungrabbable().Shadowless().Brittle().Object;

        // A fight in so small a place would soon break every pane, so only a hard throw does.
        var thrown = pane.Get<ThrownThrough>()!;
        pane.Get<NetFractureSync>()!.FractureRequiredForce = float.PositiveInfinity;
        thrown.SleeperSpeed = 8;
        thrown.BruiserSpeed = 9;
    }

    /// <summary>Adds boards on the floor, stripes in the gates, lamps and stars.</summary>
    static void Trim(Piece tub, float side, Colour paint)
    {
        var trim = Stuff.Tin.Dyed(Cream);
        tub.Block("Boards", x: HalfLength - 0.2f, y: (Top - 0.05f, Top + 0.012f), z: 1.8f,
            Stuff.Planks.Dyed(Colour.Lerp(Cream, paint, 0.12f)) with { Bevel = 0.01f });
        tub.Mirror(x =>
        {
            tub.Block("Threshold", x: (x * GateFrom, x * GateTo), y: (Top - 0.05f, Top + 0.02f), z: (-side * 1.68f, -side * 1.94f),
                Stuff.Plastic.Dangerous() with { Bevel = 0.01f });
            tub.Mirror(z =>
            {
                tub.Egg("Lamp", new(x * HalfLength, 0.2f, z * 1.2f), new(0.14f, 0.26f, 0.26f), Stuff.Plastic.Dyed(Butter).Glowing(1.6f));
                tub.Egg("Snow", new(x * 2.92f, Top + ScreenTop + 0.08f, z * 1.92f), new(0.17f, 0.11f, 0.17f), Stuff.Cotton);
                foreach (var along in z == side ? (float[])[0.9f, 1.65f, 2.4f] : [2.4f])
                {
                    var at = new Vector3(x * along, 0.62f, z * (HalfWidth + 0.005f));
                    tub.Extrusion("Star", at, Outline.Star(6, 0.24f, 0.11f), 0.04f, trim);
                }
            });
        });
    }

    static Piece Arm(Piece car, float z, string name)
    {
        var foot = new Vector3(0, Floor + ArmRadius, z * (HalfWidth - ArmRadius));
        var shoulder = foot with { Y = Floor + PostHeight };
        var arm = car.Rod(name, foot, shoulder, ArmRadius, Stuff.Plastic.Dyed(Ochre).Printed(Print.Stripes(Cream, 0.2f, slant: 60)))
            .Target(priority: InteractableObject.Priority.Low).Kinematic(synced: false);
        var support = arm.Add<TelefericoSoporte>(static made => made.vidaMaxima = ArmHealth);
        arm.Add<WearingArm>(wear => wear.Outwards = Vector3.UnitZ * z);
        car.VisualOnly(() =>
        {
            var middle = (foot + shoulder) / 2;
            arm.Tube("Bow", ArmRadius * 0.9f, Stuff.Plastic.Dyed(Ochre), shoulder - middle, new Vector3(0, Floor + 3.15f, z * 1.6f) - middle,
                new Vector3(0, Floor + 3.6f, z * 0.8f) - middle, Hook with { Z = z * 0.1f } - Vector3.UnitY * 0.2f - middle);
            foreach (var joint in (Vector3[])[foot, shoulder]) arm.Ball("Bolt", joint - middle, 0.19f, Stuff.Steel);
            (support.chispas, support.humo) = (Sparks(arm.Transform), Smoke(arm.Transform));
        });
        return arm;
    }

    static ParticleSystem Sparks(Transform arm) => new GameObject("Sparks", arm).Add<ParticleSystem>(static sparks =>
    {
        sparks.Rate = 0;
        sparks.Limit = 90;
        sparks.Lifetime = (0.35f, 0.7f);
        sparks.Speed = (2.5f, 6);
        sparks.Size = (0.14f, 0.28f);
        sparks.Shape = EmissionShape.Cone(130);
        sparks.Gravity = 0.4f;
        sparks.Spin = (-400, 400);
        sparks.SizeOverLife = Curve.Linear(0, 1, 1, 0.2f);
        sparks.Colour = new(1, 0.9f, 0.4f);
        sparks.OtherColour = new Colour(1, 0.6f, 0.2f);
        sparks.SharedMaterial = ParticleMaterials.Star;
    });

    static ParticleSystem Smoke(Transform arm) => new GameObject("Smoke", arm).Add<ParticleSystem>(static smoke =>
    {
        smoke.Rate = 0;
        smoke.Limit = 30;
        smoke.Lifetime = (1.1f, 1.7f);
        smoke.Speed = (0.2f, 0.5f);
        smoke.Size = (0.4f, 0.65f);
        smoke.Shape = EmissionShape.Cone(180, 0.1f);
        smoke.Gravity = -0.07f;
        smoke.SizeOverLife = new Curve(new(0, 0.4f), new(0.5f, 1), new(1, 0));
        smoke.Colour = new Colour(0.36f, 0.33f, 0.40f, 0.85f);
        smoke.SharedMaterial = ParticleMaterials.Puff;
    });

    /// <summary>Four places on the floor, which face along the car.</summary>
    Spots[] Stands(float x, float side) =>
    [
        .. ((float[])[side * 1.05f, -side * 0.4f]).SelectMany(z => Tub.Mirror(end => Tub.Spot(end * x, z) with { Facing = Tub.OnTop(0, z) })),
    ];
}
