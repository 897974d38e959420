/*
 * Makes two particle systems through Flakes: a steady snowfall, and a flurry that emits nothing by
 * itself. Build returns an action that bursts the flurry and plays the sound of a gust. The flurry
 * stays null if VisualOnly doesn't run its callback, so the action must allow for that.
 */
namespace KZ.Content;

/// <summary>The snow round the cars, and the flurry that announces a gust.</summary>
static class Snowfall
{
    /// <returns>An action that starts a flurry on this machine.</returns>
    public static Action Build(Stage stage)
    {
        ParticleSystem? flurry = null;
        stage.VisualOnly(() =>
        {
            Flakes("Snowfall", new(0, Summit.Height + 2, 0), new(76, 28, 30), flakes =>
            {
                flakes.Rate = 110;
                flakes.Lifetime = 5;
                flakes.Prewarm = true;
                flakes.VelocityScale = new(0.6f, -1.2f, 0);
            });
            flurry = Flakes("Flurry", new(-14, Summit.Height + 3, 0), new(60, 10, 14), flakes =>
            {
                flakes.Rate = 0;
                flakes.Lifetime = (1, 2.2f);
                flakes.TrailTime = 0.05f;
                flakes.VelocityScale = new(20, -2, 0);
            });
        });
        return () =>
        {
            flurry.Live()?.Emit(500);
            MachineSounds.Play("snow-gust", stage.Middle, 0.9f);
        };
    }

    static ParticleSystem Flakes(string name, Vector3 at, Vector3 size, Action<ParticleSystem> tune)
    {
        var air = new GameObject(name);
        air.Transform.Position = at;
        return air.Add<ParticleSystem>(flakes =>
        {
            var even = Curve.Linear(0, 1, 1, 1);
            flakes.Shape = EmissionShape.Box(size);
            // The snowfall keeps about 110 * 5 = 550 flakes alive and a burst adds 500, so each
            // fits. A higher rate or lifetime needs a higher limit.
            flakes.Limit = 600;
            flakes.Speed = (0, 0.3f);
            flakes.Size = (0.09f, 0.18f);
            (flakes.VelocityOverLife, flakes.SizeOverLife) = ((even, even, null), new Curve(new(0, 0), new(0.15f, 1), new(0.85f, 1), new(1, 0)));
            flakes.SharedMaterial = ParticleMaterials.Dot;
            // Runs last, so that a caller's settings win over the shared ones above.
            tune(flakes);
        });
    }
}
