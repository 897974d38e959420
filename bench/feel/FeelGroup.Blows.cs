/*
 * Measures how blows feel: whether they land, what harm and shove they do, and how they look.
 * Strike and Leap place two bruisers, press the button and pass them to Outcome, which watches
 * health and distance for a short time and sums them up in a Hit. The methods above them repeat
 * this at random distances and report counts and medians. The fifty punches are made once and
 * shared by several figures.
 */
using Voriz;
using static Bench.Feel.Player;

namespace Bench.Feel;

// Punches, kicks, headbutts and dives at somebody who stands still.
partial class FeelGroup
{
    /// <summary>The least damage of a blow; anything less is a bump.</summary>
    const float LeastHurt = 3;

    /// <param name="WindUp">How far a fist stood out beside the belly five steps before.</param>
    /// <param name="Gap">Between the striking part and the victim when it hurt.</param>
    readonly record struct Hit(float Damage, bool KnockedOut, float Gap, float OwnDamage, float Shove, float WindUp)
    {
        /// <summary>
        /// Damage is the sum of all losses during the watch, not the largest single one.
        /// </summary>
        public bool Landed => Damage >= LeastHurt;
    }

    List<Hit>? punches;

    /// <summary>
    /// Made at the first use, whichever figure asks first, and kept, so that punches are described
    /// and compared by the same fifty strikes.
    /// </summary>
    List<Hit> Punches => punches ??= yard.Repeat(50, () => Strike(Dice.Chance(0.5f) ? LeftHand : RightHand, Dice.Range(0.6f, 1.3f), 60));

    void BlowsThroughAir()
    {
        GamepadButton[] blows = [RightHand, Player.Kick, Duck];
        // Mostly out of reach on purpose: the question is whether a blow that should miss still
        // hurts. With the punches added, 80 hits are judged.
        var hits = yard.Repeat(30, () => Strike(Dice.Pick(blows), Dice.Range(1.2f, 2f), 20));
        hits.AddRange(Punches);
        Count("a blow hurts from more than 0.2 m away", hits, static hit => hit.Landed && hit.Gap > 0.2f, most: 0);
        Figure("widest gap of a blow", hits.Max(static hit => hit.Gap), "m");
    }

    void Punch()
    {
        Count("a punch lands from 0.6 to 1.3 m, within 60 degrees", Punches, static hit => hit.Landed, least: 45);
        Weigh("a punch", Punches);
        Figure("its wind-up shows beside the body", Median(Punches.Select(static hit => hit.WindUp)), "m", least: 0.13);
        Count("one punch knocks out", Punches, static hit => hit.KnockedOut, most: 2);
    }

    /// <summary>
    /// Counts the punches until the victim goes limp. If the sixth does it, the count is 6; a
    /// victim who outlasts 20 gives 20 and so falls outside the range.
    /// </summary>
    void Bout()
    {
        var counts = yard.Repeat(15, () =>
        {
            var (boxer, victim) = yard.Face(1, 30);
            var count = 0f;
            for (; count < 20 && !victim.Actor.IsLimp; count++)
            {
                // A punch shoves the victim away, so the boxer has to close in again before the
                // next one.
                boxer.Follow(() => victim.Hips, () => boxer.DistanceTo(victim.Hips) < 1.1f, 3);
                boxer.Tap(count % 2 == 0 ? RightHand : LeftHand);
                yard.Seconds(0.6f);
            }
            return count;
        });
        Figure("punches to a knock-out", Median(counts), "punches", 9, 5);
        Count("bouts of 5 to 9 punches", counts, static count => count is >= 5 and <= 9);
    }

    void Kick()
    {
        var kicks = yard.Repeat(30, () => Strike(Player.Kick, Dice.Range(0.6f, 1.1f), 40));
        Count("a kick lands from 0.6 to 1.1 m", kicks, static hit => hit.Landed, least: 24);
        Weigh("a kick", kicks);
        // Compares the medians of those blows that landed; misses would pull a ratio of all blows
        // towards the worse aim.
        Figure("a kick's damage against a punch's", Damage(kicks) / Damage(Punches), "", least: 0.6);
        Count("one kick knocks out", kicks, static hit => hit.KnockedOut);
    }

    void Headbutt()
    {
        var near = yard.Repeat(30, () => Strike(Duck, Dice.Range(0.6f, 1.1f), 40));
        Count("a headbutt lands from 0.6 to 1.1 m", near, static hit => hit.Landed, least: 24);
        Weigh("a headbutt", near);
        Count("one standing headbutt knocks out", near, static hit => hit.KnockedOut, most: 6);
        // Beyond normal reach only the knock-outs have a limit; the rest is reported for
        // comparison.
        foreach (var (from, to) in new[] { (1.1f, 1.3f), (1.3f, 1.5f) })
        {
            var far = yard.Repeat(30, () => Strike(Duck, Dice.Range(from, to), 40));
            Count($"  from {from:0.0} to {to:0.0} m it lands", far, static hit => hit.Landed);
            Figure("  its damage", Damage(far), "health");
            Count("  it knocks out", far, static hit => hit.KnockedOut, most: 6);
        }
    }

