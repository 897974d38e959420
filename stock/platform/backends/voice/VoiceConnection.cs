namespace LV.CorePlatform.Base.Client.Part;

/// <summary>The voice of a remote player: packets go into a ring buffer of samples, from which the mix takes them on its own thread.</summary>
/// <remarks>Writer and reader each own their index. The writer may overtake: late speech is dropped, not delayed.</remarks>
public sealed class VoiceConnection : Component
{
    public enum AudioRawType { SHORT, FLOAT }

    const float FullScale = 32767;

    // For the back-end; nothing here reads them.
    public AudioRawType audioRawType;
    public uint VoiceBufferWriteStart, VoiceBufferMaxWriteChunk;

    // The back-end sets these, and the buffer's size, before the connection gets its talker.
    public int voiceSampleLenght, voiceFrequancy;
    public string audioKey = "";

    /// <summary>Raw bytes, for a back-end that decodes them itself.</summary>
    public byte[] _voiceDataReadBuffer = [];

    float[] _voiceDataReadBufferRead = [];
    volatile int _readPosition, _writePosition = 16;
    volatile bool _muted;

    public AudioSource? voiceSource { get; private set; }
    public AudioClip? voiceClip { get; private set; }

    /// <summary>In bytes; the ring holds a quarter as many samples.</summary>
    public int voiceBufferReadSize
    {
        get => _voiceDataReadBuffer.Length;
        set => (_voiceDataReadBuffer, _voiceDataReadBufferRead) = (new byte[value], new float[value / sizeof(float)]);
    }

    /// <summary>The talker. Setting it starts the playback.</summary>
    public ulong userID
    {
        get;
        set
        {
            field = value;
            voiceClip = AudioClip.Streamed($"{audioKey}_{value}", voiceSampleLenght, voiceFrequancy, OnReaderCallback);
            if (voiceSource == null) voiceSource = GameObject.Add<AudioSource>();
            voiceSource.Clip = voiceClip;
            voiceSource.Loop = true;
            voiceSource.Spread = 180;
            voiceSource.BypassEffects = voiceSource.BypassReverbZones = voiceSource.BypassListenerEffects = true;
            voiceSource.Play();
        }
    }

    public int ReadPosition { get => _readPosition; set => _readPosition = value; }
    public int WritePosition { get => _writePosition; set => _writePosition = value; }

    /// <summary>While muted, incoming packets are dropped.</summary>
    public bool Muted { get => _muted; set => _muted = value; }

    public void SetMuted(bool muted) => Muted = muted;

    public void DestroySource() => voiceSource.Live()?.Destroy();

    /// <summary>Takes 16-bit samples, low byte first; no more than the array holds.</summary>
    public void SetNewVoice(byte[] voiceData, uint newDataSize)
    {
        var ring = _voiceDataReadBufferRead;
        if (Muted || ring.Length == 0) return;
        for (var at = 0; at + 1 < Math.Min(newDataSize, voiceData.Length); at += sizeof(short))
        {
            ring[WritePosition % ring.Length] = (short)(voiceData[at] | voiceData[at + 1] << 8) / FullScale;
            WritePosition = (WritePosition + 1) % ring.Length;
        }
    }

    /// <summary>Fills a block from the ring, and the rest with silence.</summary>
    public void OnReaderCallback(float[] data)
    {
        var ring = _voiceDataReadBufferRead;
        var filled = 0;
        while (ring.Length > 0 && filled < data.Length && ReadPosition % ring.Length is var at && at != WritePosition % ring.Length)
        {
            (data[filled++], ring[at]) = (ring[at], 0);
            ReadPosition = (at + 1) % ring.Length;
        }
        data.AsSpan(filled).Clear();
    }

    /// <summary>Takes one sample out of the raw bytes.</summary>
    public void ConvertShort(ref float sample) => sample = (short)TakeRaw(sizeof(short)) / FullScale;

    /// <inheritdoc cref="ConvertShort"/>
    public void ConvertFloat(ref float sample) => sample = BitConverter.Int32BitsToSingle(TakeRaw(sizeof(float)));

    int TakeRaw(int width)
    {
        if (ReadPosition + width > _voiceDataReadBuffer.Length) return 0;
        var bytes = _voiceDataReadBuffer.AsSpan(ReadPosition, width);
        var bits = width == sizeof(short) ? BitConverter.ToInt16(bytes) : BitConverter.ToInt32(bytes);
        bytes.Clear();
        ReadPosition += width;
        return bits;
    }
}
