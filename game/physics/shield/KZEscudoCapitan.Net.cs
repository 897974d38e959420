using Voriz;
using Wire;

namespace KZ.Objetos;

// The networking of the shield. Its carrier, phase and move are synced as one state, and each clang is a remote call.
partial class KZEscudoCapitan
{
    const uint StateBit = 1;
    const int RpcClangHash = 0x3e5c0d17;
    const float ClangPause = 0.15f;

    uint carrierId;
    double nextClang;

    static KZEscudoCapitan()
    {
        RegisterRpcDelegate<KZEscudoCapitan>(RpcClangHash, static (shield, _) =>
        {
            if (!NetworkServer.active) shield.Clanged?.Invoke();
        });
    }

    /// <summary>Raised on every machine when the phase has changed, and when the shield has hit something or was hit.</summary>
    public event Action? PhaseChanged, Clanged;

    public override float GetNetworkSendInterval() => 0;

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        if (!initialState) writer.WritePackedUInt32(syncVarDirtyBits);
        if (!initialState && syncVarDirtyBits == 0) return false;
        writer.WritePackedUInt32(carrierId);
        writer.Write((byte)FaseActual);
        writer.Write((byte)MovimientoActual);
        return true;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        if (!initialState && reader.ReadPackedUInt32() == 0) return;
        carrierId = reader.ReadPackedUInt32();
        var phase = (Fase)reader.ReadByte();
        var move = (Movimiento)reader.ReadByte();
        if (Enum.IsDefined(move)) MovimientoActual = move;
        if (Enum.IsDefined(phase)) SetPhase(phase);
    }

    /// <summary>
    /// Takes on the carrier of the host. Runs in every step, because a client may learn of the shield before its carrier.
    /// </summary>
    void FollowHost()
    {
        var carrier = carrierId == 0 ? null : ClientScene.FindLocalObject(new NetworkInstanceId(carrierId)).Live()?.Get<Actor>();
        if (carrier == Portador) return;
        if (Portador != null) Detach();
        if (carrier != null) Attach(carrier);
    }

    void Clang()
    {
        if (Clock.Now < nextClang) return;
        nextClang = Clock.Now + ClangPause;
        Clanged?.Invoke();
        SendRPCInternal(StartRpc(RpcClangHash), Transport.ReliableChannel, nameof(Clang));
    }
}