    void Dive() => Leap("a dive", Duck);

    void DropKick() => Leap("a running drop kick", Player.Kick);

    void Leap(string name, GamepadButton button)
    {
        var leaps = yard.Repeat(30, () =>
        {
            var (diver, victim) = yard.Face(9, 0);
            diver.Hold(Player.Jump);
            // The button takes a while to count, and the runner goes on meanwhile.
            var takeOff = Dice.Range(1.2f, 2.8f) + (button == Duck ? 0.8f : 2);
            // The lead is 0.8 m for a dive and 2 m for a kick, so a drawn distance of 1.5 m means
            // pressing the button at 2.3 or 3.5 m.
            diver.Follow(() => victim.Hips, () => diver.DistanceTo(victim.Hips) < takeOff, 5);
            // Fixes the direction at the moment of the leap, towards where the victim is now.
            diver.Steer(victim.Hips - diver.Hips);
            diver.Hold(button);
            yard.Film?.Roll(diver);
            // Twice the time of a standing blow, since the flight comes first.
            return Outcome(diver, victim, 1.6f);
        });
        Count($"{name} from 1.2 to 2.8 m lands", leaps, static hit => hit.Landed, least: 24);
        Weigh(name, leaps);
        Count($"{name} knocks out", leaps, static hit => hit.KnockedOut);
        Figure($"damage of {name} to the diver", Median(leaps.Select(static hit => hit.OwnDamage)), "health");
    }

    void Weigh(string blow, List<Hit> hits)
    {
        Figure($"damage of {blow}", Damage(hits), "health");
        // Taken from blows that landed, as a miss would add shoves of nearly nothing.
        Figure("  it shoves so far", Median(hits.Where(static hit => hit.Landed).Select(static hit => hit.Shove)), "m");
    }

    static float Damage(List<Hit> hits) => Median(hits.Where(static hit => hit.Landed).Select(static hit => hit.Damage));

    Hit Strike(GamepadButton button, float distance, float aside)
    {
        var (striker, victim) = yard.Face(distance, aside);
        yard.Film?.Roll(striker);
        striker.Tap(button);
        return Outcome(striker, victim, 0.8f);
    }

    /// <summary>
    /// Installs a watcher, lets the given time pass and reads the totals. The starting values must
    /// be taken before that, because each call compares with the one before.
    /// </summary>
    Hit Outcome(Player striker, Player victim, float seconds)
    {
        float health = victim.Health, own = striker.Health, damage = 0, gap = 0, lastGap = 0, ownDamage = 0;
        var fists = new List<float>();
        yard.Watch = () =>
        {
            // Stops once the victim is hurt, so the last entry belongs to the step in which the
            // blow landed.
            if (damage < LeastHurt) fists.Add(Outside(striker));
            var loss = health - victim.Health;
            // The smaller of this and the last gap counts: 0.05 m before and 0.12 m after the hit
            // gives 0.05. Among several hurtful steps the widest gap is kept.
            var now = Gap(striker.Body, victim.Body);
            // The blow drives the two apart in the step in which it lands.
            if (loss >= LeastHurt) gap = Math.Max(gap, Math.Min(now, lastGap));
            // Health that comes back is not taken off the damage.
            damage += Math.Max(loss, 0);
            ownDamage += Math.Max(own - striker.Health, 0);
            health = victim.Health;
            own = striker.Health;
            lastGap = now;
        };
        var from = victim.Hips;
        yard.Seconds(seconds);
        // The sixth entry from the end lies five steps before the last: of 20 entries it is number
        // 15. With fewer than six, the first is taken. The shove is the straight distance from
        // start to end.
        return new Hit(damage, victim.Actor.IsLimp, gap, ownDamage, victim.DistanceTo(from), fists[^Math.Min(6, fists.Count)]);
    }

    /// <summary>How far the mitten that punches reaches sideways beyond the belly.</summary>
    static float Outside(Player boxer)
    {
        const float belly = 0.345f, mitten = 0.13f;
        var hand = boxer.Actor.controlHandeler.leftPunch ? boxer.Body.LeftHand : boxer.Body.RightHand;
        // Measured along the chest's sideways axis: a hand 0.4 m out gives 0.4 + 0.13 - 0.345 =
        // 0.185 m. A fist in front of the belly gives a negative value.
        return Math.Abs(Vector3.Dot(hand.Position - boxer.Body.Chest.Position, boxer.Body.Chest.Right)) + mitten - belly;
    }

    /// <summary>The least air between the victim and a part that deals a blow; 0 without such a part.</summary>
    static float Gap(BodyHandeler striker, BodyHandeler victim) => (
        from part in striker.Striking
        where part.PartInteractable?.damageModifier > InteractableObject.Damage.Default
        from other in victim.GetAllColliders().OfType<Collider>()
        let near = other.ClosestPoint(part.Position)
        select Vector3.Distance(near, part.PartCollider!.ClosestPoint(near))).DefaultIfEmpty().Min();
}
