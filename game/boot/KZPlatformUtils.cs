using Voriz;

namespace KZ.Platform;

/// <summary>What the game asks of its players' platforms.</summary>
public static class KZPlatformUtils
{
    /// <summary>Does nothing: no platform of this game has an online state.</summary>
    public static void ClearOnlineState() { }

    /// <summary>Sends nothing: no platform of this game keeps achievements.</summary>
    public static void ServerSendAchievements(string achievement, Actor actor) { }
}
