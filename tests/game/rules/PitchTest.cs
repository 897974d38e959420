using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using Voriz;

namespace Tests.game.rules;

/// <summary>A football match on the pitch.</summary>
public abstract class PitchTest : MatchTest
{
    protected static GameMode_Football Rules => (GameMode_Football)Match.ActiveGameMode!;
    protected static Football Ball => Football.Current!;
    protected static Body BallBody => Ball.Get<Body>()!;

    /// <summary>The goals of each crew, by crew id.</summary>
    protected static int[] Goals => [.. KZNetUtils.GetActiveCrewIDs().Order().Select(KZNetUtils.GetCrewMapScore)];

    /// <summary>Enters a player for each crew that is named, and steps to the kick-off.</summary>
    protected void KickOff(int[] crews, int seconds = 60, int wins = 3)
    {
        for (var player = 0; player < crews.Length; player++) LocalGame.Enter(player, crews[player]);
        LocalGame.Start(Pitch.Key, GameModeEnum.Football, wins, seconds);
        UntilInPlay();
        Listen();
    }

    protected static void UntilInPlay() =>
        Until(static () => GameManagerNew.Instance.Live()?.ActiveGameMode is GameMode_Football { BallInPlay: true }, 40);

    protected static void PutBall(Vector3 at, Vector3 velocity = default)
    {
        BallBody.Position = at;
        BallBody.Velocity = velocity;
        BallBody.Spin = default;
    }

    /// <summary>Shoots into the goal of crew 0 or 1, past any keeper.</summary>
    protected static void ScoreAgainst(int crew)
    {
        var side = crew == 0 ? -1 : 1;
        PutBall(new Vector3(side * Pitch.HalfLength, 1.4f, 0), new Vector3(side * 10, 0, 0));
        Until(static () => Ball.HasPopped, 1);
    }

    /// <summary>Moves a bruiser as it stands.</summary>
    protected static void Put(Actor bruiser, float x, float z)
    {
        var shift = (new Vector3(x, 0, z) - bruiser.bodyHandeler.Hips.Position) with { Y = 0 };
        foreach (var body in bruiser.GetAllInChildren<Body>()) body.Position += shift;
    }
}
