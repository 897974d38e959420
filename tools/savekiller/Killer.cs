using System.Diagnostics;

namespace KZ.SaveKiller;

/// <summary>The result: how many saves the game had finished, and what was wrong after its deaths.</summary>
public sealed record KillResult(int Saves, IReadOnlyList<string> Faults);

/// <summary>Kills the game while it saves, again and again, and looks at the files each time.</summary>
public static class Killer
{
    public static KillResult Run(int kills)
    {
        var folder = Directory.CreateTempSubdirectory("savekiller-").FullName;
        var random = new Random(1);
        var faults = new List<string>();
        int reported = 0, written = 0, saves = 0;
        var waiting = new Queue<Process>();
        for (var kill = 1; kill <= kills && faults.Count < 20; kill++)
        {
            while (waiting.Count < 3) waiting.Enqueue(StartVictim(folder));
            using var victim = waiting.Dequeue();
            victim.StandardOutput.ReadLine();
            victim.StandardInput.WriteLine(written);

            // The time to live counts from the first finished save, so that the game dies while it writes the next ones.
            var first = victim.StandardOutput.ReadLine();
            Thread.Sleep(random.Next(1, 61));
            victim.Kill();
            var reports = (first + "\n" + victim.StandardOutput.ReadToEnd()).Split('\n', StringSplitOptions.RemoveEmptyEntries);
            victim.WaitForExit();
            saves += reports.Length;
            if (reports.Length > 0) reported = int.Parse(reports[^1]);
            written = Check(Path.Combine(folder, "Saves"), reported, $"kill {kill}", faults);
        }
        foreach (var victim in waiting)
        {
            victim.Kill();
            victim.WaitForExit();
            victim.Dispose();
        }
        Directory.Delete(folder, recursive: true);
        return new KillResult(saves, faults);
    }

    /// <summary>Gives the newest state that any file holds.</summary>
    static int Check(string folder, int reported, string when, List<string> faults)
    {
        var newest = reported;
        foreach (var name in SavedState.Names)
        {
            var state = SavedState.Read(folder, name);
            if (state is null) faults.Add($"{when}: {name} is broken");
            else if (state < reported) faults.Add($"{when}: {name} holds {state}, but {reported} was reported");
            newest = Math.Max(newest, state ?? 0);
        }
        var others = Directory.GetFiles(folder).Length - SavedState.Names.Length;
        if (others > 1) faults.Add($"{when}: {others} leftovers");
        return newest;
    }

    static Process StartVictim(string folder) =>
        Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "SaveKiller.dll"), "--victim", folder])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
        })!;
}
