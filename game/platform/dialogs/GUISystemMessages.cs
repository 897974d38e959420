namespace LV.CorePlatform.Utils;

/// <summary>The plain dialog window. It needs no asset, so it can report a failed save when nothing else loads.</summary>
public sealed class GUISystemMessages : PlatformSystemMessenger;
