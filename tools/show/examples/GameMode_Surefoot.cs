using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using Voriz;

namespace KZ.Show;

/// <summary>A whole mode, as CONTRIBUTING.md shows it. Whoever falls comes back, but gives all others a point; the most points win.</summary>
public sealed class GameMode_Surefoot() : RaceToScore(Row)
{
    public static ModeRow Row { get; } = new()
    {
        Mode = (GameModeEnum)1024, // GameModeEnum.Surefoot, once it stands there
        Id = "surefoot",
        Make = static () => new GameMode_Surefoot(),
        Crews = 0,
        NeedsRivals = true,
        IsElimination = false,
        NeedsSteadyGround = false,
        Target = new("MENU_TIME", ModeTarget.Setting.Minutes, 1, 2, 4),
        HasScoreStrip = true,
        HasScoreScreen = true,
        PlayerName = null,
        Framing = new(Computers: false),
    };

    public override void OnBruiserDeath(NetBruiser bruiser, Actor actor)
    {
        base.OnBruiserDeath(bruiser, actor);
        Crews.FindAll(crew => crew.CrewID != bruiser.CrewId).ForEach(crew => Score(crew.CrewID));
    }
}
