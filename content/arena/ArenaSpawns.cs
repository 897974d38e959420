using Skein.Components.Server;
using Skein.Objects;
using Skein.Utils;

namespace KZ.Content;

/// <summary>Gives each player the next start point at which nobody stands.</summary>
sealed class ArenaSpawns : NetServerSpawnManager
{
    readonly Collider[] found = new Collider[1];
    int next;

    public override SkeinSpawnPosition? RetrieveSpawnPointForPlayer<T>(T player, SpawnParams? parameters)
    {
        var starts = RetrieveAllSpawnPoints(parameters);
        for (var i = 0; i < starts.Length; i++)
        {
            var start = starts[next++ % starts.Length];
            if (Physics.OverlapSphere(start.Position + Vector3.UnitY, 0.6f, found, Layers.Mask("Actor")) == 0) return start;
        }
        return null;
    }

    public override SkeinSpawnPosition[] RetrieveAllSpawnPoints(SpawnParams? parameters) => [.. Find.All<ArenaStart>()];
}
