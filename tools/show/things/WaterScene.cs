/*
 * Fills the tub with floating things and six bruisers, and keeps the scene lively for the camera.
 * Launch adds the raft, tin and toys to the tub's recipe; Build starts Bathe, which waits for the
 * active game and puts each bruiser in its place. One of them then swims in Circle beside the
 * endless loop in Bathe.
 */
using KZ.Content;
using KZ.Game;
using Voriz;

namespace KZ.Show;

/// <summary>A bath with swimmers, a raft, balls and a sinking tin.</summary>
public sealed class WaterScene : GameScene
{
    public override string Name => "water";
    public override string Shows => "swimmers, a raft, balls and a sinking tin in a bath; -night 1, -close 1";
    public override string Stage => Tub.Key;
    public override bool Ready => GameManagerNew.Instance.Live()?.CurrentState == GameManagerNew.GameState.Active;

    public override void Build()
    {
        var bathers = new GameObject("Bathers").Add<Bathers>();
        bathers.Run(bathers.Bathe(() => Ready));
    }

    protected override void Launch(string stage)
    {
        Tub.Register(static tub =>
        {
            if (NetTrial.Number("-night") > 0) tub.Light(LightPreset.Night);
            tub.Raft(new Vector3(3.2f, -0.1f, 2));
            tub.Tin(new Vector3(1, Tub.Rim, 5.5f));
            Toys.Ball().Transform.Position = new Vector3(-1.5f, 0.2f, 2.5f);
            Toys.BeachBall().Transform.Position = new Vector3(4.6f, 0.4f, -1.8f);
            Toys.Crate().Transform.Position = new Vector3(-3.6f, 0, -2.4f);
            Toys.Ruler().Transform.SetPose(new Vector3(0.6f, 0, 3.3f), Maths.FromEuler(0, 70, 0));
        });
        LocalGame.EnterMany(6);
        base.Launch(stage);
    }

    sealed class Bathers : Component
    {
        public IEnumerator<Wait> Bathe(Func<bool> ready)
        {
            if (NetTrial.Number("-close") > 0) Look(new Vector3(0, 3.6f, -7), new Vector3(0, -0.2f, -0.8f), 36);
            else Look(new Vector3(0, 9, -14), new Vector3(0, -0.6f, 0), 32);
            yield return Wait.Until(ready);
            var all = Actor.CachedActors;
            // Feet heights count from the water's surface at 0, so -1 is a metre under. The
            // bruiser at index 2 gets 0.3 because the raft's top is at about 0.25.
            all[0].Put(new Vector3(-1.6f, -1, -1.4f), -Vector3.UnitZ);
            all[1].Put(new Vector3(1.5f, -1, -2.5f));
            all[2].Put(new Vector3(3.2f, 0.3f, 2), -Vector3.UnitZ);
            all[3].Put(new Vector3(-3.6f, -1, 0));
            all[3].statusHandeler.SetMaxUnconsciousTime(600);
            all[4].Put(new Vector3(-4.4f, -0.2f, 3.2f), -Vector3.UnitZ);
            all[5].Put(new Vector3(-1, Tub.Rim, 6), -Vector3.UnitZ);
            Run(Circle(all[1]));
            // A turn lasts 3 + 1 + 3 = 7 seconds: a bruiser is dropped in from above, and a second
            // later the tin follows.
            for (var tin = Find.ByName("Tin")!.Get<Body>()!; ;)
            {
                yield return 3;
                all[5].Put(new Vector3(0, 2.5f, 0.3f));
                yield return 1;
                // Only a bruiser that has come round is hurt again, so the damage doesn't pile up
                // while it is limp.
                if (!all[3].IsLimp) all[3].statusHandeler.healthDamage += 60;
                tin.Teleport(new Vector3(2.2f, 2, -0.5f), Maths.FromEuler(20, 0, 40));
                yield return 3;
            }
        }

        static IEnumerator<Wait> Circle(Actor swimmer)
        {
            // 0.08 radians every 0.1 s make a lap of about 7.9 s. The loop ends once the swimmer
            // is gone.
            for (var angle = 0f; swimmer != null; angle += 0.08f)
            {
                swimmer.Steer(new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle) * 0.5f));
                yield return 0.1f;
            }
        }
    }
}
