using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using KZ.Config;
using LV.CorePlatform.Utils;

namespace KZ.UI.Menu;

// Two files in the folder of saves replace the demo's match and its players.
partial class DemoSetup
{
    public const string ConfigFile = "Config", PlayersFile = "Players";

    /// <summary>The key to decrypt both files; null if they are plain JSON.</summary>
    public byte[]? key;

    public byte[]? exp;

    /// <summary>The contents of the file "Players".</summary>
    public sealed class DemoSetupExporter
    {
        public bool customStart, editColours, editTeams;
        public int totalTeams;
        public List<PlayerInfo>? players;
    }

    /// <summary>The settings of a slot. A colour or team of -1 is the player's own choice.</summary>
    public sealed class PlayerInfo
    {
        public bool active = true;
        public int playerID, forceColourIndex = -1, costumeIndex;
        public bool forceCostume;
        public string? forceCostumePreset = "";

        /// <summary>Item ids, which override the preset. If the next field is set, each id is followed by its dye.</summary>
        public List<ushort>? forceCostumePartIds = [];

        public bool forceCostumePartIdsColours;
        public int forceTeam = -1;
    }

    /// <summary>Reads both files. It stops at the first error and keeps what has been read before.</summary>
    public void CheckForOverrides()
    {
        try
        {
            var config = Read<RotationConfig>(ConfigFile);
            if (config is not { GameConfigs: { Count: > 0 } games, MaxPlayers: > 0 } || !games.TrueForAll(KZConfigLoader.IsPlayable))
                throw new InvalidDataException($"\"{ConfigFile}\" names no match that this game can play.");
            selectedConfig = config;
            var lineUp = Read<DemoSetupExporter>(PlayersFile);
            if (lineUp.players is { } slots && !slots.Exists(slot => slot is not null && (slot.active || lineUp.customStart)))
                throw new InvalidDataException($"\"{PlayersFile}\" lets nobody play.");
            players = lineUp.players?.ConvertAll(static slot => slot ?? new PlayerInfo());
            _customeSetup = lineUp.customStart;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException
            or JsonException or CryptographicException)
        {
            LogLV.LogFormatE("[DEMO] Exception: {0}", error.Message);
        }
    }

    /// <summary>Encrypts the contents of a set-up file.</summary>
    public byte[] CheckEcrypt(byte[] plain) => Cipher(plain, static (aes, bytes) => aes.EncryptEcb(bytes, PaddingMode.PKCS7));

    T Read<T>(string file)
    {
        var stored = File.ReadAllBytes(Storage.StorageNoneDirectory() + file);
        var plain = Cipher(stored, static (aes, bytes) => aes.DecryptEcb(bytes, PaddingMode.PKCS7));
        return Json.Read<T>(Encoding.ASCII.GetString(plain)) ?? throw new InvalidDataException($"\"{file}\" is empty.");
    }

    byte[] Cipher(byte[] bytes, Func<Aes, byte[], byte[]> run)
    {
        if (key is not { Length: > 0 }) return bytes;
        using var aes = Aes.Create();
        aes.Key = key;
        return run(aes, bytes);
    }
}
