using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Objects;
using Voriz;

namespace KZ.Tour;

/// <summary>Puts a <see cref="Pilot"/> on each player's bruiser, whenever one enters the stage.</summary>
public sealed class Pilots : IDisposable
{
    readonly float handsOff;
    int lives;

    Pilots(float handsOff) => (this.handsOff, Begin) = (handsOff, handsOff > 0 ? double.PositiveInfinity : 0);

    /// <summary>The time of the clock from which they steer.</summary>
    public double Begin { get; private set; }

    public bool HaveBegun => Clock.Now >= Begin;

    /// <summary>Steers those who are there and all who come.</summary>
    /// <param name="handsOff">Seconds from the next start of a round in which they touch nothing.</param>
    public static Pilots TakeOver(float handsOff = 0)
    {
        var pilots = new Pilots(handsOff);
        GameMode.OnBruiserSpawned += pilots.Board;
        GameManagerNew.OnRoundStart += pilots.OnRoundStart;
        foreach (var record in KZNetUtils.GetAllBruisers())
            if (KZNetUtils.GetActor(record).Live() is { } actor) pilots.Board(record, actor);
        return pilots;
    }

    /// <summary>Steers one bruiser that has no record, as in a melee.</summary>
    /// <param name="only">The pilot's only habit, in place of the usual ones.</param>
    public static void Board(Actor actor, Habit? only = null) =>
        actor.GameObject.Add<Pilot>(pilot => pilot.Board(new Pilots(0), actor, 0, GameModeEnum.Melee, Dice.Shared, only));

    /// <summary>Bruisers that come from now on get no pilot.</summary>
    public void Dispose()
    {
        GameMode.OnBruiserSpawned -= Board;
        GameManagerNew.OnRoundStart -= OnRoundStart;
    }

    void OnRoundStart() => Begin = Math.Min(Begin, Clock.Now + handsOff);

    void Board(NetBruiser record, Actor actor)
    {
        if (actor.Get<Pilot>() != null || record.playerType != NetPlayer.PlayerType.Player) return;
        var mode = KZNetUtils.GetCurrentMode();
        actor.GameObject.Add<Pilot>(pilot => pilot.Board(this, actor, record.ControllerId, mode, Dice.Own($"pilot {lives++}")));
    }
}
