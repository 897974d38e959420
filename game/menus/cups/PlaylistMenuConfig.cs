namespace KZ.UI;

public enum PlayListType { Survival, Football, Waves }

public enum CrewType { FFA = 2, TwoCrews = 4, ThreeCrews = 8, FourCrews = 22 }

/// <summary>The cups of one kind, such as football.</summary>
public sealed class PlaylistsByMode
{
    public PlayListType type;
    public bool availableOnline = true;

    /// <summary>Unused: the teams follow from the mode of each cup.</summary>
    public CrewType crewType = CrewType.FFA;

    /// <summary>The names of the cups' rotations.</summary>
    public List<string> playlistNames = [];
}

/// <summary>The cups that the menu offers.</summary>
public sealed class PlaylistMenuConfig : Asset
{
    public const string ResourcePath = "menuconfig/PlaylistMenuConfig";

    public List<PlaylistsByMode> playlistsByMode = [];
}
