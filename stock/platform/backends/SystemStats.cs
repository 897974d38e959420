using LV.CorePlatform.Utils;
using LV.CorePlatform.Utils.Data;

namespace LV.CorePlatform.Base.Client.Part;

/// <summary>Keeps statistics in a file, for a platform that has no service for them. From any thread, but for writing.</summary>
/// <remarks>The file holds unsigned whole numbers: fractions are lost, and -1 comes back as four billion.</remarks>
public class SystemStats : Component
{
    /// <summary>The file counts them in one byte.</summary>
    const int MostStats = byte.MaxValue;

    readonly Lock _locker = new();
    readonly Dictionary<string, float> _stats = [];
    int _lastSize = -1;
    bool _ready;

    /// <summary>Something has changed since the file was read or written.</summary>
    public bool Dirty { get; private set; }

    public virtual void ClearStats(bool dirty)
    {
        lock (_locker)
        {
            Debug.LogInfo("[SYSTEMSTATS] ClearStats | Total: {0}", _stats.Count);
            Dirty |= dirty;
            _stats.Clear();
        }
    }

    /// <summary>0 for an unknown key.</summary>
    public virtual float GetStat(string key)
    {
        lock (_locker) return _stats.GetValueOrDefault(key);
    }

    public virtual void SetStat(string key, float value)
    {
        lock (_locker) Store(key, value);
    }

    public virtual void AddStat(string key, float amount)
    {
        lock (_locker)
            if (amount != 0) Store(key, _stats.GetValueOrDefault(key) + amount);
    }

    /// <summary>Adds the file's values to what is there. Null says that there is no file; either way it can be written from now on.</summary>
    public void ReadStats(byte[]? data)
    {
        lock (_locker)
        {
            _ready = true;
            if (data is null) return;
            var (wasDirty, reader) = (Dirty, new DataReader(data));
            int count = reader.ReadByte();
            Debug.ThreadLogInfo("[SYSTEMSTATS] ReadStats | Total: {0}", count);
            for (var i = 0; i < count; i++)
            {
                var (key, value) = (reader.ReadString(), reader.ReadUInt32());
                Debug.ThreadLogInfo("[SYSTEMSTATS] ReadStats: New | Key: {0} | Value: {1}", key, value);
                AddStat(key, value);
            }
            Dirty = wasDirty;
            if (_lastSize == -1) _lastSize = reader.RawBufferPoint;
        }
    }

    /// <summary>Stores the file with the running platform manager; nothing before it has been read.</summary>
    public void WriteStats()
    {
        lock (_locker)
        {
            if (!_ready || BasePlatformManager.Instance == null || Statistics.StatisticsSaveFile is not { } file) return;
            var writer = new DataWriter(_lastSize == -1 ? Statistics.StatisticsSaveEstSize : _lastSize);
            writer.WriteByte((byte)_stats.Count);
            Debug.ThreadLogInfo("[SYSTEMSTATS] WriteStats | Total: {0}", _stats.Count);
            foreach (var (key, value) in _stats)
            {
                Debug.ThreadLogInfo("[SYSTEMSTATS] WriteStats: New | Key: {0} | Value: {1}", key, value);
                writer.WriteString(key);
                writer.WriteUInt32(value < 0 ? unchecked((uint)(int)value) : (uint)value);
            }
            _lastSize = writer.RawBufferPoint;
            if (BasePlatformManager.Instance.Save(file, writer.DataBuffer, _lastSize)) Dirty = false;
        }
    }

    void Store(string key, float value)
    {
        var known = _stats.TryGetValue(key, out var before);
        if (!known && _stats.Count == MostStats) Debug.LogError("[SYSTEMSTATS] There is no room for another statistic | Key: {0}", key);
        else if (!known || before != value) (_stats[key], Dirty) = (value, true);
    }
}
