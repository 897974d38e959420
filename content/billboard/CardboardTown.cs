using static KZ.Content.Billboard;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The town under the billboard: carton houses with lit windows, cars, clouds, and big animals in the parks.</summary>
static class CardboardTown
{
    /// <summary>The distance in metres from one street to the next, and the width of a block.</summary>
    const float Pitch = 16, Block = 12;

    const int Blocks = 6, Kinds = 14;

    /// <summary>Everything in the town glows a little, or nothing of it would be seen by night.</summary>
    const float Afterglow = 0.045f;

    /// <summary>The blocks with a park, in each of which a big animal sits.</summary>
    static readonly (int X, int Z)[] Parks = [(-1, 2), (1, 2), (2, 1), (-2, 1), (2, -1), (-2, -1), (0, -2)];

    static Stuff Card => Stuff.Cardboard.Scaled(2).Glowing(Afterglow);
    static Stuff Lawn => Stuff.Felt.Dyed(Sage.Toned(0.85f)).Scaled(3).Glowing(Afterglow);

    public static void Build(Stage stage)
    {
        var town = new BackdropSet(Ground, clear: 0);
        var houses = Enumerable.Range(0, Kinds).Select(House).ToArray();
        Streets(town);
        for (var x = -Blocks; x <= Blocks; x++)
            for (var z = -Blocks; z <= Blocks; z++)
                if (x * x + z * z <= Blocks * Blocks + 4) BuildBlock(stage, town, houses, x, z);
        town.Show("Town");

        for (var i = 0; i < 8; i++) Car(stage, i);
        foreach (var at in (Vector3[])[new(-19, 5, 13), new(21, 6, 9), new(6, 4.5f, 24), new(-15, 4, -19)]) Cloud(stage, at);
        Onlookers.Seat(Parks.Select(static park => new Seat(new Vector3(park.X * Pitch, Ground, park.Z * Pitch), Size: 8.5f)),
            Animal.Giraffe, Animal.Lion, Animal.Bear, Animal.Hippo, Animal.Elephant, Animal.Penguin, Animal.Seal);
    }

    static void Streets(BackdropSet town)
    {
        town.Ground.Add(Stuff.Felt.Dyed(Pebble.Toned(0.7f)).Scaled(4).Glowing(Afterglow), MeshKit.Box(600, 2, 600, 0), new(0, -1, 0));
        var dash = MeshKit.Box(1.3f, 0.04f, 0.22f, 0);
        for (var street = -3.5f; street < 4; street++)
        {
            for (var along = -63f; along < 64; along += 3)
            {
                town.Ground.Add(Card.Dyed(Cream), dash, new(along, 0, street * Pitch))
                    .Add(Card.Dyed(Cream), dash, new(street * Pitch, 0, along), new(0, 90, 0));
            }
        }
        // This is the green on which the billboard stands.
        town.Ground.Add(Card.Dangerous(), MeshKit.Box(Pitch + 8, 0.26f, Block, 0))
            .Add(Lawn, MeshKit.Box(Pitch + 6.8f, 0.3f, Block - 1.2f, 0));
    }

    static void BuildBlock(Stage stage, BackdropSet town, StuffSet[] houses, int x, int z)
    {
        if (x == 0 && z == 0) return;
        var middle = new Vector3(x * Pitch, 0, z * Pitch);
        var park = Parks.Contains((x, z));
        var beside = z == 0 && Math.Abs(x) == 1;
        town.Ground.Add(park ? Lawn : Card.Dyed(Sand.Toned(0.8f)), MeshKit.Box(Block, 0.22f, Block, 0), middle);
        for (var corner = 0; corner < 4 && !park; corner++)
        {
            var at = middle + new Vector3(corner % 2 - 0.5f, 0, corner / 2 - 0.5f) * (Block / 2);
            var kind = town.Dice.Range(0, Kinds);
            var turn = town.Dice.Range(0, 4) * 90 + town.Dice.Range(-4f, 4f);
            // Decks and bruisers come down here, so the ground stays empty.
            if (beside && MathF.Abs(at.X) < Pitch) continue;
            if (x is >= -1 and <= 1 && z == 1 && corner < 2) NearHouse(stage, kind % 4 * 3, at with { Y = Ground }, chancy: corner == 0);
            else if (town.Dice.Chance(0.16f)) Put(Tree(kind), at, turn, 1.2f);
            else Put(houses[kind], at, turn, 1.9f);
        }

        void Put(StuffSet thing, Vector3 at, float turn, float footprint)
        {
            var angle = MathF.Atan2(at.X, at.Z) * Maths.ToDegrees;
            town.Put(thing, angle, at.Length(), footprint, turn - angle);
        }
    }

    /// <summary>Builds a house across the street. It is mirrored by chance, may be missing, and its chimney smokes.</summary>
    static void NearHouse(Stage stage, int kind, Vector3 at, bool chancy)
    {
        var house = stage.Show("House", at, () => House(kind)).Shadowless()
            .With<FlipOnLoad>(static flip => flip.orientation = [Vector3.One, new(-1, 1, 1)]);
        if (chancy) house.With<RandomSpawnChance>(static chance => (chance.range, chance.invertResult) = (4, true));
        house.Group("Smoke", ChimneyOf(kind) + Vector3.UnitY * 0.8f).With<ParticleSystem>(static smoke =>
        {
            smoke.SharedMaterial = ParticleMaterials.Puff;
            smoke.Loop = false;
            smoke.Duration = 1.5f;
            smoke.Rate = 4;
            smoke.Lifetime = (2, 3);
            smoke.Speed = 0.4f;
            smoke.Size = (0.6f, 1);
            smoke.Gravity = -0.04f;
            smoke.ColourOverLife = new Gradient((0, Pebble.WithAlpha(0.6f)), (1, Pebble.WithAlpha(0)));
        }).Add<PipeGasJet>(static jet =>
        {
            jet.startTimer = 0;
            jet.minFireDelay = 1;
            jet.maxFireDelay = 6;
            jet.axis = Vector3.UnitY;
        });
    }

