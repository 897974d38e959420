using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tests.game.costumes;

/// <summary>A costume service on the loopback address. It keeps what is posted, unless it is told what to answer.</summary>
sealed class CostumeService : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly CancellationTokenSource stop = new();
    readonly List<string> costumes = [];

    public CostumeService()
    {
        listener.Start();
        Address = $"http://{listener.LocalEndpoint}/zoo";
        _ = Task.Run(Serve);
    }

    public string Address { get; }

    /// <summary>Method and path of each request, and its costume.</summary>
    public ConcurrentQueue<(string Line, string Costume)> Requests { get; } = [];

    /// <summary>A fixed answer to all requests; with the status 0 the service stays silent.</summary>
    public (int Status, string Body)? Forced { get; set; }

    /// <summary>Runs frames so short that the game's patience outlasts the real exchange.</summary>
    public static void Await(Func<bool> done)
    {
        for (var watch = Stopwatch.StartNew(); !done(); Thread.Yield())
        {
            Assert.True(watch.Elapsed.TotalSeconds < 20, "The service was not heard from.");
            Engine.Frame(1e-6);
        }
    }

    public static string Record(string id, string code, string data) => $$"""{"id":"{{id}}","code":"{{code}}","data":"{{data}}","timestamp":17}""";

    public void Dispose()
    {
        stop.Cancel();
        listener.Dispose();
    }

    async Task Serve()
    {
        while (true)
        {
            using var client = await listener.AcceptTcpClientAsync(stop.Token);
            var reader = new StreamReader(client.GetStream());
            var line = (await reader.ReadLineAsync())!.Replace(" HTTP/1.1", "");
            var form = Array.Empty<char>();
            while (await reader.ReadLineAsync() is { Length: > 0 } header)
                if (header.Split(": ") is ["Content-Length", var length]) form = new char[int.Parse(length)];
            if (form.Length > 0) await reader.ReadBlockAsync(form);
            var costume = WebUtility.UrlDecode(new string(form).Replace("costume_data=", ""));
            Requests.Enqueue((line, costume));

            var (status, body) = Forced ?? Answer(line, costume);
            if (status == 0) await Task.Delay(Timeout.Infinite, stop.Token);
            await client.GetStream().WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {status} X\r\nLocation: /\r\nConnection: close\r\n\r\n{body}"));
        }
    }

    // The costume number n has the id "id/n" and the code "coden".
    (int, string) Answer(string line, string costume)
    {
        if (line == "POST /zoo/new_costume_post") costumes.Add(costume);
        var number = char.IsDigit(line[^1]) ? line[^1] - '0' : costumes.Count;
        if (number > costumes.Count) return (404, "");
        if (costume != "") costumes[number - 1] = costume;
        return (200, Record($"id/{number}", $"code{number}", costumes[number - 1]));
    }
}
