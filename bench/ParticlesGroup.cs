/*
 * Compares frames of an engine that holds eight particle systems with a plain loop over 4,000
 * structs. The loop does the least that a particle needs, adding to speed, place and age, so the
 * ratio shows what the engine adds on top. Both run 200 times.
 */
namespace Bench;

/// <summary>Measures the cost of 4,000 flying particles over moving as many bare points, and that they leave no garbage.</summary>
sealed class ParticlesGroup : Group
{
    public override string Name => "particles";

    public override void Run()
    {
        Engine.Start(new EngineOptions { Headless = true });
        for (var i = 0; i < 8; i++)
        {
            new GameObject("Effect").Add<ParticleSystem>(static system =>
            {
                // 1000 a second that live 0.5 seconds make 500 at a time, and eight systems make
                // 4,000. The limit of 600 stays clear of that, and Prewarm spares the wait until
                // the systems are full.
                system.Rate = 1000;
                system.Lifetime = 0.5f;
                system.Limit = 600;
                system.Prewarm = true;
                system.Gravity = 1;
                system.SizeOverLife = Curve.Ease(0, 1, 1, 0);
            });
        }
        var points = new (Vector3 Place, Vector3 Speed, float Age)[4000];
        var bare = Seconds(() =>
        {
            for (var i = 0; i < points.Length; i++)
            {
                ref var point = ref points[i];
                point.Speed += new Vector3(0, -0.1f, 0);
                point.Place += point.Speed * 0.01f;
                point.Age += 0.01f;
            }
        }, 200);
        Figure("a frame with 4,000 particles, against bare points", Seconds(static () => Engine.Frame(0.01), 200) / bare, "times", 15);
        Figure("allocated in a frame", Allocated(static () => Engine.Frame(0.01)), "bytes", 0);
        Engine.Close();
    }
}
