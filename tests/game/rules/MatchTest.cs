using KZ.Core;
using KZ.Game;
using KZ.Networking.Components.Client;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Voriz;
using static KZ.Game.GameManagerNew;

namespace Tests.game.rules;

/// <summary>The whole game, with an ear for what a match tells its players.</summary>
public abstract class MatchTest : GameTest
{
    protected static GameManagerNew Match => Instance!;
    protected static List<NetBruiser> Records => KZNetUtils.GetAllBruisers();

    /// <summary>The texts that the own client has been sent since <see cref="Listen"/>.</summary>
    protected List<string> Banners { get; } = [];

    /// <summary>Call it once the session has started.</summary>
    protected void Listen() => KZClientTextMessage.OnMessageReceived += message => Banners.Add(message.message);

    /// <summary>The present bruiser of a player of this machine.</summary>
    protected static Actor Bruiser(int controller) => KZNetUtils.GetActor(Records.First(record => record.ControllerId == controller))!;

    protected static void Kill(params int[] controllers)
    {
        foreach (var controller in controllers) Bruiser(controller).statusHandeler.TryKill(true);
        Steps(3);
    }

    /// <summary>Lets a stage's gulls sleep through the round, for a test in which they would carry off the evidence.</summary>
    protected static void LetGullsSleep() => Find.All<KZ.Game.Critters.BirdActor>().ForEach(static gull => gull.CancelLater(gull.StartBird));

    protected static void UntilState(GameState state, double seconds = 30) => Until(() => Match.CurrentState == state, seconds);

    protected static void UntilMenu() => Until(static () => Scenes.Active.Name == Global.MENU_SCENE_NAME && LoadScreen.IsClear, 40);

    /// <summary>The stages that each crew has won, by crew id.</summary>
    protected static int[] Wins => [.. KZNetUtils.GetActiveCrewIDs().Order().Select(KZNetUtils.GetCrewPlaylistScore)];
}
