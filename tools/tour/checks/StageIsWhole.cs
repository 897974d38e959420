using KZ.Content;
using KZ.Environment.PostProcessing;
using KZ.Game.PlayArea;
using KZ.Networking.Utils.Spawn;

namespace KZ.Tour;

/// <summary>A stage has eight start points, a respawn point, a picture volume, a play area, and a kill volume and a mesh under each point.</summary>
sealed class StageIsWhole : Check
{
    const int Players = 8;

    bool looked;

    public override void Step(Line line)
    {
        if (looked || Scenes.Active.Name != line.Plan.Stage) return;
        looked = true;
        var points = Find.All<KZSpawnPoint>(inactive: true).FindAll(static point => point.SpawnPointType.HasFlag(KZSpawnPoint.SpawnPointTypes.Player));
        var starts = points.Where(static point => point.SpawnPointType.HasFlag(SpawnPoints.Start)).Sum(Room);
        if (starts < Players) Lacks($"{Players - starts} of its {Players} start points");
        if (!points.Exists(static point => point.SpawnPointType.HasFlag(SpawnPoints.Respawn))) Lacks("a respawn point");

        // Without a window no light is built.
        if (!Application.Headless && Find.All<GlobalPostProcessController>().Count != 1) Lacks("its one picture volume");

        var places = points.ConvertAll(static point => point.Transform.Position + Vector3.UnitY);
        if (PlayAreaCache.Areas.Count == 0) Lacks("a play area");
        else LacksAt("a play area around", static place => PlayAreaCache.InPlayArea(place) is null);
        LacksAt("a kill volume under", static place => Ground.KillVolumeBelow(place) == null);
        // Objects of other modes are switched off, with their ground.
        places = [.. points.Where(static point => point.GameObject.Active).Select(static point => point.Transform.Position + Vector3.UnitY)];
        LacksAt("a navigation mesh under", static place => !NavMesh.NearestPoint(place - Vector3.UnitY, 1, out _));

        void Lacks(string what) => line.Fail($"the stage lacks {what}");

        void LacksAt(string what, Predicate<Vector3> misses)
        {
            if (places.FindAll(misses) is [var first, ..] all) Lacks($"{what} {all.Count} of its points, such as {Where(first - Vector3.UnitY)}");
        }
    }

    /// <summary>A circle grows with those who take part.</summary>
    static int Room(KZSpawnPoint point) => point is KZSpawnCircle circle ? circle._maxSize < 0 ? Players : circle._maxSize : point.Size;
}
