/*
 * Plays a short football match and shoots the ball itself at set times. Launch starts the match,
 * and Build adds a striker that waits until the ball is in play. From then on its coroutine moves
 * the ball before one goal or the other.
 */
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;

namespace KZ.Show;

/// <summary>All that happens round the ball, without waiting for luck. "--after" counts from the kick-off.</summary>
public sealed class GoalScene : GameScene
{
    public override string Name => "goal";
    public override string Shows => "football: a goal at 1 s, the equaliser at 5 s, time up at 10 s, and the golden goal at 16 s";
    public override string Stage => Pitch.Key;

    public override bool Ready => GameManagerNew.Instance.Live()?.ActiveGameMode is GameMode_Football { BallInPlay: true };

    public override void Build() => new GameObject("Striker").Add<Striker>().HasBegun = () => Ready;

    protected override void Launch(string stage) => LocalGame.Start(stage, GameModeEnum.Football, wins: 1, seconds: 4);

    sealed class Striker : Component
    {
        public Func<bool> HasBegun = null!;

        protected override void OnStarted() => Run(Play());

        IEnumerator<Wait> Play()
        {
            yield return Wait.Until(HasBegun);
            // The waits add up: the shots fall at 0.8, 4.8 and 15.8 s. From 1 m before the end at
            // 12 m/s the ball needs under 0.1 s.
            foreach (var (wait, side) in new[] { (0.8f, 1), (4, -1), (11, 1) })
            {
                yield return wait;
                var ball = Football.Current!.Get<Body>()!;
                (ball.Position, ball.Velocity) = (new Vector3(side * (Pitch.HalfLength - 1), 1.5f, -1.4f), new Vector3(side * 12, 0, 0));
            }
        }
    }
}
