using KZ.Core;
using KZ.Networking.Components.Server;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Model;
using Skein.Utils;
using Voriz;
using Wire;

namespace KZ.Game;

partial class GameModeUtils
{
    /// <summary>
    /// Respawns bruisers after a delay. Its routines outlive the stage, so a mode must clear the queue when its round ends.
    /// </summary>
    public sealed class RespawnManager
    {
        const float RetrySeconds = 1;

        readonly record struct RespawnElement(NetBruiser Bruiser, Routine Routine);

        readonly List<RespawnElement> _respawnList = [];
        readonly List<SkeinSpawnPosition> _usedSpawns = [];

        /// <summary>The points that respawns have taken; they stay locked until <see cref="FreeSpawnPoints"/>.</summary>
        public IReadOnlyList<SkeinSpawnPosition> UsedSpawns => _usedSpawns;

        public void QueueRespawn(float seconds, NetBruiser bruiser, Func<NetBruiser, SpawnParams> needs, Action<NetBruiser, Actor>? spawned)
        {
            var routine = Global.Instance.ThreadHandler!.Run(RespawnTimer(seconds, bruiser, needs, spawned));
            _respawnList.Add(new RespawnElement(bruiser, routine));
        }

        public void ClearSpawnQueue()
        {
            foreach (var element in _respawnList) element.Routine.Stop();
            _respawnList.Clear();
        }

        public void FreeSpawnPoints() => Unlock(_usedSpawns);

        public bool HasQueued(int crewId) => HasTotalQueued(crewId) > 0;

        public int HasTotalQueued(int crewId)
        {
            var count = 0;
            foreach (var element in _respawnList)
                if (element.Bruiser.CrewId == crewId) count++;
            return count;
        }

        IEnumerator<Wait> RespawnTimer(float seconds, NetBruiser bruiser, Func<NetBruiser, SpawnParams> needs, Action<NetBruiser, Actor>? spawned)
        {
            yield return Wait.NextFrame;
            do yield return Wait.NextFrame;
            while ((seconds -= Clock.Delta) >= 0);

            while (!RespawnPlayer(bruiser, needs, spawned)) yield return RetrySeconds;
            if (_respawnList.FindIndex(element => element.Bruiser == bruiser) is >= 0 and var index) _respawnList.RemoveAt(index);
        }

        /// <summary>Respawns a bruiser. False when no spawn point was free; all are then freed for the next try.</summary>
        bool RespawnPlayer(NetBruiser bruiser, Func<NetBruiser, SpawnParams> needs, Action<NetBruiser, Actor>? spawned)
        {
            if (bruiser.Alive || !NetUtils.GetPlayers<NetBruiser>().Contains(bruiser)) return true;
            var parameters = needs(bruiser);
            if (bruiser.Instance != null) NetworkServer.Destroy(bruiser.Instance);

            // On a busy stage all points may be taken. That is no error, so it is checked before anything can log one.
            SkeinSpawnPosition? point = null;
            var hasRoom = KZServerSpawnManager.GetMatchingPoints(parameters, overrideFree: false, out _).Any();
            var avatar = hasRoom ? KZNetUtils.RespawnPlayer(bruiser, out point, parameters) : null;
            if (avatar == null)
            {
                FreeSpawnPoints();
                // A stage without respawn points answers with its start points, which the start of the round has locked.
                Unlock([.. KZServerSpawnManager.GetMatchingPoints(parameters, overrideFree: true, out _)]);
                return false;
            }
            bruiser.Alive = true;
            NetUtils.Model!.UpdateCollectionItem(NetModelKeys.NET_PLAYERS, bruiser);
            NetworkServer.Spawn(avatar);
            KZNetUtils.SetBruisersCrew(bruiser);
            spawned?.Invoke(bruiser, avatar.Get<Actor>()!);
            if (point != null && !_usedSpawns.Contains(point)) _usedSpawns.Add(point);
            return true;
        }
    }
}
