/*
 * Runs one show scene in one of three ways. Without "--picture" or "--led" it opens a window and
 * runs until closed; with "--picture" it steps a fixed clock and saves one or more shots; with
 * "--led" another process sets the time through standard input. In each case the scene is first
 * stepped until it is ready.
 */
using System.Globalization;
using KZ.App;
using KZ.Show;
using KZ.Tour;

if (args.Length == 0 || args[0] == "--list")
{
    foreach (var known in ShowScene.All) Console.WriteLine($"{known.Name,-20} {known.Shows}");
    Console.WriteLine("Options: --picture FILE (offscreen, to a PNG), --after SECONDS, --size WIDTHxHEIGHT, --frames COUNT (a film strip), --every SECONDS");
    return 0;
}

var scene = ShowScene.All.FirstOrDefault(known => known.Name == args[0]);
if (scene is null)
{
    Console.Error.WriteLine($"There is no show scene \"{args[0]}\"; --list names them.");
    return 2;
}

var picture = Option("--picture");
var size = (Option("--size") ?? "1280x720").Split('x');
// The invariant culture keeps "2.5" the same number on machines that write a decimal comma.
if (size.Length != 2 || !int.TryParse(size[0], out var width) || !int.TryParse(size[1], out var height)
    || !double.TryParse(Option("--after") ?? "0.1", CultureInfo.InvariantCulture, out var seconds)
    || !double.TryParse(Option("--every") ?? "0.1", CultureInfo.InvariantCulture, out var gap)
    || !int.TryParse(Option("--frames") ?? "1", out var shots))
{
    Console.Error.WriteLine("Use --size 1280x720, --after 2.5 and --frames 12.");
    return 2;
}

// Among the player's own files it would leave a folder for each scene.
if (!args.Contains("-userfolder")) args = [.. args, "-userfolder", Path.Combine(AppContext.BaseDirectory, "user", scene.Name)];
try
{
    Engine.Start(scene.Options(args) with
    {
        Title = $"Kerfuffle Zoo: {scene.Name}",
        Offscreen = picture is not null,
        Width = width,
        Height = height,
    });
}
catch (StartException reason)
{
    Console.Error.WriteLine(reason.Message);
    return 2;
}
if (picture is null && !args.Contains("--led"))
{
    // The loading before the scene is stepped through without a picture.
    Window.Paused = true;
    GameStart.StepUntil(() => scene.Ready, scene.Patience);
    Window.Paused = false;
    return Engine.Run();
}

// The log is hooked up before the loading, so that the leading process gets those lines too.
if (args.Contains("--led")) Log.Written += static line => LedProcess.PassOn(line, Console.Out);
Window.Paused = true;
if (!GameStart.StepUntil(() => scene.Ready, scene.Patience))
{
    Console.Error.WriteLine($"The show scene \"{scene.Name}\" did not begin.");
    Engine.Quit(1);
    return Engine.Close();
}
if (picture is null) return Led();

var strip = new FilmStrip();
for (; shots > 0; shots--)
{
    // Frames between two pictures are stepped through undrawn.
    Window.Paused = true;
    // The last frame of each stretch is left for the drawn one below: 2.5 seconds are 150 frames,
    // 149 undrawn and one drawn. At least three frames pass, even for 0 seconds.
    for (var frames = Math.Max((int)(seconds * 60), 3); frames > 1; frames--) Engine.Frame(1 / 60.0);
    Window.Paused = false;
    Engine.Frame(1 / 60.0);
    if (Window.Read() is { } shot) strip.Add(shot);
    // "--after" holds for the first picture only; from then on "--every" sets the distance.
    seconds = gap;
}
strip.Save(picture);
return Engine.Close();

// Another process says when a frame ends and waits until it is done: both live in the same time.
static int Led()
{
    while (Console.ReadLine() is { } time)
    {
        // The line holds a point in time, not a duration, so the step is what is missing until
        // then. A time already past gives a step of 0.
        Engine.Frame(Math.Max(0, double.Parse(time, CultureInfo.InvariantCulture) - Clock.RealNow));
        if (Application.Quitting) break;
        Console.WriteLine(".");
    }
    return Engine.Close();
}

// Gives null when the option is absent or is the last word.
string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
