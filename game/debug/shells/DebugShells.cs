namespace KZ.DebugTools;

// Placeholders that hold settings. Their methods do nothing.

/// <summary>Placeholder for statistics on the physics step.</summary>
public sealed class PhysicsDebugManager
{
    public List<PhysicsTimeProperty> m_PhysicsTimeProperty = [];
    public int m_CurrentBufferIndex;

    public void OnFrame() { }
    public void AddStat(string debugVariableName, string profilerStatName, float lowWarningLimitMs, float highWarningLimitMs) { }
}

/// <summary>Placeholder for one statistic of the <see cref="PhysicsDebugManager"/>.</summary>
public sealed class PhysicsTimeProperty
{
    public const int PhysicsTimeBufferSize = 120;

    public long[] m_TimeBuffer = [];
    public ProfilerRecorder? m_PhysicsStatRecorder;
    public DebugVariable<string>? m_DebugVariable;
    public float LowWarningLimitMs, HighWarningLimitMs;

    public PhysicsTimeProperty(string debugVariableName, string profilerStatName, float lowWarningLimitMs, float highWarningLimitMs) { }

    public void OnStep() { }
    public void CreateDebugVariable() { }
    public void InitProfilerRecorderer() { }
    public void UpdateStat() { }
    public void UpdateDebugVariable() { }
    public void SetDebugVariableColor() { }
    public double GetAverageTime() => 0;
    public double GetRecorderFrameAverage() => 0;
}

/// <summary>Placeholder for the reader of a profiler's counter.</summary>
public sealed class ProfilerRecorder;
