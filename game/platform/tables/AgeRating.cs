/*
 * Keeps the age-rating table that AgeRatingSetup loads, until ResetStatics drops it.
 */
using LV.CorePlatform.Utils.Data;

namespace LV.CorePlatform.Utils;

/// <summary>Access to the game's age ratings.</summary>
public static class AgeRating
{
    /// <summary>
    /// The board lookups in this class are static and need no loaded table.
    /// </summary>
    static PlatformAgeRatingDatabase? _ratingInfomation;

    public static void AgeRatingSetup(string? databaseLocation = null) =>
        Random.LoadTable(databaseLocation, "Platform/AgeRatingData", ref _ratingInfomation);

    internal static void ResetStatics() => _ratingInfomation = null;
}
