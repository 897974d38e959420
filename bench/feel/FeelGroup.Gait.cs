/*
 * Measures walking, sprinting, jumping, cheering, sitting and getting past obstacles, and reports
 * each against a bound. An attempt joins one player, lets it settle, drives the pad and reads the
 * body; yard.Repeat gathers the results for Figure, WithinATenth or Count. Watch runs after every
 * step and is dropped with the blocks when a try ends, so attempts set up both anew.
 */
using KZ.Content;
using KZ.Game.Gameplay;
using static Bench.Feel.Player;

namespace Bench.Feel;

// Getting about.
partial class FeelGroup
{
    void Walk() => Pace("walking", sprints: false, 3.25, 0.25);

    void Sprint() => Pace("sprinting", sprints: true, 4.1, 0.35);

    /// <summary>
    /// The speed must be met within a tenth, so 3.25 allows 2.925 to 3.575 m/s. The slip is an
    /// upper bound on the planted foot's speed as a share of the body's: 0.25 allows a quarter.
    /// </summary>
    void Pace(string name, bool sprints, double speed, double slip)
    {
        var runs = yard.Repeat(5, () =>
        {
            var heading = Dice.Range(-15f, 15f);
            var player = yard.Join(new(0, 0, -10), heading);
            yard.Seconds(1);
            player.Steer(Way(heading));
            if (sprints) player.Hold(Player.Jump);
            yard.Seconds(1.6f);
            yard.Film?.Roll(player);

            var bones = CubSkeleton.Find(player.Actor.Transform);
            var from = player.Hips;
            var left = Sole(-1);
            var right = Sole(1);
            var slips = new List<float>();
            yard.Watch = () =>
            {
                var (nowLeft, nowRight) = (Sole(-1), Sole(1));
                // The lower sole is taken as the planted one, and its level movement since the
                // last step, divided by the step time, is its sliding speed. Steps with both soles
                // 5 cm or more above the floor are left out.
                var moved = nowLeft.Y < nowRight.Y ? nowLeft - left : nowRight - right;
                if (Math.Min(nowLeft.Y, nowRight.Y) < 0.05f) slips.Add((moved with { Y = 0 }).Length() / Clock.Step);
                (left, right) = (nowLeft, nowRight);
            };
            yard.Seconds(3);
            var pace = player.DistanceTo(from) / 3;
            return (Speed: pace, Slip: Median(slips) / pace);

            Vector3 Sole(int side)
            {
                var leg = CubBone.LeftBoot.On(side);
                return Vector3.Transform(new Vector3(0, -CubSkeleton.Of(leg).Centre.Y, 0), bones[(int)leg].DrawnMatrix);
            }
        });
        WithinATenth(name, Median(runs.Select(static run => run.Speed)), "m/s", speed);
        Figure($"speed of the planted foot against the body's, {name}", Median(runs.Select(static run => run.Slip)), "", slip);
    }

    void Jump() => WithinATenth("jumping", Median(yard.Repeat(5, () =>
    {
        var player = yard.Join(default, Dice.Range(0f, 40f));
        yard.Seconds(Dice.Range(1f, 2f));
        yard.Film?.Roll(player);
        var standing = player.Hips.Y;
        var top = 0f;
        yard.Watch = () => top = Math.Max(top, player.Hips.Y - standing);
        player.Tap(Player.Jump);
        yard.Seconds(1.5f);
        return top;
    })), "m", 0.8);

    void Cheer() => Figure("cheering hands above the shoulders", yard.Repeat(1, () =>
    {
        var player = yard.Join();
        yard.Seconds(1);
        yard.Film?.Roll(player);
        yard.Seconds(0.2f);
        player.Hold(Player.Lift);
        yard.Seconds(1.5f);
        return player.Body.LeftHand.Position.Y - CubSkeleton.Of(CubBone.LeftArm).Pivot.Y;
    })[0], "m", least: 0.1);

