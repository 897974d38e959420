/*
 * Repairs a received record in place instead of rejecting it: an unusable crew, colour or voice is
 * replaced, and texts and lists are cleaned or cut. The public Correct handles the bruiser and
 * hands its costume to the private overload.
 */
using KZ.Data;
using KZ.Networking.Objects;
using KZ.Networking.Utils;

namespace KZ.Networking.Components.Server;

/// <summary>Sanitises the record of a bruiser from another machine, so that it can be played and passed on.</summary>
static class ForeignBruiser
{
    /// <summary>Limits far above what any costume needs.</summary>
    const int MostArticles = 64, LongestCloudData = 4096;

    public static void Correct(NetBruiser bruiser)
    {
        // The crew must be settled first, because the replacement colours below are looked up by
        // it.
        if (!IsCrew(bruiser.CrewId)) bruiser.CrewId = FirstEmptyCrew();
        if (!IsFinite(bruiser.PrimaryColor) || !IsFinite(bruiser.CostumeColor))
        {
            var pair = ColorCacheHandler.GetColourAtIndex(bruiser.CrewId);
            (bruiser.PrimaryColor, bruiser.CostumeColor) = (pair.PlayerColour, pair.CostumeColour);
        }
        Correct(bruiser.Costume);
    }

    static void Correct(NetCostume costume)
    {
        costume.Name = ForeignText.Clean(costume.Name);
        if (!Enum.IsDefined(costume.Voice)) costume.Voice = default;
        if (costume.NetCostumeArticles.Length > MostArticles) costume.NetCostumeArticles = costume.NetCostumeArticles[..MostArticles];
        var cloud = costume.CloudData;
        cloud.id = ForeignText.Clean(cloud.id);
        cloud.code = ForeignText.Clean(cloud.code);
        cloud.data = ForeignText.Clean(cloud.data, LongestCloudData);
        cloud.timestamp = ForeignText.Clean(cloud.timestamp);
    }

    static bool IsCrew(int id) => id >= 0 && ColorCacheHandler.GetColourAtIndex(id).DatabaseIndex == id;

    /// <summary>
    /// Counts up from 0 to the first crew without bruisers: with crews 0 and 1 occupied, the result
    /// is 2.
    /// </summary>
    static int FirstEmptyCrew()
    {
        var id = 0;
        while (KZNetUtils.GetBruisersInCrew(id).Count > 0) id++;
        return id;
    }

    /// <summary>
    /// One NaN or infinite channel makes the whole sum non-finite, so a single test covers all
    /// four.
    /// </summary>
    static bool IsFinite(Colour colour) => float.IsFinite(colour.R + colour.G + colour.B + colour.A);
}
