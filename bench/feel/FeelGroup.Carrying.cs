/*
 * Tries out grabbing, carrying, throwing, hanging and climbing, and reports how often or how far
 * each succeeds. Each measurement hands yard.Repeat an attempt that builds its scene, plays it and
 * returns a number, flag or tuple; the collected list then goes to Count or Figure. Hold, Release
 * and Steer merely queue pad input, so nothing moves until Seconds, Until, Tap or Follow steps the
 * clock. Grab serves the carrying and throwing attempts, ClimbUp the edge and the ledge.
 */
using static Bench.Feel.Player;

namespace Bench.Feel;

// Lifting and throwing, and the edge that it is all about.
partial class FeelGroup
{
    void CarrySleeper() => Carry("a sleeper", asleep: true, least: 24);

    void CarryAwake() => Carry("one who is awake", asleep: false, least: 18);

    /// <summary>
    /// The throwing line lies at z = 20 - 1.3 = 18.7 and the load starts 4 m short of it. The bound
    /// applies to tries that pass all four tests; the counts after it show which stage failed.
    /// </summary>
    void Carry(string whom, bool asleep, int least)
    {
        const float throwsAt = Yard.EdgeZ - 1.3f;
        var tries = yard.Repeat(30, () =>
        {
            var place = new Vector3(0, 0, throwsAt - 4);
            var heading = Dice.Range(-70f, 70f);
            var carrier = yard.Join(place - Way(heading) * 2.4f, heading);
            var load = yard.Join(place, Dice.Range(0f, 360f));
            // Blows count in full only after the grace time, so KnockOut must come after this
            // wait; one who stays awake waits equally long.
            yard.Seconds(Yard.Grace);
            if (asleep) load.KnockOut();
            yard.Seconds(0.8f);

            var grabbed = Grab(carrier, () => load.Body.Waist.Position);
            yard.Film?.Roll(carrier);
            carrier.Hold(Player.Lift);
            var highest = 0f;
            yard.Watch = () => highest = Math.Max(highest, load.Hips.Y);
            yard.Seconds(0.4f);
            carrier.Steer(Vector3.UnitZ);
            var carried = yard.Until(() => carrier.Hips.Z > throwsAt, 6) && carrier.Holds > 0;
            var lifted = grabbed && highest > 0.75f;
            carrier.Release(LeftHand, RightHand, Player.Lift);
            carrier.Steer(default);
            yard.Seconds(2.5f);
            return (Lifted: lifted, Carried: carried, Off: load.Hips.Y < -2, Stays: carrier.Hips.Y > 0);
        });
        Count($"{whom} is grabbed, lifted, carried 4 m and thrown off, and the thrower stays", tries,
            static t => t == (true, true, true, true), least);
        Count("  is lifted", tries, static t => t.Lifted);
        Count("  is carried", tries, static t => t.Carried);
        Count("  goes over the edge", tries, static t => t.Off);
        Count("  the thrower stays", tries, static t => t.Stays);
    }

    void Throw()
    {
        var throws = yard.Repeat(15, ThrowOnLevelGround);
        Figure("on level ground a sleeper is thrown", Median(throws), "m");
        Figure("  at best", throws.Max(), "m", least: 3);
    }

    /// <summary>
    /// Returns the level distance from the sleeper's place at release to where it is 1.5 s later.
    /// Grab's answer is not used, so a try without a grip still enters the median.
    /// </summary>
    float ThrowOnLevelGround()
    {
        var thrower = yard.Join(new(0, 0, -2.4f));
        var load = yard.Join(default, Dice.Range(0f, 360f));
        yard.Seconds(Yard.Grace);
        load.KnockOut();
        yard.Seconds(0.8f);
        Grab(thrower, () => load.Body.Waist.Position);
        thrower.Steer(Vector3.UnitZ);
        thrower.Hold(Player.Lift);
        yard.Seconds(1.5f);
        yard.Film?.Roll(thrower);
        var from = load.Hips;
        thrower.Release(LeftHand, RightHand, Player.Lift);
        thrower.Steer(default);
        yard.Seconds(1.5f);
        return load.DistanceTo(from);
    }

    void ThrowCrate()
    {
        var throws = yard.Repeat(15, () =>
        {
            var heading = Dice.Range(-40f, 40f);
            var crate = yard.Crate(Way(heading) * 2 + new Vector3(0, 0.3f, 0));
            var thrower = yard.Join();
            yard.Seconds(1);
            Grab(thrower, () => crate.Position);
            yard.Film?.Roll(thrower);
            thrower.Hold(Player.Lift);
            thrower.Steer(Way(heading));
            yard.Seconds(Dice.Range(1f, 1.5f));
            var from = crate.Position;
            thrower.Release(LeftHand, RightHand, Player.Lift);
            thrower.Steer(default);
            yard.Seconds(2);
            return (Height: from.Y, Far: ((crate.Position - from) with { Y = 0 }).Length());
        });
        Figure("a crate is carried so high", Median(throws.Select(static t => t.Height)), "m");
        Figure("and thrown so far from a walk", Median(throws.Select(static t => t.Far)), "m");
    }