    void Sit() => Figure("who sits down slides in ten seconds", yard.Repeat(1, () =>
    {
        var player = yard.Join();
        yard.Seconds(1);
        yard.Film?.Roll(player);
        // The button that jumps when tapped and sprints while steering makes a standing player sit
        // when held, so it stays pressed to the end.
        player.Hold(Player.Jump);
        yard.Seconds(2);
        var seat = player.Hips;
        yard.Seconds(10);
        return player.DistanceTo(seat);
    })[0], "m", 0.3);

    void Giant() => Sized("a giant", body: 1.5f, head: 1);

    void BigHead() => Sized("one with a big head", body: 1, head: 1.8f);

    /// <summary>
    /// The modifiers are global, so they are set before Join and reset before the attempt returns,
    /// or later tries would be played at this size. To pass, the player must average over 2 m/s and
    /// keep its chest within about 37 degrees of upright.
    /// </summary>
    void Sized(string who, float body, float head) => Count($"{who} walks upright", yard.Repeat(1, () =>
    {
        (GameplayModifiers.bodyScaleMul, GameplayModifiers.headScaleMul) = (body, head);
        var player = yard.Join();
        yard.Seconds(1.5f);
        yard.Film?.Roll(player);
        yard.Seconds(0.3f);
        player.Steer(Vector3.UnitZ);
        yard.Seconds(2);
        GameplayModifiers.ResetModifiers();
        return player.Hips.Z > 4 && player.Body.Chest.Up.Y > 0.8f;
    }), static upright => upright, least: 1);

    void Slope() => Figure("walks up 25 degrees", Median(yard.Repeat(5, () =>
    {
        // Measured upright, half the block's thickness is 0.5 / cos 25° = 0.552 m, so with the
        // centre at -0.55 m the sloping top meets the floor at about z = 1, just ahead of the
        // start.
        yard.Block(new(0, -0.55f, 1), new(12, 1, 30)).Transform.Rotation = Maths.FromEuler(-25, 0, 0);
        var player = yard.Join(new(0, 0, -Dice.Range(0f, 0.8f)));
        yard.Seconds(1);
        player.Steer(Vector3.UnitZ);
        yard.Seconds(2);
        yard.Film?.Roll(player);
        var from = player.Hips;
        yard.Seconds(3);
        return (player.Hips.Z - from.Z) / 3;
    })), "m/s", least: 1);

    /// <summary>Measures the gaps, doors and steps that stages expect a bruiser to pass.</summary>
    void Ways()
    {
        Way("gets through a door of 1 m", 0.15f, 0, () =>
        {
            yard.Block(new(-2.5f, 1.25f, 1.5f), new(4, 2.5f, 0.4f));
            yard.Block(new(2.5f, 1.25f, 1.5f), new(4, 2.5f, 0.4f));
        });
        Way("walks along a beam of 0.5 m", 0.05f, 1, () => yard.Block(new(0, 0.5f, 3), new(0.5f, 1, 9)), start: 1);
        Way("rolls up a step of 0.35 m", 1, 0.35f, () => yard.Block(new(0, 0.175f, 6), new(12, 0.35f, 9)));
        Way("rolls up a step of 0.4 m", 1, 0.4f, () => yard.Block(new(0, 0.2f, 6), new(12, 0.4f, 9)));

        // The goal stays 2 m ahead on the line x = 0, which steers a drifting player back to the
        // middle. Passing z = 5 is not enough: the hips must also be 0.3 m above the given height,
        // which tells walking on the beam from walking beside it.
        void Way(string name, float aside, float height, Action build, float start = 0) => Count(name, yard.Repeat(10, () =>
        {
            build();
            var player = yard.Join(new(Dice.Range(-aside, aside), start, -Dice.Range(0f, 0.8f)));
            yard.Seconds(1);
            yard.Film?.Roll(player);
            return player.Follow(() => new(0, 0, player.Hips.Z + 2), () => player.Hips.Z > 5, 8) && player.Hips.Y > height + 0.3f;
        }), static through => through, least: 9);
    }
}
