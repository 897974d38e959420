namespace KZ.Networking.Delegates;

/// <summary>Told that something has happened, no more.</summary>
public delegate void Handler();
