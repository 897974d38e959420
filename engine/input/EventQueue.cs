namespace Toybox;

/// <summary>The input events since the last update, in order. Two buffers take turns, so that steady input allocates nothing.</summary>
sealed class EventQueue
{
    List<Entry> filling = [];
    List<Entry> reading = [];
    float[] fillingStates = new float[1024];
    float[] readingStates = new float[1024];
    int filled;
    int read;

    /// <summary>A device state or a typed text, with the connection over which it came.</summary>
    public readonly record struct Entry(InputDevice Device, int Connection, int Start, string? Text);

    public void Add(InputDevice device, ReadOnlySpan<float> state)
    {
        if (filled + state.Length > fillingStates.Length) Array.Resize(ref fillingStates, fillingStates.Length * 2);
        state.CopyTo(fillingStates.AsSpan(filled));
        filling.Add(new Entry(device, device.Connection, filled, null));
        filled += state.Length;
    }

    public void Add(InputDevice device, string text) => filling.Add(new Entry(device, device.Connection, 0, text));

    /// <summary>Makes the collected events readable. Events that arrive from now on wait for the next update.</summary>
    public void Swap()
    {
        (filling, reading) = (reading, filling);
        (fillingStates, readingStates) = (readingStates, fillingStates);
        filling.Clear();
        filled = 0;
        read = 0;
    }

    public bool Next(out Entry entry)
    {
        var more = read < reading.Count;
        entry = more ? reading[read++] : default;
        return more;
    }

    public ReadOnlySpan<float> State(in Entry entry) => readingStates.AsSpan(entry.Start, entry.Device.StateLength);

    public void Clear()
    {
        Swap();
        Swap();
    }
}
