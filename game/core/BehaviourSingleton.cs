/// <summary>Base class of singleton components: a scene holds one, which is looked up on first use and then cached.</summary>
public abstract class BehaviourSingleton<T> : Component where T : Component
{
    [KeptOnReset("a destroyed instance counts as none")]
    static T? _Instance;

    /// <summary>The only active component of this type. Null, with an error line, when there is none or several.</summary>
    /// <remarks>Ask <see cref="HasInstance"/> first where that can happen.</remarks>
    public static T Instance => GetInstance(true)!;

    /// <summary>Whether there is exactly one. Never logs.</summary>
    public static bool HasInstance => GetInstance(false) != null;

    public static T? GetInstance(bool logError)
    {
        if (_Instance == null) _Instance = SingletonHelper.GetSingleton<T>(logError);
        return _Instance;
    }
}
