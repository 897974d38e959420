using LV.CorePlatform.Utils;

namespace LV.CorePlatform.Base.Client.Part;

/// <summary>Plays remote talkers, and runs a thread for the microphone. A platform's subclass records, sends and receives.</summary>
public class BaseVoiceManager : Component
{
    /// <summary>Guards the connections and the settings.</summary>
    protected readonly Lock _lockBody = new();

    protected readonly List<VoiceConnection> _connectedUsers = [];

    /// <summary>The subclass sets it.</summary>
    protected BasePlatformManager _Manager = null!;

    /// <summary>For the subclass.</summary>
    protected byte[]? _messageBuffer;

    readonly ThreadHandler _voiceThread = new("Voice") { SleepTimeMS = 16 };

    public BaseVoiceManager() => _voiceThread.AddPart(RecordAndSendVoice);

    public int TotalConnectedUsers => Locked(() => _connectedUsers.Count);
    public bool RunningThread => _voiceThread.Running;

    /// <summary>The local microphone is live.</summary>
    public bool VoiceRunning
    {
        get;
        set
        {
            if (!Changes(ref field, value)) return;
            PlatformEvents.VoiceActiveStateChanged(_Manager.GetUserBaseInfo(), value);
            PlatformEvents.VoiceMicChange(value, -1);
        }
    }

    /// <summary>Of all talkers, and of those to come.</summary>
    public float DefaultVolume
    {
        get;
        set
        {
            if (Changes(ref field, value)) SetVoiceVolumes(value);
        }
    } = 1;

    /// <inheritdoc cref="DefaultVolume"/>
    public bool DefaultMute
    {
        get;
        set
        {
            if (Changes(ref field, value)) SetVoiceMutes(value);
        }
    }

    /// <summary>Switching it on unmutes everybody, whatever <see cref="DefaultMute"/> says.</summary>
    public bool VoipEnabled
    {
        get;
        set
        {
            if (!Changes(ref field, value)) return;
            if (!value) StopVoice();
            SetVoiceMutes(!value);
        }
    } = true;

    /// <summary>Begins to play a talker, unless that is the local user, is there already, or is refused by the game.</summary>
    public void ConnectionAdd(ulong userID)
    {
        lock (_lockBody)
        {
            if (userID == _Manager.GetUserID.GetAsUlong() || Of(userID) != null) return;
            if (!Requests.GetVoiceConnectionAttemptResult(new BaseUserInfo(userID, _Manager.Key, ""))) return;
            var connection = _Manager.GameObject.Add<VoiceConnection>();
            SetUpVoice(ref connection);
            connection.userID = userID;
            (connection.voiceSource!.Volume, connection.Muted) = (DefaultVolume, DefaultMute || !VoipEnabled);
            _connectedUsers.Add(connection);
        }
    }

    public void ConnectionRemove(ulong userID, bool tellThem)
    {
        lock (_lockBody)
        {
            if (Of(userID).Live() is not { } connection) return;
            if (tellThem) TellRemoving(_connectedUsers.IndexOf(connection));
            End(connection);
        }
    }

    public void ConnectionsEnd() => ForAll(End);
    public void ConnectionMute(ulong userID, bool setMute) => Of(userID).Live()?.SetMuted(setMute || !VoipEnabled);
    public bool ConnectionMuted(ulong userID) => Of(userID).Live()?.Muted ?? false;
    public void SetVoiceMutes(bool setMute) => ForAll(connection => connection.Muted = setMute || !VoipEnabled);
    public void SetVoiceVolumes(float volume) => ForAll(connection => SetVolume(connection, volume));
    public AudioClip? GetAudioClips(ulong userID) => Of(userID).Live()?.voiceClip;
    public AudioClip? GetAudioClips(int index) => At(index).Live()?.voiceClip;
    public void SetVoiceVolume(ulong userID, float volume) => SetVolume(Of(userID), volume);
    public void SetVoiceVolume(int index, float volume) => SetVolume(At(index), volume);
    public float GetVoiceVolume(ulong userID) => VolumeOf(Of(userID));
    public float GetVoiceVolume(int index) => VolumeOf(At(index));

    public virtual void StartVoice() { }
    public virtual void StopVoice() { }

    /// <summary>A packet of a talker has come.</summary>
    public virtual void VoiceDataMessage(ulong userID, byte[] message, int size)
    {
        lock (_lockBody)
        {
            if (Of(userID).Live() is not { } connection) return;
            var samples = PrepNewVoiceData(ref message, Math.Clamp(size, 0, message.Length));
            connection.SetNewVoice(message, samples);
        }
    }

    /// <summary>A talker has gone; from any thread.</summary>
    public void VoiceEndMessage(ulong userID, byte[]? message, int size) => _Manager.AddToNextUpdate(() => ConnectionRemove(userID, false));

    public virtual void StartVoiceThread() => _voiceThread.Start();

    public virtual void StopVoiceThread()
    {
        StopVoice();
        _voiceThread.Abort(block: false);
    }

    public virtual void WaitForVoiceThreadEnd()
    {
        StopVoiceThread();
        _voiceThread.Abort(block: true);
    }

    /// <summary>Decodes a packet into 16-bit samples, and says how many bytes those are.</summary>
    protected virtual uint PrepNewVoiceData(ref byte[] message, int size) => (uint)size;

    /// <summary>Gives a new connection its rate, length, key and buffer size.</summary>
    protected virtual void SetUpVoice(ref VoiceConnection newVoice) { }

    /// <summary>Tells the talker at an index that it is no longer heard.</summary>
    protected virtual void TellRemoving(int index) { }

    /// <summary>Runs on the voice thread, every 16 ms.</summary>
    protected virtual void RecordAndSendVoice() { }

    protected override void OnDestroyed()
    {
        _voiceThread.Abort(block: true);
        ConnectionsEnd();
    }

    static float VolumeOf(VoiceConnection? connection) => connection.Live()?.voiceSource.Live()?.Volume ?? 0;

    static void SetVolume(VoiceConnection? connection, float volume)
    {
        if (connection.Live()?.voiceSource.Live() is { } source) source.Volume = volume;
    }

    VoiceConnection? Of(ulong userID) => Locked(() => _connectedUsers.Find(connection => connection.userID == userID));
    VoiceConnection? At(int index) => Locked(() => _connectedUsers.ElementAtOrDefault(index));

    void End(VoiceConnection connection)
    {
        _connectedUsers.Remove(connection);
        connection.DestroySource();
        connection.Destroy();
    }

    void ForAll(Action<VoiceConnection> act)
    {
        lock (_lockBody) Array.ForEach([.. _connectedUsers], act);
    }

    T Locked<T>(Func<T> read)
    {
        lock (_lockBody) return read();
    }

    bool Changes<T>(ref T setting, T value) where T : IEquatable<T>
    {
        lock (_lockBody) return !Lumbervane.Common.Misc.PushTo(value, ref setting).Equals(value);
    }
}
