using KZ.Core;
using KZ.Core.UI;
using KZ.Data;
using KZ.Networking.Model;
using KZ.Networking.Utils;
using KZ.UI.CoinScreen;
using Skein.Objects;
using Skein.Utils;

namespace Tests.game.ui;

public sealed class CoinScreenTests : MatchScreenTest
{
    static readonly Colour Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);

    static CoinScreenHandler Screen => Global.Instance.CoinScreenHandler!;

    /// <summary>Each row as the first letters of its stars' states, with a dot for an empty star.</summary>
    static string[] Rows =>
    [
        .. Screen.Entries.Select(static row => row.ScoreFieldParentRef).Select(static stars => string.Concat(
            Enumerable.Range(0, stars.ChildCount).Select(stars.GetChild).Where(static star => star.GameObject.Active)
                .Select(static star => star.GetInChildren<CoinScreenBalloon>(inactive: true)?.GetState().ToString()[0] ?? '.'))),
    ];

    [Fact]
    public void After_each_real_round_the_new_star_inflates_in_view()
    {
        Melee();
        // The second player wins both rounds, as player 0 is knocked out: the first star inflates,
        // then stands while the next one does.
        foreach (var expected in new[] { "I..", "SI." })
        {
            UntilRound();
            KnockOut(0);
            Until(static () => Screen.CoinScreenActive);
            Assert.Equal(["...", expected], Rows);
            var star = Find.All<CoinScreenBalloon>().Single(static balloon => balloon.GetState() == BalloonState.Inflating).Transform;
            Assert.Equal(0, star.LocalScale.X);
            // The star grows from nothing past its full size, then settles at exactly 1.
            Until(() => star.LocalScale.X > 1.25f, seconds: 2);
            Seconds(0.5);
            Assert.Equal((1, true), (star.LocalScale.X, Screen.CoinScreenActive));
            Until(static () => !Screen.CoinScreenActive);
        }
        Assert.Equal(2, Screen.Entries.Select(static row => row.Face!.GetInChildren<MeshRenderer>(true)!.Material!.GetColour("_BaseColor")).Distinct().Count());
    }

    [Fact]
    public void Rows_follow_their_colours_and_stars_their_scores()
    {
        Screen.Show();
        Screen.Setup(3, [Red, Green], [3, 0]);
        // Rows keep the order of Setup, not that of the update. Green's 9 fills only its three
        // places. Red falls from 3 to 1, and each lost star still shows as P beside the dot that
        // replaces it.
        Screen.UpdateHandler([new([Green], 9), new([Red], 1)]);
        Assert.Equal(["SP.P.", "III"], Rows);
        // Green is not named and keeps its stars; blue has no row yet and gets none.
        Screen.UpdateHandler([new([Red], 1), new([Blue], 2)]);
        Assert.Equal(["S..", "III"], Rows);

        Screen.AppendSetup(2, [Blue, ColorCacheHandler._primaryGray, Red], 0);
        // Red keeps its star and its three places, while the added row has the two asked for here.
        Assert.Equal(["S..", ".."], Rows);
        Screen.Follow(2, [Green, Red], [2, 2]);
        Assert.Equal(["SS", "S."], Rows);
        // After Follow, a row that the update does not name goes away, unlike green's above.
        Screen.UpdateHandler([new([Red], 2)]);
        Assert.Equal(["SS"], Rows);
        Screen.Setup(int.MaxValue, [Red], [0]);
        Assert.Equal(CoinScreenHandler.MostStars, Screen.Entries[0].Places);
    }

    [Fact]
    public void The_hidden_board_keeps_a_row_of_coins_for_each_player()
    {
        Melee();
        KZNetUtils.SetCrewMapScore(1, 1);
        NetUtils.Model!.SetItem(KZModelKeys.GAME_WINS_COUNT, new NetInt(2));
        Find.First<ScoreboardHandler>()!.SetScoreboardVisible(true, 1);
        Seconds(0.5);
        Assert.Empty(Find.All<CoinboardEntry>());
        // Two wins end the game, so each row has two coins; one not yet won is black.
        Assert.Equal(["..", "o."], Find.All<CoinboardEntry>(inactive: true).OrderBy(static row => row.ControllerID).Select(static row =>
            string.Concat(row.ScoreSection.GetAllInChildren<Image>(inactive: true).Select(static coin => coin.Colour == Colour.Black ? '.' : 'o'))));
    }
}
