namespace KZ.Networking.Delegates;

/// <summary>An event handler without arguments.</summary>
public delegate void Handler();
