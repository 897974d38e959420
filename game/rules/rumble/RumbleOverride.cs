using LV.CorePlatform.Utils;

namespace KZ.Game;

/// <summary>A player's own line-up for the rumble, from a file in the save folder. Every key may be missing.</summary>
sealed class RumbleOverride
{
    /// <summary>The overrides of one entrant.</summary>
    public sealed class BruiserSpawnList
    {
        public const int KeepType = -2;

        /// <summary>The connection whose player enters; below 0 the queue decides.</summary>
        public int playerID { get; set; } = -1;

        public int type { get; set; } = KeepType;
        public int colour { get; set; } = -1;
        public ushort[]? costume { get; set; }
        public string? name { get; set; }
    }

    public List<BruiserSpawnList?>? players { get; set; }
    public int? totalplayers { get; set; }
    public float? spawntime { get; set; }

    /// <summary>Reads the line-up. A missing file counts as empty. So does one that can't be read, which also logs an error.</summary>
    public static RumbleOverride Read(string file)
    {
        var path = Storage.StorageNoneDirectory() + file;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            var text = File.Exists(path) ? File.ReadAllText(path) : "";
            return string.IsNullOrWhiteSpace(text) ? new() : Json.Read<RumbleOverride>(text) ?? new();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or System.Text.Json.JsonException or InvalidOperationException)
        {
            LogLV.LogFormatE("[RUMBLE] Init error: {0}", error.Message);
            return new();
        }
    }
}
