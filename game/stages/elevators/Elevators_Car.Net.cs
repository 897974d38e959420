using Wire;

// Network state for the clients: five SyncVars, and an RPC for the sound of a snap.
partial class Elevators_Car
{
    const uint BreaksBit = 1, PowerBit = 2, MalfunctionBit = 4, SpeedBit = 8, FloorBit = 16, AllBits = 31;
    const int BreakSoundCall = unchecked((int)0x86691933);

    /// <summary>Limit for a received speed, far above any real one, since the number of sparks depends on it.</summary>
    const float WildestSpeed = 1000;

    bool braking, powered, faulty;
    float pace, target;

    static Elevators_Car()
    {
        RegisterRpcDelegate<Elevators_Car>(BreakSoundCall, static (lift, reader) =>
        {
            if (lift.CanRunRpc(nameof(Rpc_PlayBreakSound)))
                lift.Rpc_PlayBreakSound((int)reader.ReadPackedUInt32(), (int)reader.ReadPackedUInt32(), reader.ReadSingle());
        });
    }

    /// <summary>Whether the brake shoes are closed.</summary>
    public bool breaksActive { get => braking; set => SetSyncVar(value, ref braking, BreaksBit); }

    public bool hasPower { get => powered; set => SetSyncVar(value, ref powered, PowerBit); }
    public bool malfunctioning { get => faulty; set => SetSyncVar(value, ref faulty, MalfunctionBit); }

    /// <summary>Speed relative to the shaft: the car's own speed and that of the scenery.</summary>
    public float totalSpeed { get => pace; set => SetSyncVar(value, ref pace, SpeedBit); }

    /// <summary>Height of the floor to which the car travels.</summary>
    public float targetFloor { get => target; set => SetSyncVar(value, ref target, FloorBit); }

    /// <summary>On the host: plays the snap of one of the cables on every client.</summary>
    public void PlayBreakSound(Elevators_Cable cable, int soundIndex, float pitch)
    {
        var index = Array.IndexOf([.. leftCables, .. rightCables], cable);
        if (index >= 0) CallRpc_PlayBreakSound(index, soundIndex, pitch);
    }

    public void CallRpc_PlayBreakSound(int index, int soundIndex, float pitch)
    {
        if (!CanSendRpc(nameof(Rpc_PlayBreakSound))) return;
        var call = StartRpc(BreakSoundCall);
        call.WritePackedUInt32((uint)index);
        call.WritePackedUInt32((uint)soundIndex);
        call.Write(pitch);
        SendRPCInternal(call, Transport.ReliableChannel, nameof(Rpc_PlayBreakSound));
    }

    /// <param name="index">Index in the list of the left cables, followed by the right ones.</param>
    public void Rpc_PlayBreakSound(int index, int soundIndex, float pitch)
    {
        if (float.IsFinite(pitch)) leftCables.Concat(rightCables).ElementAtOrDefault(index).Live()?.PlaySound(soundIndex, pitch);
    }

    public override void PreStartClient() { }

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        var bits = initialState ? AllBits : syncVarDirtyBits;
        if (!initialState) writer.WritePackedUInt32(bits);
        if ((bits & BreaksBit) != 0) writer.Write(braking);
        if ((bits & PowerBit) != 0) writer.Write(powered);
        if ((bits & MalfunctionBit) != 0) writer.Write(faulty);
        if ((bits & SpeedBit) != 0) writer.Write(pace);
        if ((bits & FloorBit) != 0) writer.Write(target);
        return bits != 0;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        var bits = initialState ? AllBits : reader.ReadPackedUInt32();
        if ((bits & BreaksBit) != 0) braking = reader.ReadBoolean();
        if ((bits & PowerBit) != 0) powered = reader.ReadBoolean();
        if ((bits & MalfunctionBit) != 0) faulty = reader.ReadBoolean();
        if ((bits & SpeedBit) != 0 && reader.ReadSingle() is >= 0 and <= WildestSpeed and var sound) pace = sound;
        if ((bits & FloorBit) != 0 && reader.ReadSingle() is var floor && float.IsFinite(floor)) target = floor;
    }
}
