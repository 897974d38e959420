using System.Globalization;

/// <summary>A dictionary of texts that is stored as one line: key|value|key|value. Keys and values must not contain the bar.</summary>
public sealed class KeyValueFileIO
{
    const char seperatorVal = '|';

    readonly OrderedDictionary<string, string> data = [];

    /// <summary>
    /// Replaces the contents with those of a stored line. False, with an error line, when it is malformed; of duplicate keys the last
    /// counts.
    /// </summary>
    public bool InitialiseWithFile(string? fileContent)
    {
        data.Clear();
        if (string.IsNullOrEmpty(fileContent))
        {
            LogLV.Log("KeyValueFileIO called with a null or empty file", LogLV.LogType.LogError);
            return false;
        }
        var pieces = fileContent.Split(seperatorVal);
        if (pieces.Length % 2 != 0)
        {
            LogLV.Log("KeyValueFileIO didn't find an even number of seperators", LogLV.LogType.LogError);
            return false;
        }
        for (var i = 0; i < pieces.Length; i += 2) data[pieces[i]] = pieces[i + 1];
        return true;
    }

    public IEnumerable<string> Keys => data.Keys;

    public void Remove(string key) => data.Remove(key);

    public bool ContainsKey(string key) => data.ContainsKey(key);

    public void AddElement(string key, string value) => data[key] = value;

    public string? GetValueAsString(string key) => data.TryGetValue(key, out var value) ? value : null;

    /// <summary>The value as an integer; the default when it is missing or not a number.</summary>
    public int GetValueAsInt(string key, int defaultVal) =>
        int.TryParse(GetValueAsString(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : defaultVal;

    public string GetAllDataAsString() => string.Join(seperatorVal, data.Select(static pair => pair.Key + seperatorVal + pair.Value));
}
