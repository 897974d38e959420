using System.Diagnostics;

namespace KZ.Show;

/// <summary>
/// Hosts on a bridge, each in a network namespace, all inside a namespace of their own: nothing gets out, and nothing is left when its
/// processes have ended. The hosts have no default route, and lose a twentieth of what they receive.
/// </summary>
public sealed class MadeUpNetwork : IDisposable
{
    /// <summary>A process of the show scene "lan-machine" on a host of its own, living by the wall clock.</summary>
    public sealed class Machine(int number, int space)
    {
        readonly List<(string Line, TimeSpan At)> told = [];

        public string Address => $"10.77.0.{number}";

        internal int Number => number;
        internal int Space => space;

        public string[] Events
        {
            get
            {
                lock (told) return [.. told.Select(static entry => entry.Line)];
            }
        }

        /// <summary>
        /// Waits until the machine has reported something a number of times, and returns the time of the last report. Throws after the
        /// seconds.
        /// </summary>
        public TimeSpan Await(string what, int times = 1, double seconds = 120)
        {
            lock (told)
            {
                for (var end = Now + TimeSpan.FromSeconds(seconds); Now < end; Monitor.Wait(told, 200))
                    if (told.Where(entry => entry.Line.Contains(what)).Skip(times - 1).ToArray() is [var found, ..]) return found.At;
            }
            throw new TimeoutException($"{Address} has not told \"{what}\" {times} times:\n{string.Join('\n', Events)}");
        }

        internal void Hear(string? line)
        {
            if (line is null || !line.StartsWith("> ") && !line.StartsWith("Error")) return;
            lock (told)
            {
                told.Add((line.TrimStart('>', ' '), Now));
                Monitor.PulseAll(told);
            }
        }
    }

    const string Filter = "nft add table ip loss && nft add chain ip loss in '{ type filter hook input priority 0; }'";

    readonly List<Process> processes = [];
    readonly string folder = Directory.CreateTempSubdirectory("toybox-hosts-").FullName;
    readonly int outer;
    int hosts;

    public MadeUpNetwork()
    {
        outer = Hold("unshare", "-rn");
        Run(outer, "ip link add zoo type bridge && ip link set zoo up");
    }

    /// <summary>The reason why such a network can't be made on this machine, or null.</summary>
    public static string? Obstacle
    {
        get
        {
            const string needs = "It takes Linux with user namespaces, iproute2 and nftables.";
            try
            {
                using var trial = Start("unshare", "-rn", "sh", "-c", $"ip link add zoo type bridge && ip link add plug type veth peer name eth0 && {Filter}");
                trial.WaitForExit();
                return trial.ExitCode == 0 ? null : needs;
            }
            catch (System.ComponentModel.Win32Exception)
            {
                return needs;
            }
        }
    }

    public static TimeSpan Now => Stopwatch.GetElapsedTime(0);

    /// <summary>Plugs a new host in and starts the game on it.</summary>
    /// <param name="deaf">Whether the machine receives no broadcasts.</param>
    public Machine Add(bool deaf, params string[] options)
    {
        var machine = new Machine(++hosts, Hold([.. Enter(outer), "unshare", "-n"]));
        Run(outer, $"ip link add plug{hosts} type veth peer name eth0 netns {machine.Space} && ip link set plug{hosts} master zoo up");
        Run(machine.Space, $"ip link set lo up && ip addr add {machine.Address}/24 brd + dev eth0 && ip link set eth0 up && {Filter} && " +
            "nft add rule ip loss in iifname eth0 numgen random mod 100 '<' 5 drop" + (deaf ? " && nft add rule ip loss in pkttype broadcast drop" : ""));

        var game = Start([
            .. Enter(machine.Space), "timeout", "10m", "dotnet", Path.Combine(AppContext.BaseDirectory, "Show.dll"), "lan-machine", "-headless",
            "-network", "1", "-userfolder", Path.Combine(folder, $"{hosts}"), "-name", $"Host{hosts}", .. options,
        ]);
        processes.Add(game);
        game.OutputDataReceived += (_, line) => machine.Hear(line.Data);
        game.ErrorDataReceived += (_, line) => machine.Hear(line.Data);
        game.BeginOutputReadLine();
        game.BeginErrorReadLine();
        return machine;
    }

    public void PullCable(Machine machine) => Run(outer, $"ip link set plug{machine.Number} nomaster");

    public void Dispose()
    {
        foreach (var process in processes)
        {
            process.Kill(entireProcessTree: true);
            process.WaitForExit();
            process.Dispose();
        }
        Directory.Delete(folder, recursive: true);
    }

    static string[] Enter(int space) => ["nsenter", "-t", $"{space}", "-U", "-n", "--preserve-credentials"];

    static Process Start(params string[] command) => Process.Start(
        new ProcessStartInfo(command[0], command[1..]) { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true })!;

    static void Run(int space, string script)
    {
        using var shell = Start([.. Enter(space), "sh", "-c", script]);
        var complaint = shell.StandardError.ReadToEnd();
        shell.WaitForExit();
        if (shell.ExitCode != 0) throw new InvalidOperationException($"{script}: {complaint}");
    }

    /// <summary>Starts a process that keeps a namespace for as long as this one lives, and gives its id once the namespace is there.</summary>
    int Hold(params string[] command)
    {
        var holder = Start([.. command, "sh", "-c", "echo there; exec cat"]);
        processes.Add(holder);
        return holder.StandardOutput.ReadLine() is not null ? holder.Id : throw new InvalidOperationException(holder.StandardError.ReadToEnd());
    }
}
