using Voriz;
using Damage = InteractableObject.Damage;

namespace Tests.game.character;

/// <summary>The expressions of a bruiser's face.</summary>
public sealed class FaceTests : BruiserTest
{
    const int Surprised = 0, Angry = 1, Happy = 2, EyesClosed = 3, Mouth = 4;

    [Fact]
    public void A_face_shows_what_happens_to_its_bruiser()
    {
        var fighter = Bruiser(new(-2, 0, 0), settles: 0);
        var victim = Bruiser(new(0, 0, 0));
        (fighter.crewID, victim.crewID) = (1, 2);
        AssertShows(victim, null);

        victim.statusHandeler.AddDamage(Damage.Punch, 8, null);
        Seconds(0.3);
        AssertShows(victim, Angry);
        Seconds(1.5);
        AssertShows(victim, null);

        Tap(fighter, "RightGrab");
        Seconds(0.3);
        AssertShows(fighter, Angry);

        victim.statusHandeler.AddDamage(Damage.Knockout, 1000, null);
        Seconds(1.5);
        AssertShows(fighter, Happy);
        Assert.Equal((0, 100, 100), (Weight(victim, Surprised), Weight(victim, EyesClosed), Weight(victim, Mouth + Surprised)));
    }

    [Fact]
    public void Who_is_held_or_flies_looks_surprised()
    {
        var holder = Bruiser(new(-0.4f, 0, 0), turn: 90, settles: 0);
        var held = Bruiser(new(0.4f, 0, 0), turn: -90);
        Hold(holder, "LeftGrab", "RightGrab");
        Seconds(0.9);
        AssertShows(held, Surprised);

        var falling = Bruiser(new(10, 4, 0), settles: 0.8);
        AssertShows(falling, Surprised);
    }

    [Fact]
    public void A_computer_bruiser_smiles_only_while_it_cheers()
    {
        var bot = Bruiser();
        bot.ControlledBy = Actor.ControlledTypes.AI;
        Seconds(0.5);
        Assert.True(bot.controlHandeler.liftTimer > 0);
        AssertShows(bot, null);
    }

    static void AssertShows(Actor bruiser, int? face)
    {
        for (var shape = Surprised; shape <= Happy; shape++)
        {
            var expected = shape == face ? 100 : 0;
            Assert.Equal(expected, Weight(bruiser, Mouth + shape));
            Assert.Equal(expected * (1 - Weight(bruiser, EyesClosed) / 100), Weight(bruiser, shape), 0.01f);
        }
    }

    static float Weight(Actor bruiser, int shape) => bruiser.bodyHandeler.MeshHead.PartTransform.Get<SkinnedRenderer>()!.GetBlend(shape);
}
