/// <summary>
/// The command-line options: keys with their dash, each with a value or an empty text. If a key is repeated, the last one counts.
/// </summary>
public sealed class CommandLineParser
{
    public const string PasswordKey = "-serverpassword";

    static CommandLineParser? _Instance;

    readonly Dictionary<string, string> _CommandLineOptions = [];
    bool awaitingSecret;

    CommandLineParser()
    {
        string? key = null;
        foreach (var argument in Application.Arguments)
        {
            if (argument.StartsWith('-'))
            {
                if (key is not null) Store(key, null);
                key = argument;
            }
            else if (key is not null)
            {
                Store(key, argument);
                key = null;
            }
            else
            {
                Log.Info("Commandline Arg with no key: " + argument);
            }
        }
        if (key is not null) Store(key, null);
    }

    public static CommandLineParser Instance => _Instance ??= new CommandLineParser();

    public IReadOnlyDictionary<string, string> GetCommandLineOptions() => _CommandLineOptions;

    public bool KeyExists(string arg) => _CommandLineOptions.ContainsKey(arg);

    /// <summary>The value of a key; empty when it came without one, or not at all.</summary>
    public string GetValueForKey(string arg, bool logging = false)
    {
        var found = _CommandLineOptions.TryGetValue(arg, out var value);
        if (logging && found) LogLV.Log("Found key for: " + arg, LogLV.LogType.LogInfo, 2, true);
        if (logging && !found) LogLV.Log("Did not find key for: " + arg, LogLV.LogType.LogWarning, 2, true);
        return value ?? "";
    }

    void Store(string key, string? value)
    {
        _CommandLineOptions[key] = value ?? "";
        var secret = key == PasswordKey || key.Contains(CcdRuntimeConfig.AccessTokenOption, StringComparison.Ordinal);

        // Secrets are never logged. One that begins with a dash is parsed as the next key, so that key is masked too.
        var (shownKey, shownValue) = (awaitingSecret ? "***" : key, secret ? "***" : value);
        awaitingSecret = secret && value is null;
        Log.Info("Commandline Key: " + shownKey + (value is null ? "" : " | Commandline Arg: " + shownValue));
    }

    internal static void ResetStatics() => _Instance = null;
}
