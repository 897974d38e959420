using Skein.Objects;
using Wire;

namespace KZ.Networking.Objects;

/// <summary>The controllers of a connection that speak: an entry of "NET_PLATFORMS_CHAT".</summary>
public sealed class NetChat : NetConnectionAssociation
{
    /// <summary>The highest controller that can have a voice.</summary>
    public const int LastController = 31;

    readonly List<bool> voices = [];

    public NetChat() { }
    public NetChat(int connectionId) : base(connectionId) { }

    /// <summary>Marks a controller as speaking or silent; an impossible one is ignored.</summary>
    public void SetVoice(int controller, bool active)
    {
        if (controller is < 0 or > LastController) return;
        while (voices.Count <= controller) voices.Add(false);
        voices[controller] = active;
    }

    public bool GetVoice(int controller) => controller >= 0 && controller < voices.Count && voices[controller];

    public override void Serialize(NetworkWriter writer)
    {
        base.Serialize(writer);
        writer.Write((short)voices.Count);
        foreach (var voice in voices) writer.Write(voice);
    }

    public override void Deserialize(NetworkReader reader)
    {
        base.Deserialize(reader);
        voices.Clear();
        int count = reader.ReadInt16();
        for (var i = 0; i < count; i++) SetVoice(i, reader.ReadBoolean());
    }

    public override string ToString() =>
        $"NETCHAT{ConnectionId}-{voices.Count}|{string.Concat(voices.Select(static voice => voice ? '1' : '0'))}";
}
