using Costumes;
using Skein.StateSync.Routers;
using Tests.game.character;
using Voriz;

namespace Tests.game.costumes;

public sealed class HatTests : BruiserTest
{
    [Fact]
    public void A_hat_stays_on_through_its_wearers_own_doings()
    {
        var king = Bruiser();
        var hat = Crown(king);
        foreach (var input in (string[])["Jump", "LeftGrab", "RightGrab", "Duck", "Jump", "Duck"])
        {
            Steer(king, input == "Duck" ? 0 : 1, 0);
            Tap(king, input);
            Seconds(1.2);
            Assert.False(hat.HasFallen, input);
        }
        Assert.DoesNotContain(hat.GetAll<Collider>(), static collider => collider.Enabled);
        Assert.False(RouterOf(king).Syncing);
    }

    [Fact]
    public void Punches_knock_a_hat_off_and_it_is_synced_until_its_owner_is_dressed_anew()
    {
        var (king, rebel) = (Bruiser(new(0, 0, 1.5f), 180), Bruiser());
        var hat = Crown(king);
        for (var punch = 0; punch < 20 && !hat.HasFallen; punch++)
        {
            Approach(rebel, king);
            Tap(rebel, punch % 2 == 0 ? "LeftGrab" : "RightGrab");
            Seconds(0.8);
        }
        Seconds(3);
        Assert.True(hat.HasFallen && RouterOf(king).Syncing);
        Assert.InRange(hat.Get<BoxCollider>()!.Bounds.Centre.Y, 0, 0.4f);

        var next = Crown(king);
        Assert.True(hat == null && !RouterOf(king).Syncing && RouterOf(king).SyncTarget!.GameObject == next.GameObject);
        king.bodyHandeler.Head.PartRigidbody!.Velocity = new Vector3(40, 0, 0);
        Steps(5);
        Assert.True(next.HasFallen && RouterOf(king).Syncing);
        king.GameObject.Destroy();
        Assert.True(next == null);
    }

    static BaseSyncRouter RouterOf(Actor wearer) => wearer.GetAll<BaseSyncRouter>().Single(static router => router.Lazy);

    static LooseHat Crown(Actor wearer)
    {
        wearer.CostumeCompRef!.SetCostumeSeq(CostumePool.I!.m_CostumePresetDatabase!.GetCostumeByPresetName("KING")!);
        Seconds(1);
        return wearer.CostumeCompRef.Hat!;
    }
}
