/*
 * Act picks one role for each call from the state of the ball, the pilot's number and where its
 * mates are. After the ball has popped, pilots drift towards their own half; before that a pilot
 * guards the goal, supports a nearer mate, or plays the ball. Only Play kicks, and nextKick spaces
 * its kicks out.
 */
using KZ.Game;
using KZ.Gamemodes;
using Voriz;
using static KZ.NetworkedInput.InputState;

namespace KZ.Tour;

/// <summary>Gets behind the ball, runs through it and kicks towards the goal. One a side keeps goal, and not all chase at once.</summary>
public sealed class PlayingFootball : Habit
{
    /// <summary>The distance of the ball from the goal within which the keeper comes out.</summary>
    const float Box = 6;

    List<FootballGoal>? goals;
    double nextKick;

    public override bool Suits(string stage, GameModeEnum mode) => mode == GameModeEnum.Football;

    public override bool Act(Pilot pilot)
    {
        goals ??= Find.All<FootballGoal>();
        if (Football.Current.Live() is not { } football || goals is not [var first, var second]) return false;
        var (own, other) = second.CrewID == pilot.Actor.crewID ? (second, first) : (first, second);
        Vector3 home = own.Transform.Position, ball = football.Position, aim = Level(other.Transform.Position - ball);
        // Numbers 0 and 1 take the wing at +2.5, 2 and 3 the one at -2.5, 4 and 5 the first again.
        var wing = new Vector3(0, 0, pilot.Number / 2 % 2 == 0 ? 2.5f : -2.5f);

        if (football.HasPopped) GoTo(pilot, home * 0.35f + wing);
        else if (Keeps(pilot) && Ground.Between(ball, home) > Box) GoTo(pilot, home + Level(ball - home) * 2.5f);
        else if (!Keeps(pilot) && IsMateNearer(pilot, ball)) Support(pilot, Vector3.Lerp(ball, home, 0.3f) + wing);
        else Play(pilot, ball, aim);
        return true;
    }

    // The crews are dealt out in turn, so these are the second of each.
    static bool Keeps(Pilot pilot) => pilot.Number is 2 or 3;

    static Vector3 Level(Vector3 way) => Maths.Direction(way with { Y = 0 });

    static bool IsMateNearer(Pilot pilot, Vector3 ball)
    {
        // The margin of 1 stops mates at nearly equal distances from each leaving the ball to the
        // other.
        foreach (var mate in Actor.CachedActors)
            if (mate.crewID == pilot.Actor.crewID && !mate.IsLimp && Ground.Between(Pilot.PlaceOf(mate), ball) < pilot.DistanceTo(ball) - 1)
                return true;
        return false;
    }

    static void GoTo(Pilot pilot, Vector3 place)
    {
        if (pilot.DistanceTo(place) > 1) pilot.Walk(place with { Y = pilot.Place.Y });
    }

    static void Support(Pilot pilot, Vector3 place)
    {
        if (pilot.NearestEnemy(pilot.Place, 1.4f).Live() is { IsLimp: false } enemy) pilot.Hit(enemy);
        else GoTo(pilot, place with { Z = Math.Clamp(place.Z, -4, 4) });
    }

    void Play(Pilot pilot, Vector3 ball, Vector3 aim)
    {
        var distance = pilot.DistanceTo(ball);
        var toBall = Level(ball - pilot.Place);
        // Near 1 the ball lies between pilot and goal; below 0 the pilot is on the goal's side of
        // it.
        var behind = Vector3.Dot(toBall, aim);
        ball.Y = pilot.Place.Y;
        if (behind < 0.5f || distance > 2.2f)
        {
            var aside = new Vector3(aim.Z, 0, -aim.X);
            // The sign picks the side of the ball where the pilot already is, so that it goes
            // round without pushing the ball towards its own goal.
            var round = behind < 0 ? aside * -1.3f * MathF.CopySign(1, Vector3.Dot(toBall, aside)) : Vector3.Zero;
            pilot.Walk(ball - aim * 0.9f + round, run: distance > 4);
            return;
        }
        // The target lies beyond the ball, so the pilot runs through it and does not stop short.
        pilot.Walk(ball + aim * 1.5f);
        if (distance > 1.5f || Clock.Now < nextKick) return;
        pilot.Tap(INPUT_KICK);
        nextKick = Clock.Now + pilot.Dice.Range(0.7f, 1.2f);
    }
}
