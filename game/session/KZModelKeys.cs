namespace KZ.Networking.Model;

/// <summary>The keys under which the game keeps its own records in the session's model.</summary>
public static class KZModelKeys
{
    public const string NET_CREWS = "NET_CREWS";
}
