using LV.CorePlatform.Utils.Data;

namespace LV.CorePlatform.Utils;

/// <summary>Access to the names of the game's sessions on a platform.</summary>
public static class Network
{
    static PlatformNetworkDatabase? _ratingInfomation;

    public static void NetworkSetup(string? databaseLocation = null) =>
        Random.LoadTable(databaseLocation, "Platform/NetworkData", ref _ratingInfomation);

    internal static void ResetStatics() => _ratingInfomation = null;
}