    /// <summary>Walks up with hands out, and gives the second hand a moment.</summary>
    static bool Grab(Player player, Func<Vector3> goal)
    {
        // The hands stay closed on return, whatever the result, so the caller has to release them.
        // One hand within 3 s is success; the second gets 0.5 s more and does not alter the
        // answer.
        player.Hold(LeftHand, RightHand);
        if (!player.Follow(goal, () => player.Holds > 0, 3)) return false;
        player.Follow(goal, () => player.Holds == 2, 0.5f);
        return true;
    }

    void Edge()
    {
        var tries = yard.Repeat(30, () =>
        {
            // The feet are 0.5 to 0.9 m past the edge. The trapdoor reaches 0.35 m from its
            // centre, so at least 0.15 m of open air parts it from the floor, and it is no target
            // for the hands.
            var feet = new Vector3(Dice.Range(-3f, 3f), Dice.Range(0f, 0.8f), Yard.EdgeZ + Dice.Range(0.5f, 0.9f));
            var trapdoor = yard.Block(feet - new Vector3(0, 0.05f, 0), new(0.7f, 0.1f, 0.7f), isTarget: false);
            var heading = 180 + Dice.Range(-40f, 40f);
            var player = yard.Join(feet, heading);
            player.Hold(LeftHand, RightHand);
            yard.Seconds(Dice.Range(0.6f, 1.1f));
            trapdoor.SetActive(false);
            player.Steer(Way(heading));
            yard.Film?.Roll(player);
            var caught = yard.Until(() => player.Holds > 0 || IsUp(player, 0), 1.5f);
            yard.Seconds(0.3f);
            player.Steer(default);
            yard.Seconds(1);
            // One who has already scrambled onto the floor counts as saved but not as hanging. The
            // hand heights are read before ClimbUp, because that lets go.
            var hangs = caught && player.Holds > 0 && !IsUp(player, 0);
            var hands = Math.Max(player.Body.LeftHand.Position.Y, player.Body.RightHand.Position.Y);
            return (Saved: hangs || IsUp(player, 0), Hangs: hangs, Hands: hands, Up: hangs && ClimbUp(player, -Vector3.UnitZ, 0));
        });
        var hanging = tries.FindAll(static t => t.Hangs);
        Count("dropped beside the edge with hands out, it holds on", tries, static t => t.Saved, least: 24);
        Figure("  with the upper hand so far below the floor", -Median(hanging.Select(static t => t.Hands)), "m");
        // The bound is 26 out of 30, scaled to those who hang and rounded up: for 28 it is (728 +
        // 29) / 30 = 25.
        Count("who hangs there gets up by double taps within 5 s", hanging, static t => t.Up, least: (hanging.Count * 26 + 29) / 30);
    }

    void Ledge()
    {
        const float height = 1.6f;
        var tries = yard.Repeat(30, () =>
        {
            // The block's near face lies at z = 0, so takeOff is the distance left at the jump;
            // one who is late jumps after 2 s anyway.
            yard.Block(new(0, height / 2, 5), new(12, height, 10));
            var heading = Dice.Range(-25f, 25f);
            var player = yard.Join(new(0, 0, -Dice.Range(1.5f, 2.5f)), heading);
            yard.Seconds(Dice.Range(1f, 1.5f));
            player.Steer(Way(heading));
            var takeOff = -Dice.Range(0.7f, 1.3f);
            yard.Until(() => player.Hips.Z > takeOff, 2);
            yard.Film?.Roll(player);
            player.Tap(Player.Jump);
            player.Hold(LeftHand, RightHand);
            yard.Seconds(1);
            return ClimbUp(player, Vector3.UnitZ, height);
        });
        Count("a ledge of 1.6 m is climbed", tries, static up => up, least: 26);
    }

    /// <summary>Taps twice whenever a hand holds, for 5 s; once up, the player lets go and must stay there.</summary>
    bool ClimbUp(Player player, Vector3 inwards, float floor)
    {
        player.Steer(inwards);
        // A round without a grip is skipped, but its 0.1 s wait has moved the clock, so the loop
        // still ends. The limit is checked between rounds, so one begun just before 5 s is
        // finished.
        for (var end = Clock.Now + 5; Clock.Now < end && !IsUp(player, floor);)
        {
            if (!yard.Until(() => player.Holds > 0, 0.1f)) continue;
            player.Tap(Player.Jump);
            yard.Seconds(0.08f);
            player.Tap(Player.Jump);
            yard.Until(() => IsUp(player, floor), 0.8f);
        }
        player.Release(LeftHand, RightHand);
        yard.Seconds(0.4f);
        player.Steer(default);
        yard.Seconds(1);
        return IsUp(player, floor);
    }

    /// <summary>
    /// Both tests are needed: hips can pass the height in mid-air, and the ground below a ledge
    /// also sets OnGround. For a floor of 1.6 m the hips must be above 1.8 m.
    /// </summary>
    static bool IsUp(Player player, float floor) => player.OnGround && player.Hips.Y > floor + 0.2f;
}
