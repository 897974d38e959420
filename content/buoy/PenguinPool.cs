using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The round pool with its tiled rim and the penguins on it, and behind them paper icebergs under a paper aurora.</summary>
static class PenguinPool
{
    public const float Radius = 20;

    const float Rim = 1.7f, Depth = 26;

    public static LightPreset Light => LightPreset.BlueHour with
    {
        Sun = new(1, 0.93f, 0.90f),
        SunStrength = 1.15f,
        SunElevation = 34,
        AmbientSky = new(0.52f, 0.63f, 0.80f),
        AmbientSides = new(0.50f, 0.57f, 0.72f),
        AmbientGround = new(0.38f, 0.48f, 0.60f),
        Horizon = new(0.25f, 0.33f, 0.56f),
        Fog = new(0.22f, 0.30f, 0.52f),
        Clouds = 0,
        Stars = 1,
        FogDistance = 190,
        BlurFrom = 52,
    };

    public static void Build(Stage stage)
    {
        Water.Fill("Pool", default, new(2 * Radius + 1, Depth, 2 * Radius + 1), WaterLook.Polar, round: true);
        stage.Ring(20, new(0, -Depth, 0), Radius + 1, (foot, _) =>
            stage.Block("Rim", foot, new Vector3(7, Depth + Rim + 5, 2), Stuff.Tile).Ungrabbable().Unseen());
        stage.Onlookers([.. ((float[])[-78, -52, -24, 9, 37, 66])
            .Select(static angle => new Seat(Seats.PointAt(angle, Radius + 5.5f, Rim), 4.6f))],
            Animal.Penguin, Animal.Penguin, Animal.Seal);
        stage.VisualOnly(() =>
        {
            Onlookers.Crowd(Seats.Arc(Radius + 1.3f, Rim, count: 56, from: -135, to: 135, size: 1.7f)
                .Where(static (_, i) => i % 7 < 5), Animal.Penguin);
            Basin().Show("Basin", castsShadows: false);
            for (var i = 0; i < 3; i++) Aurora(stage, i);
            Snowfall(stage);
        });
    }

    static StuffSet Basin()
    {
        var basin = new StuffSet();
        var dice = new Dice(3);
        var snow = Stuff.Cotton.Dyed(new(0.80f, 0.85f, 0.92f)).Scaled(3);
        basin.Add(snow, MeshKit.Lathe([new(200, Rim - 0.1f), new(Radius + 2, Rim - 0.1f)], 48))
            .Add(Stuff.China.Dyed(Navy), MeshKit.Lathe([new(Radius + 0.4f, 0), new(Radius + 0.4f, -Depth), new(0, -Depth)], 48));
        for (var i = 0; i < 40; i++)
        {
            var angle = i * 9f;
            var turned = new Vector3(0, i * 9, 0);
            basin.Box(Stuff.Tile.Dyed(Sky), Seats.PointAt(angle, Radius + 1, Rim - 3.3f), new(3.3f, 6, 2), turned)
                .Box(Stuff.China.Dyed(i % 2 == 0 ? White : Slate), Seats.PointAt(angle, Radius + 1.1f, Rim - 0.2f),
                    new(3.25f, 0.4f, 2.6f), turned);
            var (height, width) = (dice.Range(1.6f, 3.8f), dice.Range(1.8f, 3f));
            Vector2[] peaks =
                [new(-width, 0), new(width, 0), new(width * 0.55f, height * 0.6f), new(width * 0.3f, height * 0.5f), new(-0.2f * width, height)];
            basin.Add(Stuff.Paper.Dyed(i % 3 == 0 ? Frost : new(0.8f, 0.88f, 0.98f)).Scaled(3).Glowing(0.25f), MeshKit.Extrude(peaks, 0.3f),
                Seats.PointAt(angle + dice.Range(-3f, 3f), Radius + 9 + i % 2 * 1.5f, Rim - 0.1f), turned);
            if (i % 2 == 0) basin.Egg(snow, Seats.PointAt(angle + 5, Radius + dice.Range(6.5f, 8f), Rim),
                new(2.6f, dice.Range(0.6f, 1.2f), 1.6f), turned);
        }
        return basin;
    }

    /// <summary>Hangs a swaying curtain of paper strips round the pool.</summary>
    static void Aurora(Stage stage, int layer)
    {
        Colour[] dyes = [new(0.42f, 0.70f, 0.60f), new(0.42f, 0.60f, 0.76f), new(0.62f, 0.48f, 0.76f)];
        stage.Show("Aurora", default, () =>
        {
            var strips = new StuffSet();
            for (var angle = 0f; angle < 360; angle += 2)
            {
                var wave = MathF.Sin((angle * 7 + layer * 130) * Maths.ToRadians);
                var foot = 2.2f + layer * 1.7f + wave * 1.2f;
                var height = 2.4f + MathF.Sin(angle * 1.9f);
                var paper = Stuff.Paper.Dyed(dyes[layer].Toned(angle % 4 == 0 ? 1 : 0.85f)).Glowing(0.7f);
                strips.Add(paper, MeshKit.Box(1.15f, height, 0.05f, 0),
                    Seats.PointAt(angle, Radius + 12.5f + layer * 1.5f + wave * 0.6f, foot + height / 2),
                    new(0, angle + (angle % 4 == 0 ? 20 : -20), 0));
            }
            return strips;
        }).Shadowless().Animated((curtain, time) => curtain.LocalEulerAngles = new Vector3(0, MathF.Sin(time * 0.3f + layer * 2) * 4, 0));
    }

    static void Snowfall(Stage stage) => stage.Group("Snowfall", new(0, 16, 2), new(90, 0, 0)).Add<ParticleSystem>(static flakes =>
    {
        flakes.Rate = 16;
        flakes.Lifetime = 11;
        flakes.Speed = (1.2f, 1.7f);
        flakes.Size = (0.08f, 0.16f);
        flakes.Prewarm = true;
        flakes.Duration = 11;
        flakes.Shape = EmissionShape.Cone(15, 19);
        flakes.SharedMaterial = ParticleMaterials.Dot;
    });
}
