/// <summary>Marks a hull that <see cref="Trawler_Mechanics"/> keeps afloat in place of a buoyancy. It does nothing itself.</summary>
public sealed class Trawler_Bouyancy : Component;
