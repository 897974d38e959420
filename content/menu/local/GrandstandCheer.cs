/*
 * Answers the static events of LocalBruiserSetupTracker with sounds and particles at the player's
 * place. The stand reports through Placed where each player is put, and Chest turns that record
 * into a position for the bursts. OnCreated makes two idle particle systems, which emit only when
 * a handler asks. The handlers are attached while the component is enabled, and Stand must be set
 * before either step.
 */
using KZ.Platform.Lobby;
using KZ.UI;
using KZ.UI.Bruisers;
using Voriz;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.Content;

/// <summary>
/// Celebrates what players do on the grandstand: confetti for a new player, dust for a new costume, a cheer for one who is ready.
/// </summary>
sealed class GrandstandCheer : Component
{
    const float ChestHeight = 0.8f;

    public BruiserMenuManager Stand = null!;

    /// <summary>
    /// The index is the player's number and the value is the player's latest spawn point, 0 until
    /// Placed has run.
    /// </summary>
    readonly int[] lastPoint = new int[BlockSize];
    ParticleSystem confetti = null!, dust = null!;

    protected override void OnCreated()
    {
        confetti = Puffs("Confetti", ParticleMaterials.Paper, static system =>
        {
            system.Lifetime = (0.8f, 1.4f);
            system.Speed = (2, 4.5f);
            system.Size = (0.07f, 0.12f);
            system.Gravity = 0.45f;
            system.Shape = EmissionShape.Cone(40, 0.3f);
            system.Spin = (-700, 700);
            // One newcomer takes 4 * 12 = 48 pieces, so eight who join together use 384 and stay
            // within the limit.
            system.Limit = 400;
        });
        dust = Puffs("Dust", ParticleMaterials.Puff, static system =>
        {
            system.Lifetime = (0.25f, 0.45f);
            system.Speed = (0.5f, 1.5f);
            system.Size = (0.35f, 0.6f);
            system.Shape = EmissionShape.Cone(90, 0.4f);
            system.Colour = new Colour(1, 0.97f, 0.92f);
        });
    }

    protected override void OnEnabled()
    {
        Stand.OnPositionSet += Placed;
        LocalBruiserSetupTracker.OnStateChange += StateChanged;
        LocalBruiserSetupTracker.OnCostumeChange += CostumeChanged;
        LocalBruiserSetupTracker.OnColourChange += ColourChanged;
        // A change of team shares the costume's handler, and so gets the same sound and dust.
        LocalBruiserSetupTracker.OnTeamChange += CostumeChanged;
    }

    protected override void OnDisabled()
    {
        // The tracker's events are static and would go on calling this component after it is
        // switched off, so each one attached above must be detached here.
        Stand.OnPositionSet -= Placed;
        LocalBruiserSetupTracker.OnStateChange -= StateChanged;
        LocalBruiserSetupTracker.OnCostumeChange -= CostumeChanged;
        LocalBruiserSetupTracker.OnColourChange -= ColourChanged;
        LocalBruiserSetupTracker.OnTeamChange -= CostumeChanged;
    }

    /// <summary>
    /// The sound is played on this machine only, and is skipped when no LobbyAudio is alive.
    /// </summary>
    static void Play(string sound) => LobbyAudio.Instance.Live()?.PlayAudioClip(sound, broadcastToLobby: false);

    // The particles are beside the stand and not on the page, which lies on a canvas.
    ParticleSystem Puffs(string name, Material material, Action<ParticleSystem> shape)
    {
        var node = new GameObject(name, Stand.Transform);
        // Forward points up, so that the cones throw their particles upwards.
        node.Transform.Forward = Vector3.UnitY;
        return node.Add<ParticleSystem>(system =>
        {
            // No particles flow by themselves; they come only from Emit. The caller's shape runs
            // last and can override these common settings.
            system.Rate = 0;
            system.SharedMaterial = material;
            system.SizeOverLife = new Curve(new CurveKey(0, 0.6f), new CurveKey(0.25f, 1), new CurveKey(1, 0));
            shape(system);
        });
    }

    void Placed(int point, int playerID)
    {
        if (playerID < lastPoint.Length) lastPoint[playerID] = point;
    }

    Vector3 Chest(LocalPlayerInfomationCache player) =>
        Stand._bruiserSpawnPoints._spawnPoint![lastPoint[player.PlayerID]].Position + new Vector3(0, ChestHeight, -0.2f);

    void StateChanged(LocalPlayerInfomationCache player, PlayerState old)
    {
        // The old state is checked first, so leaving InActive always counts as joining. Otherwise
        // Ready brings the laugh, and any other state the leaving sound: a player who is merely no
        // longer ready hears it too, but only one who becomes InActive leaves dust.
        if (old == PlayerState.InActive)
        {
            Run(Welcome(player));
        }
        else if (player.CurrentState == PlayerState.Ready)
        {
            Play("ready");
            Stand._bruiserSpawnPoints.GetActor(lastPoint[player.PlayerID]).Live()?.effectsHandeler.VoiceBox(EffectsHandeler.VoiceType.Laugh, true);
        }
        else
        {
            Play("leave");
            if (player.CurrentState == PlayerState.InActive) dust.Emit(Chest(player), 14);
        }
    }

    // The newcomer has a point by the end of the frame.
    IEnumerator<Wait> Welcome(LocalPlayerInfomationCache player)
    {
        yield return Wait.EndOfFrame;
        Play("join");
        for (var colour = 0; colour < 4; colour++)
        {
            // The colour is set before each burst, so the confetti comes in the first four player
            // colours and not in the newcomer's own.
            confetti.Colour = Data.ColorCacheHandler.GetColourAtIndex(colour).PlayerColour;
            confetti.Emit(Chest(player), 12);
        }
    }

    void CostumeChanged(LocalPlayerInfomationCache player, int old)
    {
        Play("costume");
        dust.Emit(Chest(player), 10);
    }

    void ColourChanged(LocalPlayerInfomationCache player, int old)
    {
        // Colours can also be set for players who have not joined, as LocalScreen.GiveFirstColours
        // does, and those stay silent.
        if (player.CurrentState != PlayerState.InActive) Play("colour");
    }
}
