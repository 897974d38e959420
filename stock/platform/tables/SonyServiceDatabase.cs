/*
 * Keeps a list of label sets, one per sales region, and the index of the region in use. Regions
 * are found by exact, case-sensitive name through IndexOf, which the activating, adding and
 * removing methods share. An index of -1 means that no region matches.
 */
namespace LV.CorePlatform.Utils.Data;

/// <summary>A console's service labels for each sales region.</summary>
public sealed class SonyServiceDatabase : Asset
{
    public sealed class PS4StorageInfo(string region)
    {
        public string region = region;
        /// <summary>
        /// Labels start at -1 and are not filled in by the constructor, which takes just the region
        /// name.
        /// </summary>
        public int Matching2 = -1, sessionInvitation = -1, Presence = -1, NpService = -1;
    }

    public bool onlineEnabled = true, dynamicUsers = true;
    public readonly List<PS4StorageInfo> Labels = [];
    public int activeRegion = -1;

    /// <summary>Gives nothing.</summary>
    public static SonyServiceDatabase? GetSonyServiceInfo(string? databaseLocation = null) => null;

    /// <summary>Only reports a table that is missing.</summary>
    public static void ApplySonyServiceInfo(string? databaseLocation = null)
    {
        // Null and the empty string both select the default location.
        var key = string.IsNullOrEmpty(databaseLocation) ? "Platform/SonyService" : databaseLocation;
        if (BuiltIn.Get<SonyServiceDatabase>(key) == null) Debug.LogError("[SSD] Failed to load service database | Location: {0}", key);
    }

    /// <summary>
    /// An unknown region sets activeRegion to -1 instead of keeping the previous one.
    /// </summary>
    public void ActivatePS4(string region) => activeRegion = IndexOf(region);

    /// <summary>Adds the region when it is new.</summary>
    public int GetRegionIndex(string region)
    {
        if (IndexOf(region) < 0) Labels.Add(new PS4StorageInfo(region));
        // The second search finds an entry just added at the end: with two other regions listed, a
        // new one gives 2.
        return IndexOf(region);
    }

    public void RemoveRegion(string region)
    {
        if (IndexOf(region) is >= 0 and var index) Labels.RemoveAt(index);
    }

    /// <summary>Does nothing.</summary>
    public void ApplyRegionInfo() { }

    int IndexOf(string region) => Labels.FindIndex(label => label.region == region);
}
