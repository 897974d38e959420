using KZ.Camara;
using Voriz;

namespace KZ.Content;

/// <summary>Moves the spot that the camera keeps in view along with the living bruisers, since the town is wide.</summary>
/// <remarks>In free mode only the players of this machine count, and a driver sees more of the road.</remarks>
sealed class TownCameraFocus : Component
{
    /// <summary>The radius in metres round a driven lorry that is kept in view.</summary>
    const float Road = 6.5f;

    CMTargetObject road = null!;

    public static void Add(Stage stage, Piece lorry)
    {
        var middle = stage.Group("Sightseeing", stage.Middle);
        stage.MiddleRidesOn(middle);
        var road = lorry.Group("Road in view").Add<CMTargetObject>(static shown =>
        {
            shown.UpdateTarget = false;
            shown.nonhumanWeighting = 1;
            shown.nonhumanRadius = Road;
            shown._onlyEnabled = true;
            shown.Enabled = false;
        });
        middle.Add<TownCameraFocus>(made => made.road = road);
    }

    protected override void OnFrame()
    {
        var free = KZCamarasInteriores.Instancia.Live() is { ModoLibre: true };
        var sum = Vector3.Zero;
        var count = 0;
        var drives = false;
        foreach (var player in free && Actor.LocalPlayers.Count > 0 ? Actor.LocalPlayers : Actor.CachedActors)
        {
            if (player.IsAI || player.actorState == Actor.ActorState.Dead) continue;
            sum += player.GetTrackingTransform().Position;
            count++;
            drives |= free && player.actorState == Actor.ActorState.Drive;
        }
        road.Enabled = drives;
        // The spot stays on the mat when bruisers fall off.
        if (count > 0)
            Transform.Position = Vector3.Clamp(sum / count, new(-TownMat.Side, 0, TownMat.Near), new(TownMat.Side, 0, TownMat.Far));
    }
}
