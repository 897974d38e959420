/*
 * Measures how a body falls, lies and rises again. KnockOut plays a punch followed by a forced
 * knockout, tracks the knees through Overstretch at every step and checks the drawn skin with Sunk
 * once the body lies; Wake times the way back to standing. Both let the grace time pass before the
 * knockout, KnockOut by way of Face.
 */
using KZ.Content;
using Voriz;
using static Bench.Feel.Player;

namespace Bench.Feel;

// Going down and getting up.
partial class FeelGroup
{
    void KnockOut()
    {
        var falls = yard.Repeat(30, () =>
        {
            var (boxer, victim) = yard.Face(0.9f, 40);
            var body = victim.Body;
            // Knees bent the right way give negative angles and leave this at 0.
            var wrong = 0f;
            yard.Watch = () =>
                wrong = Math.Max(wrong, Math.Max(Overstretch(body.LeftThigh, body.LeftLeg), Overstretch(body.RightThigh, body.RightLeg)));
            yard.Film?.Roll(victim);
            boxer.Tap(RightHand);
            yard.Until(() => victim.Health < 99, 0.4f);
            // Runs whether or not the punch has landed within 0.4 s, so a miss is knocked out too.
            victim.KnockOut();
            yard.Seconds(3);
            var feet = (body.LeftFoot.Position + body.RightFoot.Position) / 2;
            return (Wrong: wrong, Length: Vector3.Distance(body.Head.Position, feet), Sunk: Sunk(victim.Actor),
                FaceUp: body.Chest.Forward.Y > 0.5f);
        });
        Count("a knee bends the wrong way by more than 15 degrees", falls, static fall => fall.Wrong > 15, most: 0);
        Figure("  at worst by", falls.Max(static fall => fall.Wrong), "degrees");
        Count("a knocked-out bruiser lies stretched: head to feet over 1 m", falls, static fall => fall.Length > 1, least: 20);
        Count("  on its back", falls, static fall => fall.FaceUp);
        Figure("drawn skin sinks into the floor when lying", Median(falls.Select(static fall => fall.Sunk)), "m", 0.04);
        Figure("  at worst", falls.Max(static fall => fall.Sunk), "m", 0.09);
    }

    void Wake() => Figure("from waking to standing", Median(yard.Repeat(10, () =>
    {
        var player = yard.Join(default, Dice.Range(-40f, 40f));
        yard.Seconds(Yard.Grace);
        player.KnockOut();
        yard.Seconds(1);
        yard.Until(() => !player.Actor.IsLimp, 10);
        yard.Film?.Roll(player);
        var woke = Clock.Now;
        // Timing starts when the body is no longer limp, not at the knockout. One who does not
        // stand up in time enters the median as about 5 s.
        yard.Until(() => player.Body.Chest.Up.Y > 0.9f && player.Hips.Y > 0.5f, 5);
        var seconds = (float)(Clock.Now - woke);
        yard.Seconds(1);
        return seconds;
    })), "s", 2);

    /// <summary>How far a knee is bent forwards, in degrees.</summary>
    static float Overstretch(BodyPart thigh, BodyPart leg) =>
        MathF.Atan2(-Vector3.Dot(leg.Up, thigh.Forward), Vector3.Dot(leg.Up, thigh.Up)) * Maths.ToDegrees;

    /// <summary>How far the lowest corner of the skin lies under the floor.</summary>
    static float Sunk(Actor actor) => ((string[])[ToyFigure.Head, ToyFigure.Body, ToyFigure.Ears, ToyFigure.Tail]).Max(name =>
    {
        // Baking with the bones' drawn matrices gives heights in the world, where the floor is at
        // 0: a lowest point of -0.04 means 0.04 m sunk. The deepest of the four skins counts.
        var skin = actor.Transform.Find(name)!.Get<SkinnedRenderer>()!;
        var baked = new Mesh();
        MeshBaker.Bake(skin.Mesh!, Array.ConvertAll(skin.Bones, static bone => bone.DrawnMatrix), [], Matrix4x4.Identity, baked);
        return -baked.Bounds.Min.Y;
    });
}
