using KZ.Camara;
using Voriz;

namespace KZ.Content;

/// <summary>In free mode the spot that the camera keeps in view goes along with this machine's players, and a driver sees the road.</summary>
/// <remarks>That mode frames so tightly that a spot left in the middle of the town would push a lone player to the picture's edge.</remarks>
sealed class Sightseeing : Component
{
    /// <summary>Metres round a driven lorry that are kept in view.</summary>
    const float Road = 6.5f;

    CMTargetObject road = null!;

    public static void Add(Stage stage, Piece lorry)
    {
        var middle = stage.Group("Sightseeing", stage.Middle);
        stage.MiddleRidesOn(middle);
        var road = lorry.Group("Road in view").Add<CMTargetObject>(static shown =>
            (shown.UpdateTarget, shown.nonhumanWeighting, shown.nonhumanRadius, shown._onlyEnabled, shown.Enabled) =
                (false, 1, Road, true, false));
        middle.Add<Sightseeing>(made => made.road = road);
    }

    protected override void OnFrame()
    {
        if (KZCamarasInteriores.Instancia.Live() is not { ModoLibre: true, Objetivos: var players }) return;
        var (sum, count, drives) = (Vector3.Zero, 0, false);
        for (var i = 0; i < players.Count; i++)
        {
            if (players[i] == null) continue;
            (sum, count) = (sum + players[i].Position, count + 1);
            drives |= players[i].GetInParents<Actor>().Live() is { actorState: Actor.ActorState.Drive };
        }
        road.Enabled = drives;
        // It stays on the mat when they fall off.
        if (count > 0)
            Transform.Position = Vector3.Clamp(sum / count, new(-TownMat.Side, 0, TownMat.Near), new(TownMat.Side, 0, TownMat.Far));
    }
}
