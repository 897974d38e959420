namespace Costumes;

/// <summary>Teams know their own by the colour of their cloth, so who wears nothing plays in the team's kit.</summary>
public static class TeamKit
{
    public static ReadOnlySpan<ushort> Items => [266, 192];

    /// <summary>The costume itself, or the kit with its name and voice.</summary>
    public static CostumeSaveEntry Over(CostumeSaveEntry costume) => costume.CostumeSaveItemList.Count > 0 ? costume
        : new CostumeSaveEntry(Items, includesColorIds: false) { Name = costume.Name, Voice = costume.Voice };
}
