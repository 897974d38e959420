/*
 * Draws the chosen pictures of Gallery into a folder, with the engine running offscreen. Options
 * and folder are checked first, so a wrong call ends with code 2 before the engine starts.
 */
using KZ.App;
using KZ.Art;

var folder = Option("--to") ?? "content/files";
var (stage, only) = (Option("--stage"), Option("--only"));
// A stage wins over --only. The closing dot keeps a key from matching longer ones: "dock." is not
// found in "docks.jpg".
var wanted = stage is null ? only : $"art/stages/{stage}.";
var jobs = Gallery.All().Where(job => wanted is null || job.File.Contains(wanted, StringComparison.OrdinalIgnoreCase)).ToList();
if (jobs.Count == 0 || !Directory.Exists(folder))
{
    Console.Error.WriteLine("Run this in the repository's root. Options: --stage KEY, --only PART-OF-A-PATH, --to FOLDER. It draws:");
    foreach (var job in Gallery.All()) Console.Error.WriteLine("  " + job.File);
    return 2;
}

// Nobody's own settings should show in the pictures.
var user = Directory.CreateTempSubdirectory("kerfuffle-art");
Engine.Start(GameStart.WithoutMenu("-userfolder", user.FullName) with { Offscreen = true, Width = 160, Height = 90 });
Window.Paused = true;
Studio.Await(static () => GameStart.Done);
// SelectMany is lazy: each job is drawn just before its files are written, so a failure leaves the
// earlier files replaced.
foreach (var (file, sheet) in jobs.SelectMany(static job => job.Draw()))
{
    var bytes = Path.GetExtension(file) switch
    {
        ".jpg" => sheet.ToPicture().ToJpeg(88),
        ".ico" => IconFile.Write(sheet),
        _ => SmallPng.Write(sheet.ToPicture()),
    };
    Files.Replace(Path.Combine(folder, file), bytes);
    Console.WriteLine($"{file,-36} {bytes.Length / 1024,4} KB");
}
var result = Engine.Close();
user.Delete(recursive: true);
return result;

// Null if the option is missing or is the last argument, with no value behind it.
string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
