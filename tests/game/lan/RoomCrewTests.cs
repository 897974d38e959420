using KZ.Game;
using KZ.Networking.Utils;
using KZ.Online;
using KZ.Show;
using Tests.game.session;

namespace Tests.game.lan;

public sealed class RoomCrewTests : SessionTest
{
    [Theory]
    [InlineData("2 2", "0011")]
    [InlineData("1 1 1", "001")]
    [InlineData("6 2", "01010101")]
    public void A_crew_melee_has_two_even_crews_of_whole_machines_where_it_can_and_only_its_winners_take_a_win_along(string machines, string crews)
    {
        Host();
        foreach (var players in machines.Split(' ')) new ScriptedClient().Enter(int.Parse(players)).Load();
        var chosen = Bruisers.ConvertAll(static bruiser => bruiser.CrewId);
        KZConexionDirecta.RepartirBandas(new GameMode_Crew());
        Assert.Equal(crews, string.Concat(Bruisers.Select(static bruiser => bruiser.CrewId)));
        Assert.Equal(chosen, Bruisers.Select(KZConexionDirecta.ColorDeSala));

        KZNetUtils.SetCrewPlaylistScore(1, 1);
        KZConexionDirecta.RepartirBandas(new GameMode_Survival());
        Assert.Equal(crews, string.Concat(Bruisers.Select(static bruiser => KZNetUtils.GetCrewPlaylistScore(bruiser.CrewId))));
    }
}
