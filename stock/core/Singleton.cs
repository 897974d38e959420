/// <summary>A single instance of a plain class for the whole run.</summary>
public static class Singleton<T> where T : new()
{
    public static readonly T Instance = new();
}
