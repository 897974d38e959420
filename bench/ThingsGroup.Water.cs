/*
 * Runs two measurements on the tub stage. For the water, the same crowded scene is played in turn
 * on land and afloat, each time in an engine that Bathe starts and closes, and the step times from
 * Circle are compared. For the shield, one engine and one match serve all tries, so each try first
 * has to bring both bruisers back to a known state.
 */
using KZ.App;
using KZ.Content;
using KZ.Objetos;
using KZ.Online;
using KZ.Show;
using Voriz;

namespace Bench;

// Measures the cost of floating, parking and the relay, and how often the shield hits.
sealed partial class ThingsGroup
{
    void MeasureWater()
    {
        var (wet, dry) = (new List<double>(), new List<double>());
        for (var turn = 0; turn < 3; turn++)
        {
            // Land and water alternate so that load from other programs strikes both. Of three
            // times each the smallest counts, since a disturbance lengthens a step.
            dry.Add(Bathe(afloat: false).Seconds);
            var (seconds, bytes, messages) = Bathe(afloat: true);
            wet.Add(seconds);
            if (turn > 0) continue;
            Figure("allocated in a steady step, afloat", bytes, "bytes", 0);
            Figure("relay messages without a remote client", messages, "messages", 0);
        }
        Figure("eight swimmers and 40 floating props against the same on land", wet.Min() / dry.Min(), "times", 1.5);
    }

    void MeasureShield()
    {
        const int tries = 20;
        StartTub(2, null);
        var carrier = Actor.CachedActors[0];
        var target = Actor.CachedActors[1];
        var shield = KZEscudoCapitan.Sueltos[0];
        carrier.Put(shield.Transform.Position with { Y = Tub.Rim });
        Pass(1);
        foreach (var move in Enum.GetValues<KZEscudoCapitan.Movimiento>())
        {
            var trials = Enumerable.Range(0, tries).Select(i => Try(move, i)).ToArray();
            Figure($"shield, {move}: hits in {tries} tries", Hits(trials), "hits", least: 18);
            Figure("  slowest forearm along the strike", trials.Min(static trial => trial.ArmSpeed), "m/s", least: 6);
            Figure("  worst error of the wind-up", trials.Max(static trial => MathF.Abs(trial.Charge - trial.ExpectedCharge)), "s", 0.15);
            // In ascending order, element 20 / 2 = 10 is the eleventh of 20, the upper of the two
            // middle values.
            Figure("  median harm", trials.Select(static trial => trial.Harm).Order().ElementAt(tries / 2), "health", 50, 30);
        }
        // The uppercut passes over nobody: held down, Jump makes a bruiser sit.
        foreach (var (held, does) in new[] { ("Duck", "ducks"), ("Jump", "sits") })
        {
            var trials = Enumerable.Range(0, tries).Select(i => Try(KZEscudoCapitan.Movimiento.Gancho, i, held)).ToArray();
            Figure($"shield, Gancho at one who {does}: hits in {tries} tries", Hits(trials), "hits", least: 18);
        }
        Engine.Close();

        ShieldTrial Try(KZEscudoCapitan.Movimiento move, int i, string? held = null)
        {
            // Each try turns 137.5 degrees further, so the strikes point to different sides: 0,
            // 137.5, 275, then 412.5, which is 52.5.
            var heading = Vector3.Transform(Vector3.UnitZ, Maths.FromEuler(0, i * 137.5f, 0));
            GameStart.StepUntil(() => !target.IsLimp, 30);
            carrier.Put(Tub.Yard, heading);
            target.Put(Tub.Yard - heading * 4);
            if (held != null) target.Press(held);
            // Try 0 waits 6 seconds and try 19 waits 6.38, so the strikes do not all start after
            // the same delay.
            Pass(6 + i * 0.02);
            var trial = new ShieldTrial(carrier, target, move);
            shield.Run(trial.Play());
            GameStart.StepUntil(() => trial.Done, 5);
            // The same target serves the next try, which would otherwise begin with the button
            // still down.
            if (held != null) target.Press(held, false);
            return trial;
        }

        static int Hits(ShieldTrial[] trials) => trials.Count(static trial => trial.Hit);
    }

    /// <summary>Eight bruisers who go round in circles among 40 props, in the bath or beside it.</summary>
    static (double Seconds, long Bytes, int Messages) Bathe(bool afloat)
    {
        var middle = afloat ? Vector3.Zero : Tub.Yard;
        StartTub(8, _ =>
        {
            for (var i = 0; i < 40; i++)
            {
                var toy = i % 4 == 0 ? Toys.Crayon() : i % 4 == 1 ? Toys.Cushion() : Toys.Ball();
                toy.Transform.Position = middle + new Vector3(i % 8 * 1.3f - 4.5f, 0.5f, i / 8 * 1.4f - 3.6f);
                // A prop at rest could fall asleep and cost next to nothing, which would spoil the
                // comparison between land and water.
                toy.Get<Body>()!.NeverSleeps = true;
            }
        });
        Wire.NetworkServer.Destroy(KZEscudoCapitan.Sueltos[0].GameObject);
        var all = Actor.CachedActors;
        // Two rows of four: x runs from -3.6 to 3.6, and the whole-number division puts z at -2.5
        // or 0.5.
        for (var i = 0; i < all.Count; i++) all[i].Put(middle + new Vector3(i % 4 * 2.4f - 3.6f, 1.2f, i / 4 * 3 - 2.5f));
        var (seconds, bytes) = Circle(800);
        var messages = KZRedEscena.MessagesSent;
        Engine.Close();
        return (seconds, bytes, messages);
    }

    /// <summary>
    /// The stage must be registered before the match can start by its key. The engine is left
    /// running, and the caller has to close it.
    /// </summary>
    static void StartTub(int players, Action<Stage>? more)
    {
        Boot();
        Tub.Register(more);
        StartMatch(Tub.Key, players);
    }

    static void Pass(double seconds)
    {
        for (var end = Clock.Now + seconds; Clock.Now < end;) Engine.Frame(Clock.Step);
    }
}
