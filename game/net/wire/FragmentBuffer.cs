namespace Wire;

/// <summary>Reassembles a fragmented message.</summary>
sealed class FragmentBuffer
{
    const int Largest = 1024 * 1024;

    byte[] bytes = [];
    int count;

    /// <summary>Appends a fragment; false for an invalid one. After the last, <paramref name="whole"/> holds the message.</summary>
    public bool Take(NetworkReader fragment, out ArraySegment<byte> whole)
    {
        whole = default;
        if (fragment.Left == 0) return Drop();
        if (fragment.ReadByte() != 0)
        {
            if (count < NetworkMessage.HeaderSize) return Drop();
            whole = new ArraySegment<byte>(bytes, 0, count);
            count = 0;
            return true;
        }
        if (fragment.Left < 2) return Drop();
        var size = fragment.ReadUInt16();
        if (size > fragment.Left || count + size > Largest) return Drop();
        if (count + size > bytes.Length) Array.Resize(ref bytes, Math.Max(count + size, Math.Min(Largest, 2 * bytes.Length)));
        fragment.Take(size).CopyTo(bytes.AsSpan(count));
        count += size;
        return true;
    }

    bool Drop()
    {
        count = 0;
        return false;
    }
}
