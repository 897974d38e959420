using KZ.Stages.Train;

namespace KZ.Show;

/// <summary>On a guest on the circus train: tells each change of the line, and each time that a seam opens or the line jumps.</summary>
public sealed class TrackWatch : Component
{
    string told = "";
    (TrackMover? Piece, float Z) watched;
    double settled;

    /// <summary>The active track pieces, the sideways offset of the last one, and the number of visible cars.</summary>
    public static string State => Find.First<TrackPool>().Live() is not { activeTrack.Count: > 0 } line ? ""
        : $"line {string.Join(' ', line.activeTrack.Select(static piece => $"{piece.SyncTag}:{piece.Kind}:{piece.ShownProps}"))}"
            + $" to {(int)MathF.Round(line.LastTrack!.Transform.Position.X)} with {Find.All<TrainCar>().Count(static car => car.GameObject.Active)} cars";

    /// <summary>The widest gap or overlap between two pieces.</summary>
    public static float WorstSeam(TrackPool line) => line.activeTrack.Zip(line.activeTrack.Skip(1),
        static (one, next) => Vector3.Distance(one.Transform.Position + one.trackSectionOffset, next.Transform.Position)).DefaultIfEmpty().Max();

    internal static void Begin()
    {
        if (Scenes.Active.Name == Content.CircusTrain.Key && Find.First<TrackWatch>() == null) new GameObject("Watch").Add<TrackWatch>();
    }

    protected override void OnStarted() => settled = Clock.Now + 1.5;

    protected override void OnLateFrame()
    {
        if (Find.First<TrackPool>().Live() is not { activeTrack.Count: > 2 } line) return;
        if (State != told) Guest.Tell(told = State);
        if (Clock.Now > settled)
        {
            if (WorstSeam(line) > 0.01f) Guest.Tell($"fault: a seam of {WorstSeam(line)}");
            if (watched.Piece != null && watched.Z - watched.Piece.Transform.Position.Z is < -1 or > 5) Guest.Tell("fault: a jump");
        }
        watched = (line.activeTrack[2], line.activeTrack[2].Transform.Position.Z);
    }
}
