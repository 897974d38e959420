/*
 * Registers a stage made of the chosen stations, enters one pilot for each, and keeps a bait at
 * each. Launch builds the row, while the coroutine from Build aims the camera, waits for the round
 * and then hands out actors. Both take the stations from Chosen, whose steady order keeps the
 * indices in step.
 */
using KZ.Content;
using KZ.Game;
using Voriz;

namespace KZ.Show;

/// <summary>Every critter at a station of its own, with a bruiser who is put back there whenever it has been taken.</summary>
public sealed class CrittersScene : GameScene
{
    public override string Name => "critters";
    public override string Shows => $"critters and their bait; --station {string.Join('|', CritterStation.All.Select(static one => one.Name))}";
    public override string Stage => CritterStation.Key;
    public override bool Ready => GameManagerNew.Instance.Live()?.CurrentState == GameManagerNew.GameState.Active;

    /// <summary>
    /// Without the option a name is compared with itself, so all pass; an unknown name leaves none.
    /// </summary>
    static List<CritterStation> Chosen => [.. CritterStation.All.Where(static one => (Given("--station") ?? one.Name) == one.Name)];

    public override void Build() => new GameObject("Baits").Transform.Run(Lure(Chosen));

    protected override void Launch(string stage)
    {
        CritterStation.Register(Chosen);
        LocalGame.EnterMany(Chosen.Count);
        base.Launch(stage);
    }

    IEnumerator<Wait> Lure(List<CritterStation> stations)
    {
        yield return Wait.NextFrame;
        // Two stations put the camera 37.4 m back and 16.8 m up.
        if (stations is [var only]) Look(only.View.From, only.View.At, 36);
        else Look(new Vector3(0, 0.45f, -1) * CritterStation.Apart * stations.Count * 0.85f, default, 36);
        yield return Wait.Until(() => Ready);
        CritterStation.ClearAway();
        for (var baits = new Actor?[stations.Count]; ;)
        {
            foreach (var actor in Actor.CachedActors.Where(static actor => actor.initialized).Except(baits))
            {
                // With slots 0 and 2 filled, a newcomer gets station 1. An index of -1 means no
                // slot is free, and the rest wait.
                if (Array.FindIndex(baits, static bait => bait == null) is not (>= 0 and var free)) break;
                (baits[free] = actor)!.Put(CritterStation.Middle(free, stations.Count) + stations[free].Bait, -Vector3.UnitZ);
            }
            yield return 0.5f;
        }
    }
}
