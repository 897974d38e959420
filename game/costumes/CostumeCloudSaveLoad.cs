using System.Net;
using System.Text;
using System.Text.Json;
using KZ.Data;
using KZ.Networking.Objects;

namespace Costumes;

/// <summary>The reasons why a costume could not be shared or fetched.</summary>
public enum CloudFailure { None, NoService, UnknownCode, NoConnection, BadAnswer, TooManyShared }

/// <summary>The client of the costume service. No call blocks a frame, and each calls back once, on the main thread.</summary>
public static class CostumeCloudSaveLoad
{
    /// <summary>The service's record of a shared costume. Its id allows to overwrite it, and must not be sent to a peer.</summary>
    public sealed record CostumeCloudData
    {
        public CostumeCloudData() { }

        public CostumeCloudData(NetCostumeCloudData wire)
        {
            id = wire.id;
            code = wire.code;
            data = wire.data;
            timestamp = wire.timestamp;
        }

        public string? id { get; init; } = "";
        public string? code { get; init; } = "";
        public string? data { get; init; } = "";
        public string? timestamp { get; init; } = "";
    }

    /// <summary>The service's record with its costume, or the reason for a failure.</summary>
    public readonly record struct Answer(CloudFailure Failure, CostumeCloudData? Record = null, CostumeSaveEntry? Entry = null);

    public const string AddressOption = "-costumeservice", AddressSetting = @"Costumes\serviceAddress";
    public const int ShortestCode = 4, LongestCode = 16;

    const string NewPath = "new_costume_post";
    const int LongestAnswer = 64 * 1024, LongestId = 128;
    const float TimeoutSeconds = 10;

    /// <summary>The service's address, from the command line or else from the settings; null when neither holds a web address.</summary>
    public static Uri? Address
    {
        get
        {
            var given = CommandLineParser.Instance.GetValueForKey(AddressOption);
            if (string.IsNullOrEmpty(given) && PrefManager.Initialised) given = PrefManager.Read(AddressSetting, "");
            return Uri.TryCreate(given?.TrimEnd('/') + "/", UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
                ? address
                : null;
        }
    }

    public static bool IsCode(string? text) => text is { Length: >= ShortestCode and <= LongestCode } && text.All(char.IsAsciiLetterOrDigit);

    /// <summary>Fetches the costume of a code.</summary>
    public static void Fetch(string code, Action<Answer> answered)
    {
        if (Address is not null && !IsCode(code)) answered(new Answer(CloudFailure.UnknownCode));
        else Call("get_costume/bycode/" + code, null, answered);
    }

    /// <summary>Shares a costume. With an id it replaces the earlier one, if the service still has that.</summary>
    public static void Post(CostumeSaveEntry entry, string? id, Action<Answer> answered)
    {
        var costume = JsonBase64Serialize.Serialize(new CostumeSaveEntry(entry) { CloudData = null });
        if (!IsId(id)) Call(NewPath, costume, answered);
        else Call("update_costume_post/" + Uri.EscapeDataString(id!), costume, answer =>
        {
            if (answer.Failure == CloudFailure.UnknownCode) Call(NewPath, costume, answered);
            else answered(answer);
        });
    }

    // The id becomes part of a path, where dots alone would lead elsewhere.
    static bool IsId(string? id) => id is { Length: <= LongestId } && id.Trim('.').Length > 0;

    static void Call(string path, string? costume, Action<Answer> answered)
    {
        if (Address is { } address && SaveLoad.I != null) SaveLoad.I.Run(Await(new Uri(address, path), costume, answered));
        else answered(new Answer(CloudFailure.NoService));
    }

    static IEnumerator<Wait> Await(Uri target, string? costume, Action<Answer> answered)
    {
        var stop = new CancellationTokenSource();
        var call = Task.Run(() => Exchange(target, costume, stop.Token));
        var end = Clock.RealNow + TimeoutSeconds;
        do yield return Wait.NextFrame;
        while (!call.IsCompleted && Clock.RealNow < end);

        var answer = call.IsCompletedSuccessfully ? call.Result : new Answer(CloudFailure.NoConnection);
        _ = stop.CancelAsync();
        answered(answer);
    }

    static async Task<Answer> Exchange(Uri target, string? costume, CancellationToken stop)
    {
        // Redirects are not followed, because they would reveal the id to another server.
        using var client = new HttpClient(new SocketsHttpHandler { AllowAutoRedirect = false, UseProxy = !target.IsLoopback });
        client.Timeout = TimeSpan.FromSeconds(TimeoutSeconds);
        client.MaxResponseContentBufferSize = LongestAnswer;
        using var request = new HttpRequestMessage(costume is null ? HttpMethod.Get : HttpMethod.Post, target);
        if (costume is not null) request.Content = new FormUrlEncodedContent([new("costume_data", costume)]);
        try
        {
            using var response = await client.SendAsync(request, stop);
            // A new costume has no code yet, so in that case it is the service that was not found.
            if (response.StatusCode == HttpStatusCode.NotFound && !target.AbsolutePath.EndsWith("/" + NewPath, StringComparison.Ordinal))
                return new Answer(CloudFailure.UnknownCode);
            return response.IsSuccessStatusCode
                ? Read(await response.Content.ReadAsByteArrayAsync(stop), needsId: costume is not null)
                : new Answer(CloudFailure.BadAnswer);
        }
        catch (HttpRequestException error)
            when (error.HttpRequestError is HttpRequestError.ConfigurationLimitExceeded or HttpRequestError.InvalidResponse)
        {
            return new Answer(CloudFailure.BadAnswer);
        }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException or IOException)
        {
            return new Answer(CloudFailure.NoConnection);
        }
    }

    static Answer Read(byte[] body, bool needsId)
    {
        try
        {
            var fields = JsonElement.Parse(Encoding.UTF8.GetString(body).TrimStart('\uFEFF'));
            var record = new CostumeCloudData { id = Text("id"), code = Text("code"), data = Text("data"), timestamp = Text("timestamp") };
            var entry = Json.Read<CostumeSaveEntry>(Base64Util.Base64Decode(record.data))?.Checked();
            if (entry is { CostumeSaveItemList.Count: > 0 } && IsCode(record.code) && (!needsId || IsId(record.id)))
            {
                entry.CloudData = null;
                return new Answer(CloudFailure.None, record, entry);
            }

            // Services differ on whether ids and timestamps are numbers.
            string Text(string name) =>
                fields.TryGetProperty(name, out var value) && value.ValueKind is JsonValueKind.String or JsonValueKind.Number ? $"{value}" : "";
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidOperationException or NotSupportedException)
        {
            // An unreadable answer is a bad answer.
        }
        return new Answer(CloudFailure.BadAnswer);
    }
}
