/*
 * Puts a bruiser inside trigger boxes on the kill layer and checks who dies, who is destroyed and
 * how often the extra effect runs. Some volumes carry a KillVolume component with settings, others
 * just a tag and a layer. Deaths are counted through the server's state event, so the test that
 * runs without a server reads the bruiser itself instead.
 */
using KZ.Game;
using KZ.Gamemodes;
using Tests.game.character;
using Voriz;
using Wire;

namespace Tests.game.props;

/// <summary>The effects of volumes on the kill layer on a bruiser that touches them.</summary>
public sealed class KillVolumeTests : BruiserTest
{
    /// <summary>
    /// Counts calls of the effect, so that a test can tell one touch from several steps of overlap.
    /// </summary>
    sealed class CountingVolume : KillVolume
    {
        public int Effects;

        public override void ExtraEffect(Actor bruiser) => Effects++;
    }

    int deaths;

    /// <summary>
    /// Subscribed before a test spawns its bruiser, so a change to Dead on the first step of
    /// contact is counted too.
    /// </summary>
    public KillVolumeTests() => Actor.OnActorStateChangedServer += (_, _, state) => deaths += state == Actor.ActorState.Dead ? 1 : 0;

    /// <summary>A volume that holds the whole of a bruiser at the origin.</summary>
    static GameObject Volume(string tag)
    {
        var volume = new GameObject("Volume") { Tag = tag, Layer = Layers.Find("Kill Volume") };
        volume.Add<BoxCollider>(box => (box.Size, box.Trigger) = (new Vector3(6), true));
        return volume;
    }

    [Fact]
    public void A_despawning_volume_raises_the_death_once_before_the_bruiser_is_destroyed()
    {
        var bruiser = Bruiser(settles: 0.2);
        var volume = Volume("Helper (Kill Volume)").Add<CountingVolume>(static volume => volume._despawn = true);
        Steps(3);
        // The comparison with null is true once the bruiser has been destroyed, while the counters
        // show that death and effect came once in three steps.
        Assert.Equal((1, 1, true), (deaths, volume.Effects, bruiser == null));
    }

    [Theory]
    [InlineData("Helper (Falling Kill Volume)", 1, false)]
    [InlineData("Helper (Kill Volume)", 1, false)]
    [InlineData("Helper (Despawn Volume)", 1, true)]
    [InlineData("Other", 0, false)]
    public void A_volume_without_settings_acts_by_its_tag_even_on_immortals(string tag, int dies, bool despawns)
    {
        var bruiser = Bruiser(settles: 0.2);
        // With both protections on, a death shows that the tag alone overrides them.
        bruiser.statusHandeler.immortal = bruiser.statusHandeler.invulnerable = true;
        Volume(tag);
        Seconds(1.2);
        Assert.Equal((dies, despawns), (deaths, bruiser == null));
    }

    [Fact]
    public void Each_setting_of_a_volume_can_spare_a_bruiser()
    {
        var bruiser = Bruiser(settles: 0.2);
        bruiser.statusHandeler.immortal = bruiser.statusHandeler.invulnerable = true;
        Action<KillVolume>[] settings =
        [
            static volume => volume._neededMode = (GameModeEnum)0,
            static volume => volume._crewID = 3,
            static volume => volume._neededController = KillVolume.ControlledTypes.AI | KillVolume.ControlledTypes.Animation,
            static volume => volume._killInvulnerable = false,
            static volume => volume._killImmortal = false,
        ];
        // All five volumes overlap the bruiser at once, and each differs from a deadly one by a
        // single setting. One that failed to spare it would be enough to raise the count. The two
        // protections set above matter for the last two settings.
        foreach (var setting in settings) Volume("Helper (Kill Volume)").Add(setting);
        Steps(3);
        Assert.Equal(0, deaths);
    }

    [Fact]
    public void A_peer_without_a_server_still_learns_the_death_type_and_gets_the_effect()
    {
        Manager.StopHost();
        Steps(2);
        Assert.False(NetworkServer.active);
        // The player is instantiated directly, because the host that would spawn it has been
        // stopped.
        var bruiser = Player.Instantiate()!.Get<Actor>()!;
        var volume = Volume("Helper (Kill Volume)").Add<CountingVolume>(static volume => volume._deathType = Actor.DeathType.Falling);
        Steps(3);
        Assert.Equal((Actor.DeathType.Falling, 1), (bruiser.deathType, volume.Effects));
    }
}
