using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The pool with its tiled rim and the penguins on it, and behind them paper icebergs under a paper aurora. One swims in a circle. Only its
/// far half has a rim, which runs on past the camera from there: a near one would hide who swims before it.
/// </summary>
static class PenguinPool
{
    public const float Radius = 20;

    const float Rim = 1.7f, Depth = 26, NearEnd = -48;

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
        Water.Fill("Pool", new(0, 0, (Radius + NearEnd) / 2), new(2 * Radius + 1, Depth, Radius - NearEnd), WaterLook.Polar);
        stage.Ring(20, new(0, -Depth, 0), Radius + 1, (foot, _) =>
            stage.Block("Rim", foot, new Vector3(7, Depth + Rim + 5, 2), Stuff.Tile).Ungrabbable().Unseen());
        stage.Onlookers([.. ((float[])[-78, -52, -24, 9, 37, 66])
            .Select(static angle => new Seat(Seats.PointAt(angle, Radius + 5.5f, Rim), 4.6f))],
            Animal.Penguin, Animal.Penguin, Animal.Seal);
        stage.VisualOnly(() =>
        {
            Onlookers.Crowd(Seats.Arc(Radius + 1.3f, Rim, count: 38, from: -90, to: 90, size: 1.7f)
                .Where(static (_, i) => i % 7 < 5), Animal.Penguin);
            Basin().Show("Basin", castsShadows: false);
            Sea.FloatingCord([.. Enumerable.Range(0, 49).Select(static i => Seats.PointAt(90 + i * 3.75f, Radius))]);
            for (var i = 0; i < 3; i++) Aurora(stage, i);
            Snowfall(stage);
        });
    }

    static StuffSet Basin()
    {
        var basin = new StuffSet();
        var dice = new Dice(3);
        var snow = Stuff.Cotton.Dyed(new(0.80f, 0.85f, 0.92f)).Scaled(3);
        const float field = 180;
        Vector3[] middle = [.. Enumerable.Range(-20, 41).Select(static i => Beside(i * 9, Radius + 2 + field / 2))];
        basin.Add(snow, MeshKit.Sweep(middle, Outline.Rectangle(field, 0.2f)), Vector3.UnitY * (Rim - 0.2f));
        for (var i = -20; i <= 20; i++)
        {
            var angle = i * 9f;
            var turned = new Vector3(0, Math.Clamp(angle, -90, 90), 0);
            basin.Box(Stuff.Tile.Dyed(Sky), Beside(angle, Radius + 1, Rim - 3.3f), new(3.3f, 6, 2), turned)
                .Box(Stuff.China.Dyed(i % 2 == 0 ? White : Slate), Beside(angle, Radius + 1.1f, Rim - 0.2f),
                    new(3.25f, 0.4f, 2.6f), turned);
            var (height, width) = (dice.Range(1.6f, 3.8f), dice.Range(1.8f, 3f));
            Vector2[] peaks =
                [new(-width, 0), new(width, 0), new(width * 0.55f, height * 0.6f), new(width * 0.3f, height * 0.5f), new(-0.2f * width, height)];
            basin.Add(Stuff.Paper.Dyed(i % 3 == 0 ? Frost : new(0.8f, 0.88f, 0.98f)).Scaled(3).Glowing(0.25f), MeshKit.Extrude(peaks, 0.3f),
                Beside(angle + dice.Range(-3f, 3f), Radius + 9 + Math.Abs(i % 2) * 1.5f, Rim - 0.1f), turned);
            if (i % 2 == 0) basin.Egg(snow, Beside(angle + 5, Radius + dice.Range(6.5f, 8f), Rim),
                new(2.6f, dice.Range(0.6f, 1.2f), 1.6f), turned);
        }
        return basin;
    }

    /// <summary>A point beside the pool. Past 90 degrees to each side the shore runs straight towards the camera.</summary>
    static Vector3 Beside(float angle, float distance, float y = 0)
    {
        var past = Math.Max(MathF.Abs(angle) - 90, 0) * Maths.ToRadians * Radius;
        return Seats.PointAt(Math.Clamp(angle, -90, 90), distance, y) - Vector3.UnitZ * past;
    }

    /// <summary>Hangs a swaying curtain of paper strips round the pool.</summary>
    static void Aurora(Stage stage, int layer)
    {
        Colour[] dyes = [new(0.42f, 0.70f, 0.60f), new(0.42f, 0.60f, 0.76f), new(0.62f, 0.48f, 0.76f)];
        stage.Show("Aurora", default, () =>
        {
            var strips = new StuffSet();
            for (var angle = -110f; angle <= 110; angle += 2)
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
