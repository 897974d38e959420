/*
 * Pairs the path of each picture with the function that draws it. Nothing is drawn while the list
 * is built, so a caller can filter or print the paths cheaply and call Draw on just the jobs it
 * wants.
 */
namespace KZ.Art;

/// <summary>All pictures that the tool draws.</summary>
static class Gallery
{
    /// <summary>A picture job: the file that names it, and all files that it draws.</summary>
    public sealed record Job(string File, Func<(string File, Sheet Sheet)[]> Draw);

    public static IEnumerable<Job> All() =>
    [
        .. Pictograms.Names.Select(static name => One(Artwork.Pictogram(name), () => Pictograms.Draw(name))),
        One(Artwork.Controls, ControlsPicture.Draw),
        One(Artwork.TouchControls, ControlsPicture.DrawTouch),
        .. ControlMaps.All.Select(static map => One(Artwork.ControlMap(map.Device), () => ControlsPicture.DrawMap(map.Device))),
        One(Artwork.BlueNoise, BlueNoise.Draw),
        One(Artwork.Logos[0], Logos.ToyBox),
        One(Artwork.Logos[1], Logos.Words),
        One(Artwork.Face, SmallThings.Face),
        new(Artwork.Icon, static () =>
        {
            // Drawn once and returned under two paths, the second with the extension ico. The job
            // itself is known only by the first path, so a filter has to match that one.
            var icon = SmallThings.Icon();
            return [(Artwork.Icon, icon), (Path.ChangeExtension(Artwork.Icon, "ico"), icon)];
        }),
        One(Artwork.Cursor, SmallThings.Mitten),
        One(Artwork.SaveIcon, SmallThings.Key),
        One(Artwork.Bar, SmallThings.Blocks),
        One(Artwork.Pattern, SmallThings.Pattern),
        .. Artwork.Places.Select(static stage => new Job(Artwork.Background(stage.Key), () => StagePictures.Draw(stage))),
    ];

    /// <summary>
    /// The call to draw sits inside the lambda, which delays it until the job runs.
    /// </summary>
    static Job One(string file, Func<Sheet> draw) => new(file, () => [(file, draw())]);
}
