using Audio;
using Wire;

namespace KZ.Networking.Router;

/// <summary>Plays the server's impact sounds on remote clients. A material's number on the wire is its index in the list.</summary>
public sealed class PhysicsAudioRouter : Router
{
    const int Call = unchecked((int)0xC6DCF68F);

    readonly List<PhysicsAudioData> registeredAudioData = [];

    static PhysicsAudioRouter()
    {
        RegisterRpcDelegate<PhysicsAudioRouter>(Call, static (router, reader) => router.Rpc_TriggerAudio(
            (int)reader.ReadPackedUInt32(), (int)reader.ReadPackedUInt32(), reader.ReadBoolean(),
            new Vector2(reader.ReadSingle(), reader.ReadSingle()), reader.ReadSingle(), reader.ReadSingle()));
    }

    public void RegisterEmitterData(PhysicsAudioData data)
    {
        if (!registeredAudioData.Contains(data)) registeredAudioData.Add(data);
    }

    /// <summary>Removes a material. Those after it get new numbers.</summary>
    public void UnregisterEmitterData(PhysicsAudioData data) => registeredAudioData.Remove(data);

    /// <param name="contactPos">Only x and y travel: a remote impact sounds at depth 0.</param>
    public void SendEmittionEvent(PhysicsAudioData data, int clip, bool hardImpact, Vector2 contactPos, float volume, float pitch)
    {
        if (!IsOnServer(nameof(SendEmittionEvent))) return;
        var index = registeredAudioData.IndexOf(data);
        if (index < 0)
        {
            LogLV.LogFormatE("[AUDIO] Unregistered emittion submitted | Data: {0} | Clip: {1}", data, clip);
            return;
        }
        var call = StartRpc(Call, index);
        call.WritePackedUInt32((uint)clip);
        call.Write(hardImpact);
        foreach (var number in (ReadOnlySpan<float>)[contactPos.X, contactPos.Y, volume, pitch]) call.Write(number);
        Send(call, nameof(Rpc_TriggerAudio));
    }

    void Rpc_TriggerAudio(int data, int clip, bool hardImpact, Vector2 contactPos, float volume, float pitch)
    {
        // The host has played the sound already.
        if (NetworkServer.active || !float.IsFinite(contactPos.X + contactPos.Y + volume + pitch) || pitch <= 0) return;
        var sound = registeredAudioData.ElementAtOrDefault(data).Live()?.ClipsOf(hardImpact).ElementAtOrDefault(clip);
        StageSound.PlayEffect(sound, new Vector3(contactPos, 0), Math.Min(volume, 1), Math.Max(pitch, PhysicAudioEmitter.LowestPitch));
    }
}
