using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The scenery round the boat: a bath with foam islands, taps for cliffs, and a rubber duck for a lighthouse.</summary>
static class Bath
{
    /// <summary>The distances from the middle to the tub's ends and sides, the height of its ledge, and its depth.</summary>
    const float End = 33, Side = 19.5f, Ledge = 2.2f, Depth = 34;

    /// <summary>
    /// The place of the near rim, which lies behind the camera, or it would hide who swims before it; the tub's width, and its middle.
    /// </summary>
    const float NearRim = 48, Width = Side + 1 + NearRim, Middle = NearRim - Width / 2;

    public static LightPreset Light => LightPreset.Window with
    {
        Sun = new(1, 0.92f, 0.80f),
        SunStrength = 2,
        SunElevation = 40,
        SunAzimuth = 238,
        AmbientSky = new(0.54f, 0.62f, 0.78f),
        AmbientSides = new(0.56f, 0.58f, 0.68f),
        AmbientGround = new(0.44f, 0.58f, 0.62f),
        Fog = new(0.72f, 0.80f, 0.88f),
        FogDistance = 190,
        BlurFrom = 50,
    };

    public static void Build(Stage stage)
    {
        Water.Fill("Bath water", new(0, 0, Middle), new(End * 2 + 2, Depth, Width), WaterLook.Bath with { Deep = new(0.19f, 0.55f, 0.63f) });
        stage.Mirror(side =>
        {
            stage.Block("Tub", (side * End, side * (End + 4)), (-Depth, Ledge + 6), Side + 4, Stuff.China).Ungrabbable().Unseen();
            stage.Block("Tub", End + 4, (-Depth, Ledge + 6), (side * Side, side * (Side + 4)), Stuff.China).Ungrabbable().Unseen();
        });
        Seat[] seats =
            [new(new(13, Ledge, -23.5f), 6), new(new(-4, Ledge, -23.5f), 5.5f), new(new(-37, Ledge, -4), 7), new(new(37, Ledge, -9), 7)];
        stage.Onlookers(seats, Animal.Hippo, Animal.Seal, Animal.Elephant, Animal.Beaver);
        stage.VisualOnly(() =>
        {
            Room().Show("Bathroom", castsShadows: false);
            Things().Show("Bath things", castsShadows: false);
            Suds().Show("Suds", castsShadows: false);
            Sea.FloatingCord([.. Enumerable.Range(0, 51).Select(static i => new Vector3((i - 25) * 1.32f, 0, Side))]);
            Lighthouse(stage, new(-16, -0.6f, -14.5f));
            Islands(stage);
            Ducklings(stage);
            SoapBubbles(stage);
        });
    }

    static StuffSet Room()
    {
        var (glaze, tiles) = (Stuff.China.Dyed(White).Scaled(4), Stuff.Tile.Dyed(Teal).Scaled(5));
        Vector3[] rim = [.. Outline.Rounded(Outline.Rectangle(End * 2 + 2, Width), 6, 8).Select(static at => new Vector3(at.X, 0, Middle + at.Y))];
        var room = new StuffSet().Add(glaze, MeshKit.Tube(rim, 1.3f, 12, closed: true), Vector3.UnitY * (Ledge - 0.5f))
            .Add(glaze, MeshKit.Sweep(rim, Outline.Rectangle(2, Depth), closed: true), Vector3.UnitY * (Ledge - 0.5f - Depth / 2))
            .Box(glaze, new(0, -Depth, Middle), new(End * 2 + 4, 4, Width + 2));
        for (var side = -1; side <= 1; side += 2)
        {
            var (edge, wall) = side < 0 ? (Side + 1, 28) : (NearRim, 64);
            room.Box(tiles.Dyed(Pink), new(side * (End + 9), Ledge - 2, Middle), new(16, 4, Width))
                .Box(tiles.Dyed(Pink), new(0, Ledge - 2, side * (edge + wall) / 2), new(End * 2 + 34, 4, wall - edge))
                .Box(tiles, new(side * (End + 17), 40, 18), new(2, 80, 94)).Box(tiles, new(0, 40, side * (wall + 1)), new(End * 2 + 34, 80, 2));
            for (var corner = -1; corner <= 1; corner += 2)
                room.Box(glaze, new(side * (End + 0.6f), Ledge - 1.9f, Middle + corner * (Width / 2 - 0.4f)), new(5, 4, 2.6f), new(0, side * corner * 45, 0));
        }
        return room;
    }

    static StuffSet Things()
    {
        var things = new StuffSet();
        var chrome = Stuff.Steel.Scaled(3);
        things.Rod(chrome, 1.1f, MeshKit.Smooth([new(24, Ledge, -23), new(24, 7, -23), new(23.5f, 9, -20), new(23, 7, -16.5f)], 5));
        for (var side = -1; side <= 1; side += 2)
        {
            var foot = new Vector3(24 + side * 4.5f, Ledge, -22.5f);
            things.Drum(chrome, foot + Vector3.UnitY * 1.5f, 1.2f, 3)
                .Ball(Stuff.China.Dyed(side < 0 ? Cherry : Slate), foot + Vector3.UnitY * 4, 0.9f)
                .Rod(chrome, 0.5f, foot + new Vector3(-1.7f, 3.4f, 0.6f), foot + new Vector3(1.7f, 3.4f, -0.6f))
                .Rod(chrome, 0.5f, foot + new Vector3(0.6f, 3.4f, 1.7f), foot + new Vector3(-0.6f, 3.4f, -1.7f));
        }
        foreach (var (i, x) in ((float[])[6.5f, 2.2f, -24, -28.5f, 34, -40]).Index()) things.Add(BigThings.Bottle(i), new(x, Ledge, -24.5f));
        return things.Add(BigThings.Soap(0), new(-11, Ledge, -23.5f), new(0, 12, 0)).Add(BigThings.Soap(1), new(-17, Ledge, -24), new(0, -20, 0))
            .Add(BigThings.Towels(1), new(-41, Ledge, -15), new(0, 70, 0)).Add(BigThings.Towels(3), new(41, Ledge, 4), new(0, 100, 0))
            .Add(BigThings.Toothbrush(2), new(-37, Ledge, 8), new(0, 80, 0));
    }

