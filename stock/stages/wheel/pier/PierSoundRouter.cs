/*
 * The static constructor registers a delegate for the call, and CallRpc_TriggerAudio writes the
 * four values that this delegate reads. Receipt ends in an empty method, and PlaySound does not
 * start a call.
 */
using Wire;

namespace KZ.Stages.Wheel;

/// <summary>Receives the RPC with a pier's sounds from peers that send it. Plays nothing, and sends nothing by itself.</summary>
public sealed class PierSoundRouter : NetworkBehaviour
{
    const int AudioCall = unchecked((int)0xD16B8815);

    public List<RandomPierBreak> breaks = [];

    static PierSoundRouter()
    {
        RegisterRpcDelegate<PierSoundRouter>(AudioCall, static (router, reader) =>
        {
            // Arguments are evaluated from left to right, so the reads follow the order of the
            // writes: pier index, clip index, pitch, flag. Reordering the parameters on one side
            // would garble the values.
            if (router.CanRunRpc(nameof(Rpc_TriggerAudio)))
                Rpc_TriggerAudio((int)reader.ReadPackedUInt32(), (int)reader.ReadPackedUInt32(), reader.ReadSingle(), reader.ReadBoolean());
        });
    }

    public void PlaySound(RandomPierBreak pier, int soundIndex, float pitch, bool breakSound) { }

    public void CallRpc_TriggerAudio(int index, int clipIndex, float pitch, bool breakSound)
    {
        if (!CanSendRpc(nameof(Rpc_TriggerAudio))) return;
        var call = StartRpc(AudioCall);
        call.WritePackedUInt32((uint)index);
        call.WritePackedUInt32((uint)clipIndex);
        call.Write(pitch);
        call.Write(breakSound);
        SendRPCInternal(call, Transport.ReliableChannel, nameof(Rpc_TriggerAudio));
    }

    /// <summary>
    /// Writes nothing, which matches OnDeserialize reading nothing.
    /// </summary>
    public override bool OnSerialize(NetworkWriter writer, bool initialState) => false;

    public override void OnDeserialize(NetworkReader reader, bool initialState) { }

    static void Rpc_TriggerAudio(int index, int clipIndex, float pitch, bool breakSound) { }
}
