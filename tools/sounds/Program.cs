using KZ.Sounds;

// Writes every sound below the folder that is named, and with --sheet FILE a picture of them, or of those with a text in their names.
if (args.Length == 0)
{
    Console.WriteLine("Options: FOLDER [--sheet FILE [TEXT]]");
    return 2;
}

var written = new List<(string Name, float[] Samples, int Rate)>();
foreach (var recipe in Bodies.All.Concat(Things.All).Concat(Impacts.All).Concat(Kitchen.All).Concat(Lines.All).Concat(Tune.All))
    foreach (var (file, samples) in recipe.All())
    {
        WaveFile.Write(Path.Combine(args[0], file + ".wav"), samples, recipe.Rate);
        written.Add((file, samples, recipe.Rate));
    }
Console.WriteLine($"{written.Count} sounds, {written.Sum(static sound => sound.Samples.Length * 2) / 1e6:0.0} MB");

if (Array.IndexOf(args, "--sheet") is > 0 and var at && at + 1 < args.Length)
    Sheet.Draw(at + 2 < args.Length ? written.FindAll(sound => sound.Name.Contains(args[at + 2])) : written, args[at + 1]);
return 0;
