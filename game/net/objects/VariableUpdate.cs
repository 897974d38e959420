namespace Wire;

/// <summary>Builds the messages that carry the changed variables of one object on one channel.</summary>
static class VariableUpdate
{
    [KeptOnReset("empty between two updates")] static readonly NetworkWriter Writer = new();
    [KeptOnReset("empty between two updates")] static readonly NetworkWriter Trial = new();
    [KeptOnReset("empty between two updates")] static readonly List<Part> Parts = [];

    /// <summary>Sends the changed variables that are due, in several messages if they don't fit into one packet.</summary>
    public static void Send(NetworkIdentity identity)
    {
        var due = 0;
        foreach (var behaviour in identity.Behaviours)
            if (behaviour.syncVarDirtyBits != 0 && Clock.RealNow - behaviour.LastSend > behaviour.GetNetworkSendInterval())
                due |= 1 << behaviour.GetNetworkChannel();

        for (var channel = 0; channel < Transport.ChannelCount; channel++)
        {
            if ((due & 1 << channel) == 0) continue;
            // On the reliable channel a big message is fragmented.
            var room = channel == Transport.StateChannel ? ChannelBuffer.Capacity : int.MaxValue;
            while (Write(identity, channel, room, out var complete))
            {
                identity.SendToObservers(Writer.Written, channel);
                if (complete) break;
            }
        }
    }

    /// <summary>Writes one message; false when no variable has changed.</summary>
    static bool Write(NetworkIdentity identity, int channel, int room, out bool complete)
    {
        complete = true;
        var any = false;
        Parts.Clear();
        Start(identity);
        foreach (var behaviour in identity.Behaviours)
        {
            if (behaviour.GetNetworkChannel() != channel) continue;
            var began = Writer.Position;
            var wrote = behaviour.OnSerialize(Writer, false);
            var size = Writer.Position - began;
            if (size > ChannelBuffer.Capacity)
                WireLog.Warn($"Large state update of {size} bytes for netId:{identity.netId} from script:{behaviour}");
            Parts.Add(new Part(behaviour, size, wrote));
            any |= wrote;
        }
        if (Writer.Position > room) complete = Squeeze(identity, room);
        foreach (var part in Parts)
        {
            if (!part.Wrote) continue;
            part.Behaviour.syncVarDirtyBits = 0;
            part.Behaviour.LastSend = Clock.RealNow;
        }
        Parts.Clear();
        Writer.FinishMessage();
        return any;
    }

    /// <summary>Writes the message again with as many components as fit. The others write an empty delta and stay dirty.</summary>
    static bool Squeeze(NetworkIdentity identity, int room)
    {
        Start(identity);
        var left = room - Writer.Position;
        foreach (var part in Parts) left -= EmptySize(part.Behaviour);

        var all = true;
        var first = true;
        for (var i = 0; i < Parts.Count; i++)
        {
            var part = Parts[i];
            var more = part.Size - EmptySize(part.Behaviour);
            // A component that is too big even alone is sent all the same: the channel refuses and logs it.
            if (part.Wrote && !first && more > left)
            {
                all = false;
                Parts[i] = part with { Wrote = false };
                WriteEmpty(Writer, part.Behaviour);
                continue;
            }
            first &= !part.Wrote;
            left -= more;
            part.Behaviour.OnSerialize(Writer, false);
        }
        return all;
    }

    static void Start(NetworkIdentity identity)
    {
        Writer.StartMessage(MsgType.UpdateVars);
        Writer.Write(identity.netId);
    }

    static int EmptySize(NetworkBehaviour behaviour)
    {
        Trial.SeekZero();
        WriteEmpty(Trial, behaviour);
        return Trial.Position;
    }

    static void WriteEmpty(NetworkWriter writer, NetworkBehaviour behaviour)
    {
        var dirty = behaviour.syncVarDirtyBits;
        behaviour.syncVarDirtyBits = 0;
        behaviour.OnSerialize(writer, false);
        behaviour.syncVarDirtyBits = dirty;
    }

    readonly record struct Part(NetworkBehaviour Behaviour, int Size, bool Wrote);
}
