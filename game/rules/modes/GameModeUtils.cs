using KZ.Networking.Messaging.Messages;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils.Spawn;
using Skein.Messaging;
using Skein.Utils;
using Wire;
using static KZ.Networking.Messaging.MessageCodes;

namespace KZ.Game;

/// <summary>Server-side helpers that modes share: leading crews, messages to all clients, spawn points and respawns.</summary>
public static partial class GameModeUtils
{
    /// <summary>All crews that share the highest map score; null without a session.</summary>
    public static List<NetCrew>? HighestMapScore()
    {
        if (NetUtils.Model == null) return null;
        var crews = NetUtils.Model.GetCollection<NetCrew>(KZModelKeys.NET_CREWS) ?? [];
        return crews.FindAll(crew => crews.TrueForAll(other => other.CrewMapScore <= crew.CrewMapScore));
    }

    /// <summary>Shows a text on every screen for three seconds, at an offset from the middle in canvas units.</summary>
    public static void SendMessage(string text, float x, float y, Colour colour) =>
        Broadcast(NET_SERVER_TEXT_MESSAGE, new NetServerMessage(text, 3) { fadeTime = 1, colour = colour, offSet = new Vector3(x, y, 0) });

    /// <summary>Sends to every client, the host's own included.</summary>
    public static void Broadcast(short code, MessageBase message) => NetMessenger.SendAsServer(code, message, sendToSelf: true);

    /// <summary>The parameters for a spawn point of a type that is open to a crew.</summary>
    public static SpawnParams PointsOf(KZSpawnPoint.SpawnPointTypes type, int crewId)
    {
        var needs = new SpawnParams();
        needs.AddParam(new SpawnParam<KZSpawnPoint.SpawnPointTypes>(PARAMKEYS.KZ_SPAWNPARAM_TYPE, type));
        needs.AddParam(new SpawnParam<int>(PARAMKEYS.KZ_SPAWNPARAM_TEAM, crewId));
        return needs;
    }

    /// <summary>Unlocks spawn points, and clears the list.</summary>
    public static void Unlock(List<SkeinSpawnPosition> points)
    {
        foreach (var point in points)
            if (point != null) point.Locked = false;
        points.Clear();
    }
}