    static int Storeys(int kind) => kind % 3 == 0 ? 1 : kind % 7 == 1 ? 3 : 2;
    static float Eaves(int kind) => 0.9f + Storeys(kind) * 1.4f;
    static Vector3 ChimneyOf(int kind) => new(1.1f, Eaves(kind) + 1.1f, 0.6f);

    /// <summary>A carton with a folded roof and some lit windows.</summary>
    static StuffSet House(int kind)
    {
        const float half = 1.9f, gable = 1.4f;
        var dice = new Dice(kind);
        var eaves = Eaves(kind);
        var wall = Card.Dyed(kind % 2 == 0 ? Kraft : Colour.Lerp(InTurn(kind / 2), Cream, 0.4f));
        var roof = Card.Dyed(dice.Pick([Brick, Slate, Teal, Cocoa]));
        var house = new StuffSet().Add(wall, MeshKit.Box(2 * half, eaves, 2 * half, 0), new(0, eaves / 2, 0))
            .Add(wall, MeshKit.Extrude([new(-half, 0), new(half, 0), new(0, gable)], 2 * half, 0), new(0, eaves, 0))
            .Add(Card.Dyed(Cream), MeshKit.Box(0.55f, 1.4f, 0.55f, 0), ChimneyOf(kind))
            .Add(Card.Dyed(Walnut), MeshKit.Box(0.7f, 1.3f, 0.1f, 0), new(0, 0.65f, -half));
        for (var side = -1; side <= 1; side += 2)
            house.Add(roof, MeshKit.Box(2.8f, 0.14f, 2 * half + 0.6f, 0), new(side * 1.1f, eaves + 0.66f, 0), new(0, 0, -side * 36.4f));

        var pane = MeshKit.Box(0.65f, 0.75f, 2 * half + 0.08f, 0);
        for (var i = 0; i < Storeys(kind) * 4; i++)
        {
            var across = (i % 2 - 0.5f) * 2.1f;
            var height = 1.3f + i / 4 * 1.4f;
            var glass = dice.Chance(0.6f) ? Stuff.Paper.Dyed(new(0.9f, 0.72f, 0.36f)).Glowing(1.1f) : Card.Dyed(Navy);
            house.Add(glass, pane, (i & 2) == 0 ? new(across, height, 0) : new(0, height, across), new(0, (i & 2) * 45, 0));
        }
        return house;
    }

    static StuffSet Tree(int kind) => new StuffSet().Drum(Card, new(0, 1, 0), 0.3f, 2, sides: 8)
        .Ball(Lawn.Dyed(kind % 2 == 0 ? Moss : Pine), new(0, 2.9f, 0), 1.5f, sides: 12);

    /// <summary>Builds a car that drives along one of the two nearest streets, out of the fog and into it again.</summary>
    static void Car(Stage stage, int number)
    {
        var way = number % 2 * 2 - 1;
        var car = stage.Group("Car", new(number * 23 - 80, Ground - 0.16f, ((number & 2) - 1) * Pitch / 2 - way), new(0, 90 - way * 90, 0));
        var tin = Stuff.Tin.Dyed(InTurn(number)).Glowing(2 * Afterglow);
        car.Block("Body", x: 1.2f, y: (0.25f, 0.8f), z: 0.55f, tin);
        car.Block("Cabin", x: (-0.8f, 0.45f), y: (0.75f, 1.3f), z: 0.48f, tin.Dyed(Cream));
        car.Mirror(side =>
        {
            car.Ball("Headlamp", new(1.18f, 0.58f, side * 0.33f), 0.13f, Stuff.China.Dyed(Butter).Glowing(4));
            var axle = car.Group("Axle", new(side * 0.72f, 0.3f, 0)).With<RotateTyre>(static tyre => tyre.speed = -760);
            axle.Cylinder("Wheels", new(0, -0.63f, 0), 0.3f, 1.26f, Stuff.Rubber.Dyed(Ink).Printed(Print.Stripes(Cream, 0.1f)))
                .Turned(90, 0, 0);
        });
        car.Shadowless().With<Traffic>();
    }

    static void Cloud(Stage stage, Vector3 at)
    {
        var cloud = stage.Group("Cloud", at);
        cloud.Rod("Thread", default, Vector3.UnitY * 40, 0.025f, Stuff.Yarn.Dyed(Cream));
        var puffs = cloud.Row(5, new(-1.7f, 0, 0), new(1.7f, 0, 0), (off, i) =>
        {
            var puff = cloud.Group("Puff", new(0, 0.3f, 0));
            puff.Ball("Wool", off + new Vector3(0, i % 2 * 0.3f, 0), 1.15f - MathF.Abs(off.X) * 0.3f, Stuff.Cotton.Glowing(Afterglow));
            return puff.Add<Body>(static body =>
            {
                body.Mass = 1;
                body.UsesGravity = false;
                body.Drag = 0;
            });
        });
        cloud.Shadowless().Add<Cloud>(churn =>
        {
            churn.cloudFluff = puffs;
            churn.attractForceMin = 0;
            churn.attractForceMax = 1;
        });
    }

    sealed class Traffic : Component
    {
        const float Speed = 4, End = 92;

        protected override void OnFrame()
        {
            var place = Transform.Position + Transform.Right * (Speed * Clock.Delta);
            Transform.Position = MathF.Abs(place.X) > End ? place with { X = -MathF.CopySign(End, place.X) } : place;
        }
    }
}
