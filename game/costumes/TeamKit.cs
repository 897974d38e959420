namespace Costumes;

/// <summary>The kit of a team, for players without a costume. Teams recognise their own by the colour of their clothes.</summary>
public static class TeamKit
{
    public static ReadOnlySpan<ushort> Items => [266, 192];

    /// <summary>The costume itself, or if it is empty the team's kit with its name and voice.</summary>
    public static CostumeSaveEntry Over(CostumeSaveEntry costume) => costume.CostumeSaveItemList.Count > 0 ? costume
        : new CostumeSaveEntry(Items, includesColorIds: false) { Name = costume.Name, Voice = costume.Voice };
}
