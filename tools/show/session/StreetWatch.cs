using KZ.Stages.Street;

namespace KZ.Show;

/// <summary>The state of the street's machinery that the relay carries, as this machine sees it.</summary>
public static class StreetWatch
{
    public static string State() => string.Join(", ", [
        .. Find.All<KZPuertaGaraje>().OrderBy(static door => door.Transform.Position.X).Select(static door =>
            $"door {door.Transform.Position.Y:0.0} with {door.GetAllInChildren<Collider>().Count(static slat => slat.Enabled)} slats"),
        .. Find.All<KZCamionTrafico>().OrderBy(static truck => truck.idRed).Select(static truck =>
            $"truck {truck.idRed} at {truck.Transform.Position.X:0.0} facing {truck.Transform.Forward.X:0.0}"),
    ]);
}
