namespace KZ.Show;

/// <summary>Pictures of a motion on one sheet, four in a row: what looks right in one picture may look wrong in the next.</summary>
public sealed class FilmStrip
{
    const int Columns = 4;

    readonly List<Picture> frames = [];

    public void Add(Picture frame) => frames.Add(frame);

    public void Save(string file)
    {
        if (frames.Count == 0) return;
        var (width, height) = (frames[0].Width, frames[0].Height);
        var columns = Math.Min(frames.Count, Columns);
        var rows = (frames.Count + columns - 1) / columns;
        var sheet = new byte[columns * width * rows * height * 4];
        for (var i = 0; i < frames.Count; i++)
        {
            // Pictures begin at the bottom, the strip at the top.
            var (left, bottom) = (i % columns * width, (rows - 1 - i / columns) * height);
            for (var y = 0; y < height; y++)
                Array.Copy(frames[i].Pixels, y * width * 4, sheet, ((bottom + y) * columns * width + left) * 4, width * 4);
        }
        new Picture(columns * width, rows * height, sheet).Save(file);
    }
}
