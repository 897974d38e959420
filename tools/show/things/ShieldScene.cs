/*
 * Sets up eight bruisers, four with shields and four as targets, and repeats a show of strikes and
 * guard without end. Launch registers the stage and enters the players before the base class
 * starts it; Build then runs Train, which waits until the game is active. Each turn puts everybody
 * back in place, and a ShieldTrial per pair works the buttons.
 */
using KZ.Content;
using KZ.Game;
using KZ.Objetos;
using Voriz;

namespace KZ.Show;

/// <summary>Four bruisers with a pot lid each make the four strikes at the same moment, and then hold the guard.</summary>
public sealed class ShieldScene : GameScene
{
    /// <summary>Seconds from the round's start until the strikes begin.</summary>
    const float First = 4.5f;

    public override string Name => "shield";
    public override string Shows => "the shield's four strikes side by side, from 4.5 s on, and its guard; -close 0..3 shows one of them";
    public override string Stage => Tub.Key;
    public override bool Ready => GameManagerNew.Instance.Live()?.CurrentState == GameManagerNew.GameState.Active;

    public override void Build()
    {
        var coach = new GameObject("Coach").Add<Coach>();
        coach.Run(coach.Train(() => Ready));
    }

    protected override void Launch(string stage)
    {
        Tub.Register();
        LocalGame.EnterMany(8);
        base.Launch(stage);
    }

    /// <summary>
    /// Makes two rows of two around the yard's middle: 0 and 1 at z 2.4, 2 and 3 at z -2.4, with x
    /// -3.5 for even numbers and 1.5 for odd ones.
    /// </summary>
    static Vector3 Place(float number) => Tub.Yard + new Vector3(number % 2 * 5 - 3.5f, 0, number < 2 ? 2.4f : -2.4f);

    sealed class Coach : Component
    {
        public IEnumerator<Wait> Train(Func<bool> ready)
        {
            var close = NetTrial.Number("-close", -1);
            if (close >= 0) Look(Place(close) + new Vector3(3, 2.6f, -4), Place(close) + new Vector3(0.6f, 0.9f, 0), 38);
            else Look(Tub.Yard + new Vector3(3, 8, -12), Tub.Yard + new Vector3(0, 0.6f, -0.3f), 25);
            yield return Wait.Until(ready);
            Actor[] carriers = [.. Actor.CachedActors[4..]], targets = [.. Actor.CachedActors[..4]];
            // Must come before the new shields are made, or First might find one of those.
            Wire.NetworkServer.Destroy(Find.First<KZEscudoCapitan>()!.GameObject);
            for (var i = 0; i < carriers.Length; i++) KZEscudoCapitan.Crear(Place(i) + Vector3.UnitY, Quaternion.Identity);
            for (var pause = First; ; pause = 2)
            {
                for (var i = 0; i < carriers.Length; i++)
                {
                    carriers[i].Put(Place(i) - Vector3.UnitX * (i == 0 ? 1 : 0), Vector3.UnitX);
                    targets[i].Put(Tub.Yard + new Vector3(i * 2, 0, 12), -Vector3.UnitX);
                }
                yield return pause;
                // The trials run side by side and aren't waited for; the 3 seconds after this must
                // be enough for them before the guard uses the same button.
                for (var i = 0; i < carriers.Length; i++) Run(new ShieldTrial(carriers[i], targets[i], (KZEscudoCapitan.Movimiento)i).Play());
                yield return 3;
                foreach (var carrier in carriers) carrier.Press("RightGrab");
                yield return 4;
                foreach (var carrier in carriers) carrier.Press("RightGrab", false);
            }
        }
    }
}
