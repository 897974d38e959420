namespace LV.CorePlatform.Utils;

/// <summary>A shell: the table of presence texts has no loader.</summary>
public static class Presence;
