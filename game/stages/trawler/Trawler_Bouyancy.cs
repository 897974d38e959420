/// <summary>Marker for a hull that <see cref="Trawler_Mechanics"/> keeps afloat. Has no behaviour of its own.</summary>
public sealed class Trawler_Bouyancy : Component;
