namespace KZ.Show;

/// <summary>Pictures of a motion on one sheet, four in a row: what looks right in one picture may look wrong in the next.</summary>
public sealed class FilmStrip
{
    const int Columns = 4;

    readonly List<Picture> frames = [];

    public void Add(Picture frame) => frames.Add(frame);

    public void Save(string file)
    {
        if (frames.Count > 0) Picture.Sheet(frames, Columns).Save(file);
    }
}