    /// <summary>The foam that has drifted against the tub's sides.</summary>
    static StuffSet Suds()
    {
        var suds = new StuffSet();
        var dice = new Dice(5);
        for (var x = -End + 2; x < End; x += 3.8f) Heap(x, -Side + dice.Range(0f, 0.8f));
        for (var z = -12f; z < Side; z += 6.5f)
        {
            Heap(-End, z);
            Heap(End, z);
        }
        return suds;

        void Heap(float x, float z) => suds.Add(BigThings.Foam((int)(x * 7 + z)), new(x, -0.2f, z), scale: dice.Range(0.8f, 1.4f));
    }

    static void Lighthouse(Stage stage, Vector3 at)
    {
        var duck = stage.Group("Lighthouse", at, new(0, -130, 0)).With<Bobbing>(static bob => (bob.Height, bob.Lean) = (0.15f, 2));
        duck.Show("Duck", default, BigThings.Duck).Scaled(1.5f).Merged();
        var top = new Vector3(0, 5, -1.2f);
        duck.Cylinder("Tower", top, 0.75f, 1.3f, Stuff.Plastic.Dyed(White).Printed(Print.Stripes(Coral, 0.33f, slant: 90)), top: 0.6f);
        duck.Cylinder("Cap", top + Vector3.UnitY * 2.1f, 0.8f, 0.6f, Boat.Paint, top: 0);
        var lamp = duck.Group("Lamp", top + Vector3.UnitY * 1.7f).With<Turning>(static turning => turning.Speed = new Vector3(0, 50, 0));
        lamp.Ball("Bulb", default, 0.42f, Stuff.China.Dyed(Butter).Glowing(4));
        lamp.Egg("Shade", new(0, 0, -0.2f), new(0.5f, 0.45f, 0.35f), Stuff.Steel);
        var beam = lamp.Group("Beam", new(0, 0, 0.6f), new(14, 0, 0)).Add<Light>(static light =>
        {
            light.Kind = LightKind.Spot;
            light.Colour = new(1, 0.85f, 0.5f);
            light.SpotAngle = 24;
            light.Range = 60;
            light.Intensity = 260;
        });
        lamp.Add<TrawlerLighthouse>(lighthouse => (lighthouse.light, lighthouse.shadowCustomResolution) = (beam, 512));
    }

    /// <summary>Adds islands of foam outside the sharks' routes.</summary>
    static void Islands(Stage stage)
    {
        Vector2[] places = [new(1, -16.5f), new(-4, -17.5f), new(17, -17), new(23, -15),
            new(-27, -15), new(-28, 2), new(-25, 12), new(26, 11)];
        foreach (var (i, at) in places.Index())
            stage.Show("Foam", new(at.X, -0.2f, at.Y), () => BigThings.Foam(i)).Scaled(at.Y > 0 ? 0.7f : 0.9f).Shadowless()
                .With<Bobbing>(static bob =>
                {
                    bob.Height = 0.1f;
                    bob.Lean = 1.5f;
                    bob.Period = 6;
                });
    }

    /// <summary>Adds ducklings in a row behind the big duck.</summary>
    static void Ducklings(Stage stage)
    {
        foreach (var (i, at) in ((Vector3[])[new(11.5f, -0.3f, -14.6f), new(14.6f, -0.3f, -14), new(17.4f, -0.3f, -13.2f)]).Index())
        {
            stage.Group("Duckling", at, new(0, 78 + i * 9, 0))
                .With<Bobbing>(static bob =>
                {
                    bob.Height = 0.12f;
                    bob.Lean = 5;
                    bob.Period = 2.6f;
                })
                .Show("Duck", default, BigThings.Duck).Scaled(0.68f - i * 0.08f).Merged();
        }
    }

    static void SoapBubbles(Stage stage)
    {
        foreach (var at in (Vector3[])[new(20, 0, -15), new(0, 0, -16), new(-25, 0, -12)])
        {
            stage.Group("Soap bubbles", at, new(-90, 0, 0)).Add<ParticleSystem>(static bubbles =>
            {
                bubbles.Rate = 1.2f;
                bubbles.Lifetime = (5, 9);
                bubbles.Speed = (0.5f, 1.2f);
                bubbles.Size = (0.4f, 1.3f);
                bubbles.Prewarm = true;
                (bubbles.Colour, bubbles.OtherColour) = (new Colour(1, 0.8f, 0.95f, 0.8f), new Colour(0.8f, 1, 1, 0.8f));
                bubbles.Shape = EmissionShape.Cone(35, 5);
                bubbles.SharedMaterial = ParticleMaterials.Ring;
            });
        }
    }
}
