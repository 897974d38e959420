/*
 * Plays the same seeded four-player brawl twice, once per costume preset, and demands that the
 * hips of the actors end at exactly the same positions.
 */
using Costumes;
using KZ.Content;
using KZ.Networking.Objects;
using KZ.Tour;
using Voriz;

namespace Tests.game.costumes;

public sealed class FairnessTests : GameTest
{
    [Fact]
    public void A_brawl_goes_the_same_way_bare_and_in_costumes_without_hats()
    {
        Assert.Equal(Brawl("PLAIN"), Brawl("DINO"));
    }

    Vector3[] Brawl(string preset)
    {
        Reboot("-headless");
        Dice.StartRun(1);
        Dice.Shared.Reseed(1);
        // Seeds alone would not make the runs comparable: parallel physics could settle contacts
        // in another order.
        Physics.Parallel = false;
        Pilots.TakeOver();
        var costume = CostumePool.I!.m_CostumePresetDatabase!.GetCostumeByPresetName(preset)!;
        // Both runs get one voice, so the voice cannot account for a difference.
        costume.Voice = "OOK";
        for (var player = 0; player < 4; player++) LocalGame.Enter(player).Costume = new NetCostume(costume);
        Play();
        Seconds(8);
        Assert.All(Actor.CachedActors, actor => Assert.True(costume.Match(actor.Costume)));
        return [.. Actor.CachedActors.Select(static actor => actor.bodyHandeler.Hips.Position)];
    }
}
