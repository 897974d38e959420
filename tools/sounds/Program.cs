using KZ.Sounds;

// Writes every sound below the folder that is named, and with --sheet FILE a picture of them, or of those with a text in their names.
// With --music it writes the tunes and ambiences instead, to be listened to: the game renders its own.
if (args.Length == 0)
{
    Console.WriteLine("Options: FOLDER [--music] [--sheet FILE [TEXT]]");
    return 2;
}

var written = new List<(string Name, float[] Samples, int Rate)>();
var bytes = 0;
// Every class of this tool that has a list of recipes named All is found by itself.
var effects = typeof(Recipe).Assembly.GetTypes().Where(static type => type != typeof(Music)).OrderBy(static type => type.Name)
    .SelectMany(static type => type.GetProperty("All")?.GetValue(null) as IEnumerable<Recipe> ?? []);
foreach (var recipe in args.Contains("--music") ? Music.All : effects)
    foreach (var (file, samples) in recipe.All())
    {
        bytes += WaveFile.Write(Path.Combine(args[0], file + ".wav"), samples, recipe.Rate, recipe.Packed);
        written.Add((file, samples, recipe.Rate));
    }
Console.WriteLine($"{written.Count} sounds, {bytes / 1e6:0.0} MB");

if (Array.IndexOf(args, "--sheet") is > 0 and var at && at + 1 < args.Length)
    Sheet.Draw(at + 2 < args.Length ? written.FindAll(sound => sound.Name.Contains(args[at + 2])) : written, args[at + 1]);
return 0;
