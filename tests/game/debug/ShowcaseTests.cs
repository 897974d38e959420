/*
 * Tries the showpieces of the sandbox map: the punch bag, the gamepad that mirrors a player's
 * input and the rug that dyes bruisers. The constructor waits until the map is ready and half a
 * second more, since the tests use its player at once. They put him beside a piece, act through
 * Press or queued keys and read what the piece shows; putting him back at the origin ends the
 * contact.
 */
using KZ.App;
using KZ.DebugTools;
using KZ.Show;
using Voriz;
using static InteractableObject;

namespace Tests.game.debug;

public sealed class ShowcaseTests : GameTest
{
    readonly Hands hands = new();

    public ShowcaseTests() : base(GameStart.Options("-headless", KZDebugMap.Option), boot: false)
    {
        Until(static () => KZDebugMap.Instance is { Ready: true });
        Seconds(0.5);
    }

    static Actor Player => KZDebugMap.Instance!.Player!;
    static PunchBag Bag => Find.First<PunchBag>()!;

    /// <summary>
    /// Damage grows with speed up to a limit for the kind. A punch at 5.5 m/s is 0.2 × 60 = 12; at
    /// 55 m/s the same sum would give 120, but a punch stops at 30. A kick goes from 28 to its
    /// limit of 100 in the same way. A punch at 2 m/s is too slow to count.
    /// </summary>
    [Fact]
    public void The_bag_measures_each_kind_of_blow()
    {
        // 5.5 m/s of 40 kg are 0.2 before the kind counts.
        (Damage Kind, float Speed, float Damage)[] blows =
        [
            (Damage.Ignore, 55, 0), (Damage.Default, 5.5f, 0), (Damage.Default, 55, 2), (Damage.Object, 5.5f, 10), (Damage.Object, 55, 40),
            (Damage.Punch, 5.5f, 12), (Damage.Punch, 55, 30), (Damage.Punch, 2, 0), (Damage.Kick, 5.5f, 28), (Damage.Kick, 55, 100),
            (Damage.DivingKick, 5.5f, 13), (Damage.Headbutt, 5.5f, 12), (Damage.DivingHeadbutt, 5.5f, 36), (Damage.Knockout, 3, 1e6f),
            (Damage.Special_Road, 55, 4), (Damage.Special_Train, 55, 4), (Damage.Critter, 55, 2),
        ];
        var record = new GameObject("Fist").Add<InteractableObject>();
        // The bag's figure is set to 0 before each blow, so that one without damage cannot pass on
        // the figure of the last. Each row is rebuilt with what was measured, and the whole table
        // is compared in one go.
        Assert.Equal(blows, Array.ConvertAll(blows, blow =>
        {
            (record.damageModifier, Bag.dmg1) = (blow.Kind, 0);
            Bag.DamageCheck([new(default, Vector3.UnitZ, null!)], record, Vector3.UnitZ * blow.Speed, null, blow.Speed);
            return blow with { Damage = Bag.dmg1 };
        }));
    }

    [Fact]
    public void Punches_reach_the_board_and_the_bag_comes_to_rest()
    {
        var rest = Bag.Transform.Position;
        Player.Put(rest with { Y = 0, Z = rest.Z - 1 }, Vector3.UnitZ);
        Seconds(1);
        // A tap of 0.1 s and 0.8 s to recover make one punch. The loop ends as soon as one has
        // counted 10 or more, since a single punch may land badly.
        for (var i = 0; i < 4 && Bag.dmg1 < 10; i++)
        {
            Player.Press("RightGrab");
            Seconds(0.1);
            Player.Press("RightGrab", down: false);
            Seconds(0.8);
        }
        Assert.InRange(Bag.dmg1, 10, 30);
        Assert.Equal($"{Bag.dmg1}", Bag.damageText1.Text);
        Assert.NotEqual("100%", Bag.healthText.Text);
        Assert.Contains(Bag.line.Points, static point => point.Y >= 0.1f);
        // With the player gone nothing pushes the bag, and it has 1 s to return to within 0.15 of
        // its place.
        Player.Put(Vector3.Zero);
        Seconds(1);
        Assert.InRange(Vector3.Distance(rest, Bag.Transform.Position), 0, 0.15f);
    }

    [Fact]
    public void The_gamepad_follows_the_player_who_touched_it_and_no_computer()
    {
        var pad = Find.First<ControllerDemo>()!;
        var beside = pad.Transform.Position + new Vector3(-0.4f, 0.6f, -1.1f);
        Player.Put(beside);
        Until(() => pad.actor == Player, 3);
        Player.Put(Vector3.Zero);
        // A computer now stands where the player stood. The pad must keep to the player, so his
        // keys still move it: Space sinks the cross and D tilts the left stick to the right.
        KZDebugMap.Instance!.CreateActor(beside, Quaternion.Identity, ai: true);
        Seconds(2);
        var raised = pad.rb_cross!.Position.Y;
        hands.Keyboard.Queue(Key.Space, Key.D);
        Seconds(0.5);
        Assert.InRange(raised - pad.rb_cross.Position.Y, 0.04f, 0.15f);
        Assert.InRange(pad.rb_leftStick!.Transform.Up.X, 0.15f, 0.8f);
        Assert.Equal((pad.glowColor, Colour.Black), (Glow(pad.rend_cross), Glow(pad.rend_circle)));

        static Colour Glow(Renderer? key) => key!.SharedMaterial!.GetColour("_EmissionColor");
    }

    [Fact]
    public void The_rug_dyes_a_new_bruiser_too_and_gives_its_colour_back()
    {
        var rug = Find.First<PrideColourChanger>()!;
        Seconds(5);
        hands.Type(Key.R);
        Seconds(1);
        // Read only after R has brought the new bruiser, since his is the colour that the rug must
        // give back.
        var own = Player.primaryColor;
        // The point halfway between greenX and blueX lies on the green part.
        Player.Put(rug.area!.Value.Centre with { X = (rug.greenX + rug.blueX) / 2, Y = 0 });
        Until(() => Player.primaryColor == rug.green, 5);
        Player.Put(Vector3.Zero);
        Until(() => Player.primaryColor.Equals(own), 5);
    }
}
