/*
 * Checks that the tour reports what is wrong with a stage, and that a corpse comes to rest yet can
 * fall again. The first test builds a stage with deliberate faults, lets a Line play it and
 * searches the Verdict for each of them. The second moves a body past the edge and compares its
 * place over time.
 */
using KZ.App;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Setup;
using KZ.Show;
using KZ.Tour;
using Voriz;

namespace Tests.game.rules;

/// <summary>The tour's checks must see what is wrong with a stage.</summary>
public sealed class TourTests() : GameTest(GameStart.Options("-headless", GlobalSceneLoader.NoIntroOption), boot: false)
{
    [Fact]
    public void The_tour_names_each_fault_of_a_broken_stage()
    {
        Expect("A cog is loose");
        new StageRow("Broken", static () =>
        {
            Box(new(0, -0.5f, 0), new(30, 1, 30));
            // The first start is walled in, the second hangs over nothing.
            SpawnPoints.One(SpawnPoints.Start, default, Vector3.UnitZ);
            // Thick and without a notch: an enemy who comes near would be to blame for the standstill.
            foreach (var side in (float[])[-1.25f, 1.25f])
            {
                // The walls are 1.5 thick and centred 1.25 out, so they run from 0.5 to 2 and
                // leave a shaft 1 wide around the first start. The lid below covers it from 1.95
                // up to 2.45.
                Box(new(side, 0, 0), new(1.5f, 8, 4));
                Box(new(0, 0, side), new(4, 8, 1.5f));
            }
            Box(new(0, 2.2f, 0), new(3, 0.5f, 3));
            // The floor is 30 wide and ends at x = 15, so nothing lies under x = 25.
            SpawnPoints.One(SpawnPoints.Start, new(25, 0, 0), default);
            SpawnPoints.One(SpawnPoints.Respawn, new(8, 0, 0), default);
            new GameObject("Interactions").Add<InteractableObjectManager>();
        }).Register();
        GameManagerNew.OnRoundStart += static () =>
        {
            // Both faults arise while the round runs: a logged error, and an object left in the
            // scene that is kept.
            Log.Error("A cog is loose");
            Scenes.Move(new GameObject("Lost property"), Scenes.Kept);
        };

        var plan = new MatchPlan("Broken", GameModeEnum.Libre, Players: 2, Seed: 1);
        var verdict = new Verdict(plan, new Line(plan, minutes: 0.7).Play());

        string[] faults = ["start points", "a play area", "a kill volume", "hands off", "stuck", "A cog is loose", "Lost property"];
        // Each text has to occur in at least one fault; further faults do not fail the test.
        Assert.All(faults, fault => Assert.Contains(verdict.Faults, found => found.Text.Contains(fault)));

        static void Box(Vector3 centre, Vector3 size) => Solids.Box("Block", centre, size);
    }

    [Fact]
    public void A_corpse_stops_falling_and_moves_again_when_it_is_brought_back()
    {
        // The fixture is built with boot: false, so the start has to be awaited here. With three
        // players the round goes on after one has fallen.
        Until(static () => GameStart.Done);
        Play(mode: GameModeEnum.Melee, players: 3);
        var corpse = Actor.CachedActors[0];
        foreach (var body in corpse.bodyHandeler.GetAllRigidbodies()) body.Position += new Vector3(30, 0, 0);
        Seconds(8);
        var place = Pilot.PlaceOf(corpse);
        Seconds(1);
        // The places must be exactly equal a second apart, so even a slow drift fails.
        Assert.Equal(place, Pilot.PlaceOf(corpse));

        corpse.statusHandeler.Resurrect();
        Steps(10);
        Assert.True(Pilot.PlaceOf(corpse).Y < place.Y);
    }
}
