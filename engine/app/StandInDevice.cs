namespace Toybox;

/// <summary>Answers in the place of a phone's system under "-mobile", and records what is asked of it.</summary>
public static class StandInDevice
{
    const int UsualApiLevel = 33;

    static readonly List<RadioLock> locks = [];

    /// <summary>The game has been sent to the background, or is back.</summary>
    public static event Action<bool>? Paused;

    public static string Model => "Phone";
    public static int ApiLevel { get; set; } = UsualApiLevel;

    /// <summary>All that have been made.</summary>
    public static IReadOnlyList<RadioLock> Locks => locks;

    public static void Pause(bool paused) => Guard.Raise(Paused, paused);

    public static RadioLock CreateWifiLock(int mode, string tag) => Record(new RadioLock(tag, mode));
    public static RadioLock CreateMulticastLock(string tag) => Record(new RadioLock(tag, null));

    static RadioLock Record(RadioLock made)
    {
        locks.Add(made);
        return made;
    }

    internal static void Reset()
    {
        locks.Clear();
        (Paused, ApiLevel) = (null, UsualApiLevel);
    }
}
