/*
 * Draws a contact sheet of the written sounds, so that they can be compared by eye. Draw picks the
 * grid and hands each sound to Cell, which writes the figures and then works through the cell one
 * pixel column at a time, first the wave, then the spectrum below it. Both paint through Canvas,
 * whose coordinates run down from the top left, and which becomes an image only in Save.
 */
using StbTrueTypeSharp;
using Toybox;

namespace KZ.Sounds;

/// <summary>A picture of all sounds: each with its wave, its frequencies over time, length and peak.</summary>
static unsafe class Sheet
{
    /// <summary>Few sounds are drawn large.</summary>
    public static void Draw(List<(string Name, float[] Samples, int Rate)> sounds, string path)
    {
        // 8 sounds give 2 columns with cells of 950 by 280 pixels; 40 or more give 10 columns with
        // cells of 190 by 128.
        var columns = Math.Clamp(sounds.Count / 4, 2, 10);
        int width = 1900 / columns, height = 90 + 380 / columns;
        // Adding columns - 1 rounds the number of rows up, so a last row that is not full still
        // has room.
        var sheet = new Canvas(columns * width, (sounds.Count + columns - 1) / columns * height);
        for (var i = 0; i < sounds.Count; i++) Cell(sheet, i % columns * width, i / columns * height, width - 8, height, sounds[i]);
        sheet.Save(path);
    }

    static void Cell(Canvas sheet, int left, int top, int width, int height, (string Name, float[] Samples, int Rate) sound)
    {
        var (name, samples, rate) = sound;
        var wave = height / 4;
        sheet.Write(left + 2, top + 2, name, 230, 230, 240);
        // Max throws on an empty array, so a sound needs at least one sample.
        var figures = $"{samples.Length / (float)rate:0.00} s  {samples.Max(MathF.Abs):0.00}  {Loudness.Of(samples, rate):0} dB";
        sheet.Write(left + 2, top + 14, figures, 150, 160, 180);
        for (var x = 0; x < width; x++)
        {
            // The product is taken as long, since a tune of some minutes would overflow an int. A
            // sound with fewer samples than pixels still gets one sample for each column.
            int from = (int)((long)x * samples.Length / width), to = Math.Max(from + 1, (int)((x + 1L) * samples.Length / width));
            float least = 0, most = 0;
            for (var i = from; i < to && i < samples.Length; i++)
            {
                least = Math.Min(least, samples[i]);
                most = Math.Max(most, samples[i]);
            }
            // Rows count downwards, so the highest sample gives the topmost pixel. Since both
            // extremes start from 0, the bar always touches the middle line, and silence draws a
            // thin line.
            for (var y = (int)(-most * wave / 2); y <= -least * wave / 2; y++) sheet.Set(left + x, top + 28 + wave / 2 + y, 255, 190, 90);

            // Frequencies from 60 Hz to 10 kHz, an equal height for each octave.
            var bands = height - wave - 36;
            // A fiftieth of a second, centred on the column's first sample; what falls outside the
            // sound counts as silence.
            var window = rate / 50;
            for (var band = 0; band < bands; band++)
            {
                var hertz = 60 * MathF.Pow(10000 / 60f, band / (float)bands);
                float re = 0, im = 0;
                for (var i = 0; i < window; i++)
                {
                    var at = from + i - window / 2;
                    if (at < 0 || at >= samples.Length) continue;
                    // Fades the window in and out, so that its cut edges don't smear over the
                    // other frequencies.
                    var shape = 0.5f - 0.5f * MathF.Cos(MathF.Tau * i / window);
                    var (sin, cos) = MathF.SinCos(MathF.Tau * hertz * at / rate);
                    re += samples[at] * shape * cos;
                    im += samples[at] * shape * sin;
                }
                // A steady sine of amplitude A sums to about A * window / 4, so 0.5 already gives
                // full brightness. The scale spans 2.2 powers of ten, or 44 dB, below that; the
                // tiny addend keeps the logarithm finite in silence.
                var level = Math.Clamp(1 + MathF.Log10(MathF.Sqrt(re * re + im * im) / (window / 8f) + 1e-5f) / 2.2f, 0, 1);
                var (red, green, blue) = (level * 255, level * level * 220, 40 + 120 * level * (1 - level));
                // Low frequencies lie at the bottom. The colours stay within a byte: from dark
                // blue (0, 0, 40) to yellow (255, 220, 40).
                sheet.Set(left + x, top + height - 4 - band, (byte)red, (byte)green, (byte)blue);
            }
        }
    }

    sealed class Canvas(int width, int height)
    {
        readonly byte[] pixels = new byte[width * height * 4];
        /// <summary>
        /// The font must lie beside the program, or making the canvas throws.
        /// </summary>
        readonly StbTrueType.stbtt_fontinfo font = StbTrueType.CreateFont(
            File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "Fredoka_600SemiBold.ttf")), 0);

        public void Set(int x, int y, byte red, byte green, byte blue)
        {
            // Text too long for the sheet is cut off here; inside the sheet it runs on into the
            // next cell.
            if (x < 0 || y < 0 || x >= width || y >= height) return;
            // Rows are stored from the bottom up, four bytes a pixel.
            var at = ((height - 1 - y) * width + x) * 4;
            pixels[at] = red;
            pixels[at + 1] = green;
            pixels[at + 2] = blue;
        }

        public void Write(int x, int y, string text, byte red, byte green, byte blue)
        {
            var scale = StbTrueType.stbtt_ScaleForMappingEmToPixels(font, 12);
            foreach (var letter in text)
            {
                int w, h, left, top, advance, bearing;
                var bitmap = StbTrueType.stbtt_GetCodepointBitmap(font, scale, scale, letter, &w, &h, &left, &top);
                for (var i = 0; i < w * h; i++)
                {
                    // Faint edges are skipped and the rest is darkened by its coverage, not
                    // blended with what lies beneath.
                    var ink = bitmap[i];
                    if (ink <= 60) continue;
                    // The baseline is 10 pixels below y, and top is counted from there, negative
                    // for what rises above it.
                    Set(x + left + i % w, y + 10 + top + i / w, (byte)(red * ink / 255), (byte)(green * ink / 255), (byte)(blue * ink / 255));
                }
                // The bitmap is unmanaged memory, which the garbage collector doesn't free.
                StbTrueType.stbtt_FreeBitmap(bitmap, null);
                StbTrueType.stbtt_GetCodepointHMetrics(font, letter, &advance, &bearing);
                x += (int)MathF.Round(advance * scale);
            }
        }

        public void Save(string path)
        {
            // Set leaves the alpha byte at 0, so without this the picture would be transparent.
            for (var i = 3; i < pixels.Length; i += 4) pixels[i] = 255;
            new Picture(width, height, pixels).Save(path);
        }
    }
}
